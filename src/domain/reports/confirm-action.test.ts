/*
 * Checks without a database how a completed action report becomes the confirmation for the server:
 * what is renamed, what gets a default, and what is left out or refused.
 */
import { expect, test } from "vitest";
import { Flow_toConfirmation } from "./confirm-action.ts";

const startDate = new Date(1);
const completedDate = new Date(2);
/**
 * Two teams show that the first, 4, is taken. The missing latitude becomes 0, while the longitude
 * of 2 stays.
 */
const report = {
  id: "action",
  status: "completed" as const,
  scheduledInstanceId: "instance",
  scheduledInstance: { id: "instance", teams: [{ id: 4 }, { id: 5 }] },
  startDate,
  completedDate,
  createdBy: 1,
  coordinates: { lat: null, lon: 2 },
  flow: {} as any,
  answers: [{ value: { type: "string" } }],
};

test("a text action is confirmed for its first team", () => {
  expect(Flow_toConfirmation(report)).toEqual({
    clientId: "action",
    coordinates: { lat: 0, lon: 2 },
    scheduledInstance: "instance",
    startDate,
    endDate: completedDate,
    answers: report.answers,
    teamDoneFor: 4,
  });
  // Without a team the key itself must be absent. `toEqual` would accept a key that holds
  // undefined, so the property is checked by name.
  expect(Flow_toConfirmation({ ...report, scheduledInstance: { id: "1", teams: [] } })).not.toHaveProperty(
    "teamDoneFor",
  );
  // A photo answer that still waits makes the whole conversion throw; it is not dropped silently.
  const withPhotos = { ...report, answers: [{ value: { type: "pendingPhotos" } }] };
  expect(() => Flow_toConfirmation(withPhotos)).toThrow("Should not have pendingPhoto answers");
});
