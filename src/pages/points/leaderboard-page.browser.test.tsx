/*
 * Draws the leaderboard page in a real browser with its data sources replaced, and checks what a
 * person would see. `open` sets the connection, the server's answer and the points for each case,
 * and collects reported errors in an array that the test can inspect. The cases cover marked rows,
 * a missing connection, a failing server and enlarged text.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { createLegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Gami_Leaderboard } from "./leaderboard-page.tsx";
import "../../../test/styled-page.ts";

// Runs once, before any test draws the page. The function given here returns `next` as it is, so
// it adds no behaviour of its own.
createLegacyEntityStore(() => (next) => next);

/**
 * Points follow from the id, so entry 3 has 30. The position is 1 for each entry, which is the
 * leading "1" in the row texts expected below.
 */
const entry = (id: number, name: string) => ({ id, name, totalPoints: 10 * id, pos: 1 });
const leaderboard = {
  teamsByUser: [entry(1, "Ann Lee")],
  globalByTeam: [entry(1, "North"), entry(2, "South"), entry(3, "East")],
  globalByUser: [entry(2, "Ben Okafor"), entry(1, "Ann Lee")],
};
/**
 * A member of team 2 and administrator of team 3, so that both South and East must be marked while
 * North must not.
 */
const user = { id: 1, teams: [{ id: 2, name: "South" }], administratedTeams: [{ id: 3 }] };

function open(isOnline: boolean, answer: Promise<typeof leaderboard>, points = 150) {
  const reported: unknown[] = [];
  const deps = {
    commonDeps: {
      ...Base_commonDeps(),
      isOnline: async () => isOnline,
      reportError: (error: unknown) => void reported.push(error),
    },
    Gami_getTotalPoints: async () => points,
    Gami_fetchLeaderboard: () => answer,
    User_get: () => user,
  };
  // `shown` is handed over without waiting, next to the array that `reportError` fills.
  return { reported, shown: render(<Gami_Leaderboard deps={deps} />) };
}

/**
 * A function, so that the rejected promise comes into being only when a test asks for it and not
 * while the file loads.
 */
const failure = () => Promise.reject(new Error("no answer"));

test("the person and their teams stand out among the others", async () => {
  const { container } = await open(true, Promise.resolve(leaderboard)).shown;
  // 150 points lie in the level that ends at 800, which leaves 650.
  await expect.element(page.getByText("You have 650 points until next level")).toBeVisible();
  // Rows come in page order: one from the person's team, two from the teams, one from the global
  // ranking.
  const own = [...container.querySelectorAll(".current-user")].map((row) => row.textContent);
  expect(own).toEqual(["1Ann Lee10", "1South20", "1East30", "1Ann Lee10"]);
});

test("without a connection each ranking says so, and nothing is reported", async () => {
  const { reported, shown } = open(false, failure());
  await shown;
  await expect.element(page.getByRole("heading", { name: "150xp" })).toBeVisible();
  // One text for each of the three rankings. Polling is needed because they appear only after the
  // connection check has settled.
  await expect.poll(() => page.getByText("Can't connect to cloud").elements()).toHaveLength(3);
  expect(reported).toEqual([]);
});

test("a server that fails leaves one card in the place of the rankings", async () => {
  const { reported, shown } = open(true, failure());
  await shown;
  // The points come from a separate promise, so their heading must survive the failed ranking.
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "150xp" })).toBeVisible();
  expect(reported).toEqual([new Error("no answer")]);
});

test("text of twice the size has room on a phone", async () => {
  await page.viewport(375, 700);
  document.documentElement.style.fontSize = "200%";
  const { container } = await open(true, Promise.resolve(leaderboard), 5000).shown;
  await expect.element(page.getByRole("heading", { name: "5000xp" })).toBeVisible();
  const card = container.querySelector(".points-row")!;
  // The two widths are equal only if nothing in the card sticks out sideways.
  expect(card.scrollWidth).toBe(card.clientWidth);
  // The root element outlives the test, so the size is put back.
  document.documentElement.style.fontSize = "";
});
