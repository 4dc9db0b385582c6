/*
 * Describes the check of the two fuel tanks: measure the levels, look for water, and stop the sale
 * if there is some. The answer no has a route of its own, so that only water leads into the second
 * step.
 */
import type { Workflow } from "../../../records.ts";
import { endOfSection, routeOnAnswer, step } from "../../building/flows.ts";

/**
 * The const assertion keeps "number" a literal type, as a form element needs. A level is a
 * percentage from 0 to 100.
 */
const tankLevel = (id: string, label: string) =>
  ({ id, type: "number", label, unitOfMeasurement: "%", min: 0, max: 100, required: true }) as const;

/**
 * The weekly dipping in the schedules refers to this id, 7.
 */
export const fuelCheck: Workflow = {
  id: 7,
  name: "Dip the fuel tanks",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "fuel",
    type: "section",
    steps: [
      step(
        "fuel-dip",
        "Levels",
        [
          tankLevel("fuel-diesel", "Diesel"),
          tankLevel("fuel-petrol", "Petrol"),
          { id: "fuel-water", type: "yes-no", label: "Water in the filter bowl?", required: true },
        ],
        [routeOnAnswer("fuel-water", "no")],
      ),
      step(
        "fuel-stop",
        "Stop selling fuel",
        [
          {
            id: "fuel-warning",
            type: "text-content",
            label: "Now",
            displayType: "problem",
            sanitizedHTML: "<p>Lock the dispenser and hang out the sign. Water ruins engines.</p>",
          },
          { id: "fuel-bowl", type: "photo", label: "Photo of the bowl", minPhotos: 1, required: true },
        ],
        [],
        endOfSection,
      ),
    ],
  },
};
