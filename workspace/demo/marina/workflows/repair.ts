/*
 * Describes the repair task as plain data: the first step takes down what was done, the time
 * spent, a photo and any papers, and the second asks what is left to do. The first step also
 * carries a route for the answer yes to repair-works, and that route names no other step.
 */
import type { Workflow } from "../../../records.ts";
import { routeOnAnswer, step } from "../../building/flows.ts";

/**
 * titleAssigningElement and the route point at elements by id, so renaming repair-done or
 * repair-works means changing both places. Both questions are required; hours, photo and papers
 * may stay empty.
 */
export const repair: Workflow = {
  id: 3,
  name: "Repair",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "repair",
    type: "section",
    titleAssigningElement: "repair-done",
    steps: [
      step(
        "repair-work",
        "The repair",
        [
          { id: "repair-done", type: "text-capture", label: "What did you do?", required: true },
          {
            id: "repair-hours",
            type: "number",
            label: "Time spent",
            unitOfMeasurement: "h",
            min: 0,
            max: 24,
          },
          { id: "repair-photo", type: "photo", label: "Photo of the finished work", maxPhotos: 3 },
          {
            id: "repair-papers",
            type: "files-select",
            label: "Delivery note or invoice",
            uploadLimit: 3,
            fileTypes: [".pdf", ".jpg", ".png"],
          },
          { id: "repair-works", type: "yes-no", label: "Does it work again?", required: true },
        ],
        [routeOnAnswer("repair-works", "yes")],
      ),
      step("repair-open", "What is left to do?", [
        {
          id: "repair-missing",
          type: "text-capture",
          label: "Parts, people, a dry day …",
          multipleLines: true,
          required: true,
        },
      ]),
    ],
  },
};
