/*
 * Checks awarding points against the device's database: what is stored, what the person feels and
 * reads, and that nothing happens without the gamification privilege.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { pointsAwardedEvents } from "../../storage/main-db/main-db.ts";
import { Gami_awardPoints } from "./awards.ts";
import { Gami_getTotalPoints } from "./points.ts";

beforeAll(openDatabases);
// Awards left by an earlier test would otherwise add to the counts and totals here.
beforeEach(() => pointsAwardedEvents().clear());

const award = (vibrate = vi.fn()) =>
  Gami_awardPoints(8, "leaderboard.pointsExplanation.addImage", { vibrate });

test("an award is noted, felt and told, and counts at once", async () => {
  // The privilege is what lets the award through; ann is used without it in the other test.
  const user = { ...ann, privs: { app: ["gamification" as const] }, totalPoints: 100 };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  const vibrate = vi.fn();
  await award(vibrate);
  expect(vibrate).toHaveBeenCalledWith(50);
  expect(DS_getData().snackbarMessages).toEqual(["You have earned 8 points for using images"]);
  expect(await pointsAwardedEvents().toArray()).toEqual([{ time: expect.any(Date), pointIncrease: 8 }]);
  // The 100 points known from the sign-in and the 8 just noted on the device add up, without any
  // sync in between.
  expect(await Gami_getTotalPoints()).toBe(108);
});

test("whoever does not take part gets none", async () => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  await award();
  expect(DS_getData().snackbarMessages).toEqual([]);
  expect(await pointsAwardedEvents().count()).toBe(0);
});
