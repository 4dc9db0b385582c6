/*
 * Defines the steps that a visit can be made of, each under its id from stepIds. The type of a
 * step goes with what its options hold: the id of a process flow, a kind of form, report settings
 * or nothing. Two steps belong together: the check of the machines runs machineCheck, which moves
 * a machine that stays broken to the van step. The hand-over step carries a small flow of its own.
 * The order of this list is not the order of a visit, which workflows.ts sets.
 */
import type { Synced } from "../../records.ts";
import { choices, step } from "../building/flows.ts";
import { machineType } from "./machines.ts";
import { cleanliness, machineCheck, safetyRound, vanLoad } from "./process-flows.ts";
import { stepIds } from "./step-ids.ts";

/**
 * The logo has to be one of the app's icon names; customers.test.ts looks each of them up.
 */
const display = (color: string, logo: string) => ({ color, logo });
/**
 * Shared by the steps that go through the machines at a place. The word "machines" is the type
 * given to the lists in unit-lists.ts, and must stay the same there. The van step names the unit
 * type itself, since it starts from no list at all.
 */
const machines = { targetUnitTypeId: machineType, unitListTypes: ["machines"] };

/** The steps of a visit; a workflow says which of them it has, and in which order. */
export const actionTypes: Synced<"actions">[] = [
  {
    id: stepIds.hello,
    name: "Say hello to the customer",
    type: "simple",
    display: display("#2f7d6b", "check-1"),
    options: {},
  },
  {
    id: stepIds.safety,
    name: "Is it safe to work here?",
    type: "process-flow",
    display: display("#b3543f", "check-shield"),
    options: { processFlow: safetyRound.id },
  },
  {
    id: stepIds.check,
    name: "Check the machines",
    type: "report",
    display: display("#5d3fd3", "coffee-pot"),
    options: {
      ...machines,
      processFlow: machineCheck.id,
      reportModes: ["issue", "photo", "note"],
      issues: [1, 2, 3],
      completion: { type: "allFixed" },
    },
  },
  {
    id: stepIds.clean,
    name: "Which machines are clean?",
    type: "simple-unit",
    display: display("#2d6da3", "brush-1"),
    options: { ...machines, processFlow: cleanliness.id, defaultAnswer: { type: "boolean", value: true } },
  },
  {
    id: stepIds.water,
    name: "Water readings",
    type: "unit-form",
    display: display("#2d6da3", "dropper-1"),
    options: { ...machines, formType: "water" },
  },
  {
    id: stepIds.ask,
    name: "Ask the customer",
    type: "form",
    display: display("#8a5f3c", "bubble-ask-1"),
    options: { formType: "customer", generateTimelineNote: true },
  },
  {
    id: stepIds.note,
    name: "Note for the office",
    type: "note",
    display: display("#8a5f3c", "clipboard-edit"),
    options: {},
  },
  {
    id: stepIds.van,
    name: "Load into the van",
    type: "report",
    display: display("#4a5a6a", "box-shipping"),
    options: {
      targetUnitTypeId: machineType,
      // Only machines that the check of the machines hands over.
      unitListTypes: [],
      processFlow: vanLoad.id,
      reportModes: ["issue"],
      selectUnitSingleClick: true,
    },
  },
  {
    id: stepIds.handover,
    name: "Hand over",
    type: "flow",
    display: display("#3f7f99", "clipboard-check"),
    options: {},
    flow: {
      id: "handover",
      type: "section",
      steps: [
        step("handover-tidy", "Before you leave", [
          {
            id: "handover-done",
            type: "checkbox",
            label: "Tick what is done",
            required: true,
            choices: choices("Counter wiped", "Test coffee made", "Old parts taken along"),
          },
          { id: "handover-signature", type: "signature", label: "Signature of the customer", required: true },
        ]),
      ],
    },
  },
  {
    id: stepIds.send,
    name: "Send the report",
    type: "send",
    display: display("#4a5a6a", "mail-1"),
    options: {},
  },
];
