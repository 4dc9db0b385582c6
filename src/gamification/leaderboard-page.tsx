/*
 * Exports a page that missingPage builds from notBuilt's result for "Gami_Leaderboard".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Gami_Leaderboard = missingPage(notBuilt("Gami_Leaderboard", "appBar"));
