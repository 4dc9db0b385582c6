/*
 * Builds three finished pump reports, all written by carla. Each is filled with answers labelled
 * like the questions of the pump service or the repair. The second and third belong together: the
 * weak wash-down pump led to a repair, and each of the two names the other by the client id made
 * from its number, 7 or 8. Changing one of these numbers means changing it in both places.
 */
import { answers, clientIdOf, report } from "../../building/reports.ts";
import { at } from "../../days.ts";
import { pictureOf } from "../files.ts";
import { carla } from "../people.ts";

/**
 * Unit 10 is rated at 480 l/min, so 455 measured is 455 / 480 × 100 = 94.8 %. The next service
 * falls 176 + 6 = 182 days after this one, and the slice keeps only the date.
 */
export const northPumpService = report({
  id: 2,
  author: carla,
  workflow: 2,
  workflowVersion: 1,
  procedure: 2,
  status: 22,
  subjectUnitId: 10,
  startDate: at(-6, "13:10"),
  endDate: at(-6, "14:45"),
  answers: answers(
    at(-6, "14:45"),
    ["The pump is isolated and locked", "boolean", true],
    ["Tick what you find", "select", ["Corrosion"]],
    ["Is the oil level right?", "boolean", true],
    ["Pressure at the far hydrant (bar)", "number", 6.5],
    ["Measured flow (l/min)", "number", 455],
    ["Share of the rated flow (%)", "calculation", 94.8],
    ["Next service due", "date", at(176, "12:00").slice(0, 10)],
    ["Signature", "photos", [`${pictureOf("signature").fileId}.svg`]],
  ),
});

/**
 * Unit 13 is rated at 60 l/min, and 41 / 60 gives 68.3 %. That is under the 80 % the service asks
 * for, so the cause and the repair are answered here.
 */
export const weakWashDown = report({
  id: 7,
  author: carla,
  workflow: 2,
  workflowVersion: 1,
  procedure: 2,
  status: 21,
  subjectUnitId: 13,
  startDate: at(-26, "10:00"),
  endDate: at(-26, "11:50"),
  answers: answers(
    at(-26, "11:50"),
    ["The pump is isolated and locked", "boolean", true],
    ["Tick what you find", "select", ["Leaking seal", "Unusual noise"]],
    ["Is the oil level right?", "boolean", false],
    ["Parts replaced", "select", ["Mechanical seal"]],
    ["Measured flow (l/min)", "number", 41],
    ["Share of the rated flow (%)", "calculation", 68.3],
    [
      "What do you think is the cause?",
      "string",
      "Air in the suction line, and the bearing is on its way out.",
    ],
    ["Start the repair now", "reports", [clientIdOf(8)]],
  ),
});

/**
 * Runs from 11:05 to 11:45, inside the service that started it (10:00 to 11:50).
 */
export const newSeal = report({
  id: 8,
  author: carla,
  title: "New seal, suction line bled",
  workflow: 3,
  workflowVersion: 1,
  procedure: 3,
  status: 30,
  subjectUnitId: 13,
  startDate: at(-26, "11:05"),
  endDate: at(-26, "11:45"),
  started: { parentClientId: clientIdOf(7) },
  answers: answers(
    at(-26, "11:45"),
    ["What did you do?", "string", "New seal, suction line bled"],
    ["Does it work again?", "boolean", false],
    ["Parts, people, a dry day …", "string", "The bearing is ordered. Until then only short runs, please."],
  ),
});
