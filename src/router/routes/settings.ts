/*
 * Opens the settings, either at their start or at a named subpage, with Sett_App serving both
 * patterns.
 */
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { type MatchedRoute, Rout_route } from "../route.ts";

const subpage = "/settings/:page";
const settings = "/settings";

export type SettingsPage =
  | "info"
  | "personalise"
  | "security"
  | "security-success"
  | "language"
  | "privacy-policy"
  | "about"
  | "troubleshooting"
  | "device"
  | "build-info";

export function settingsRoutes(pages: PageTable) {
  return [Rout_route(subpage, pages.Sett_App), Rout_route(settings, pages.Sett_App)];
}

export function Sett_goToPage(page?: SettingsPage | null): void {
  // Without a page the bare "/settings" is pushed; "about" gives "/settings/about".
  Rout_push(page ? Rout_fill(subpage, { page }) : settings);
}

/**
 * Tells only that some subpage is open; which one is in the page parameter of the match.
 */
export function settingsPageFromRoute({ pattern }: MatchedRoute): "subpage" | "settings" {
  return pattern === subpage ? "subpage" : "settings";
}
