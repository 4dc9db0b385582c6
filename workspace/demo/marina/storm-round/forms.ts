/*
 * Defines the two forms of the storm round, one about the weather and one about the boats. The
 * steps of the round find a form by its type, "forecast" or "boats", so a renamed type has to be
 * changed there too.
 */
import type { Synced } from "../../../records.ts";
import { options, question } from "../../building/forms.ts";

/** Filled in once. */
const weather: Synced<"forms"> = {
  id: 1,
  name: "Forecast",
  type: "forecast",
  locations: [1],
  questions: [
    question(11, "number", "Gusts tonight (knots)", {
      mandatory: true,
      validation: { range: { start: 0, end: 120, step: 1 } },
    }),
    question(12, "radio", "Wind from", options("North", "East", "South", "West")),
    question(13, "date", "High water", { includeTime: true, prefill: "now" }),
  ],
};

/** Filled in for each pontoon. */
const boats: Synced<"forms"> = {
  id: 2,
  name: "Boats",
  type: "boats",
  locations: [1],
  questions: [
    question(21, "number", "Boats", { mandatory: true, display: { summary: "total" } }),
    question(22, "yesno", "Somebody on board?"),
  ],
};

/**
 * Question numbers start with the number of their form: 11 to 13 for the first, 21 and 22 for the
 * second.
 */
export const forms = [weather, boats];
