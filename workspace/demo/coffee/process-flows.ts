/*
 * Builds the question trees that steps of a visit run through. A question has a number, unique
 * within its flow, and a list of routes: when entries for certain answers, then a last always
 * entry for the rest. Besides leading on, a route can show a pill, add an issue or a fix, set a
 * status, complete another step or hand the machine to the van step. Numbers in goTo and ids in
 * choices are plain references, so renumbering a question means following its routes by hand.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { ProcessFlow } from "../../records.ts";
import { always, done, goTo, pill, question, when } from "../building/process-flows.ts";
import { dirty, grindsCoarse, leaks, lowPressure, noAccess } from "./faults.ts";
import { descalerSheet, pictureId, rinseVideo } from "./files.ts";
import { incident } from "./forms.ts";
import { stepIds } from "./step-ids.ts";

/**
 * Shown on the way out of the gauge question. It carries no figure of its own, and the space in "
 * bar" keeps the unit apart from the value before it.
 */
const readings = {
  icon: "steam",
  style: {},
  content: [
    { type: "value", value: null },
    { type: "text", value: " bar" },
  ],
};
/**
 * Exactly one fault, because each fault leads to questions of its own.
 */
const one = [{ "min-count": 1 }, { "max-count": 1 }];
/**
 * No upper limit, as one fault can take several fixes.
 */
const some = [{ "min-count": 1 }];

/**
 * Asks for the fixes of one issue and ties them to it through target. The fixed jump to 7, the
 * photo question, makes this fit machineCheck alone. A leaking machine goes through 1, 2, 3, 7 and
 * 8, and through 9 if it still does not work; low pressure takes 5 and 6 instead of 3.
 */
const mended = (id: number, issue: number, choices: number[]) =>
  question(id, "select-fix", "What did you do about it?", [always(goTo(7))], {
    choices,
    constraints: some,
    target: { type: "issue", id: issue },
  });

/** What is asked about each machine: is it fine, and if not, what is wrong and what did you do? */
export const machineCheck: ProcessFlow = {
  id: 1,
  questions: [
    question(1, "yes-no", "Does the machine work as it should?", [
      when(true, done, { display: [pill("check-1", "Works")] }),
      always(goTo(2)),
    ]),
    question(
      2,
      "select-issue",
      "What is wrong?",
      [when([leaks], goTo(3)), when([grindsCoarse], goTo(4)), always(goTo(5))],
      { choices: [leaks, grindsCoarse, lowPressure], constraints: one },
    ),
    mended(3, leaks, [1, 2]),
    mended(4, grindsCoarse, [3, 4]),
    {
      ...question(5, "numeric", "What does the steam gauge say?", [always(goTo(6), { display: [readings] })]),
      issue: lowPressure,
    },
    mended(6, lowPressure, [5, 6]),
    question(7, "photo", "Take a picture of it", [always(goTo(8))], {
      target: "issues",
      cameraResolution: "medium",
      allowGallery: true,
    }),
    question(8, "yes-no", "Does it work again?", [
      when(true, done),
      always(
        // biome-ignore lint/suspicious/noThenProperty: the app reads this name
        { type: "new-section", name: "To be collected", display: { color: "#b3543f" }, then: goTo(9) },
        {
          move: { activity: stepIds.van, section: "To be collected" },
          display: [pill("alert-1", "Out of order")],
        },
      ),
    ]),
    question(9, "note", "What should the workshop know?", [always(done)]),
  ],
};

/** A tap on a machine changes its answer from yes to no, and back. */
export const cleanliness: ProcessFlow = {
  id: 2,
  questions: [
    question(1, "yes-no", "Is it clean?", [
      when(true, done, { display: [pill("check-1", "Clean")] }),
      always(done, { add: { issues: [dirty], fixes: [{ id: 7, target: { type: "issue", id: dirty } }] } }),
    ]),
  ],
};

/** Asked once for the whole place. */
export const safetyRound: ProcessFlow = {
  id: 3,
  questions: [
    question(1, "display-markdown", "Before you open a machine", [always(goTo(2))], {
      source:
        "**Unplug it.** Switched off is not enough.\n\n- The boiler stays hot for an hour.\n- Close the water tap first.",
    }),
    question(2, "display-image", "This is how the tap looks", [always(goTo(3))], {
      sources: [{ url: fileAddress(pictureId("filter")), caption: "The **right** one closes the machine." }],
    }),
    question(3, "yes-no", "Can you reach the tap and the plug?", [
      when(true, goTo(4), { setStatus: 11 }),
      always(goTo(5), {
        add: { issues: [noAccess] },
        activity: { complete: [{ id: stepIds.water, value: true }] },
      }),
    ]),
    question(4, "display-pdf", "If you want to descale", [always(goTo(6))], {
      sources: [
        {
          url: fileAddress(descalerSheet.fileId),
          caption: "Gloves are in the blue box.",
          fileName: descalerSheet.fileName,
          fileSize: descalerSheet.fileSizeInBytes,
        },
      ],
      mandatory: true,
    }),
    question(5, "photo", "Show what is in the way", [always(goTo(6))], { target: "issues" }),
    question(6, "display-video", "How much water is enough?", [always(goTo(7))], {
      sources: [{ url: fileAddress(rinseVideo.fileId), caption: "One full cup for each spout." }],
    }),
    question(7, "yes-no", "Has anybody been hurt since the last visit?", [
      when(false, done),
      always(goTo(8)),
    ]),
    question(8, "form", "Tell us about it", [always(done)], { formId: incident.id }),
  ],
};

/**
 * Belongs to the van step, where machineCheck moves a machine that still fails. A yes ends it at
 * once, while a no first asks who collects the machine.
 */
export const vanLoad: ProcessFlow = {
  id: 4,
  questions: [
    question(1, "yes-no", "Is it in the van, and tied down?", [when(true, done), always(goTo(2))]),
    question(2, "note", "Who collects it, and when?", [always(done)]),
  ],
};

/**
 * Steps carry just the id of a flow, so each flow they name has to be in this list, under an id of
 * its own.
 */
export const processFlows = [machineCheck, cleanliness, safetyRound, vanLoad];
