/*
 * Helps browser tests to show report pages by address and to tap their buttons. `Routed` listens
 * to the hash history, so a change of address made by the app or by a test draws the matching
 * page.
 */
import { useSyncExternalStore } from "react";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Rout_readAddress } from "../../../router/find-route.ts";
import { hashHistory } from "../../../router/history.ts";
import { ReportApp } from "../report-app.tsx";

/** The page at the present address, as the router shows it. */
export function Routed() {
  const location = Rout_readAddress(useSyncExternalStore(hashHistory.listen, hashHistory.current));
  // Addresses outside the report appear as plain text, so a test can leave without drawing other
  // pages.
  if (!location.pathname.startsWith("/report/")) return <p>{location.pathname}</p>;
  return <ReportApp route={{ pattern: location.pathname }} params={{}} location={location} />;
}

/**
 * Replaces the present entry, so that opening a page adds no step for the phone's Back.
 */
export async function openPage(address: string): Promise<void> {
  hashHistory.replace(address);
  await render(<Routed />);
}

/**
 * Exact, so that "Delete" does not also find "Yes, delete".
 */
export const button = (name: string) => page.getByRole("button", { name, exact: true });
export const tap = (name: string) => button(name).click();
