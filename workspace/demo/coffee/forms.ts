/*
 * Defines three forms that apply to all the customer locations in customerIds. The tens of a
 * question id repeat the form's id, as in 11 to 16 for form 1, which keeps the ids distinct across
 * forms. Calculated questions hold a formula that refers to other questions by id, or to a
 * property of the unit.
 */
import type { Synced } from "../../records.ts";
import { options, question } from "../building/forms.ts";
import { customerIds } from "./locations.ts";

/**
 * Shared by both hardness questions, so that they accept the same range from 0 to 40 in steps of
 * 0.5. It replaces the defaults of question, which are not mandatory and have no validation.
 */
const hardness = { mandatory: true, validation: { range: { start: 0, end: 40, step: 0.5 } } };
/**
 * Points a formula at another question's answer. Question 13 subtracts 12 from 11, so 18 before
 * and 6.5 after the filter give 11.5; renumbering either question means changing the formula too.
 * The const assertion keeps the type as a literal instead of widening it to string.
 */
const answerOf = (questionId: number) => ({ type: "question" as const, questionId });

/** Filled in for each machine. */
const water: Synced<"forms"> = {
  id: 1,
  name: "Water",
  type: "water",
  locations: customerIds,
  questions: [
    question(11, "number", "Hardness before the filter (°dH)", hardness),
    question(12, "number", "Hardness after the filter (°dH)", hardness),
    question(13, "calculation", "Taken out by the filter", {
      calcDefinition: { type: "operator", operator: "-", left: answerOf(11), right: answerOf(12) },
      display: { roundTo: 1, suffix: " °dH" },
    }),
    question(14, "yesno", "Cartridge changed?"),
    question(15, "calculation", "Cups until the next one", {
      calcDefinition: {
        type: "operator",
        operator: "*",
        left: { type: "unit-property", unitProperty: "cupsPerDay" },
        right: { type: "constant", constant: 180 },
      },
      display: { roundTo: 0, summary: "total" },
    }),
    question(16, "text", "Serial number", { smartData: { key: "Serial number", target: "location-unit" } }),
  ],
};

/**
 * The options are spread into the same fields object as the other settings, and each list numbers
 * its options from 1 again. An option id is therefore unique only within its question: option 1 is
 * "Very" in question 21 and "Decaf" in question 25.
 */
const customerView: Synced<"forms"> = {
  id: 2,
  name: "Customer's view",
  type: "customer",
  locations: customerIds,
  questions: [
    question(21, "radio", "How happy are you with the coffee?", {
      mandatory: true,
      ...options("Very", "It is all right", "Not at all"),
    }),
    question(22, "question", "What could we do better?", {
      info: "Write it down in the customer's own words.",
    }),
    question(23, "smart-select", "Whom did you talk to?", { smartData: { key: "Contact" } }),
    question(24, "select", "When are you busiest?", options("Early morning", "Around noon", "Afternoon")),
    question(25, "checkbox", "What would you like to try?", options("Decaf", "Oat milk", "Filter coffee")),
    question(26, "autocomplete", "Which beans are in the hopper?", {
      ...options("Canal Yard Blend", "Canal Yard Dark", "Decaf Huila", "Monthly guest"),
      smartData: { key: "Beans" },
    }),
    question(27, "autocomplete-multi-select", "What shall we bring next time?", {
      ...options("Cups", "Cleaning tablets", "Milk jugs", "Grinder brush", "Water test strips"),
      barcodeScannable: true,
    }),
    question(28, "date", "When does the next visit suit you?", { includeTime: false }),
  ],
};

/** Only asked when somebody was hurt. */
export const incident: Synced<"forms"> = {
  id: 3,
  name: "Incident",
  type: "incident",
  locations: customerIds,
  questions: [
    question(31, "date", "When did you hear of it?", { includeTime: true, prefill: "now", mandatory: true }),
    question(32, "text", "Who was hurt?", { mandatory: true }),
    question(33, "question", "What happened?", { mandatory: true }),
    question(34, "image", "Where it happened", { cameraResolution: "medium" }),
    question(35, "signature", "Signature of whoever told you"),
  ],
};

/**
 * Incident is in this list like the other two, and it is also exported by itself for records that
 * have to refer to it.
 */
export const forms = [water, customerView, incident];
