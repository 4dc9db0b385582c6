/*
 * Two finished reports by Dan: a visiting boat taken in and a short training. Each answer is a
 * question, its type and a value whose form depends on that type, and all answers carry the time
 * at which the report ended.
 */
import { answers, report } from "../../building/reports.ts";
import { at } from "../../days.ts";
import { pictureOf } from "../files.ts";
import { dan } from "../people.ts";

/**
 * A select takes an array even for one choice, and units takes unit ids. The signature is given as
 * a file name, the file id plus ".svg", whereas faults.ts passes bare file ids.
 */
export const visitor = report({
  id: 6,
  author: dan,
  title: "Merganser",
  workflow: 6,
  workflowVersion: 1,
  procedure: 1,
  status: 60,
  startDate: at(-2, "16:30"),
  endDate: at(-2, "16:41"),
  answers: answers(
    at(-2, "16:41"),
    ["Name of the boat", "string", "Merganser"],
    ["Length over all (m)", "number", 9.4],
    ["Where does it lie?", "units", [9]],
    ["Berth", "select", [2.8]],
    ["Shore power", "boolean", true],
    ["Also wanted", "select", ["Water", "Tide table"]],
    ["To pay for each night (£)", "calculation", 30.82],
    ["Skipper's signature", "photos", [`${pictureOf("signature").fileId}.svg`]],
  ),
});

export const training = report({
  id: 9,
  author: dan,
  workflow: 8,
  workflowVersion: 1,
  procedure: 2,
  status: 80,
  startDate: at(-3, "12:10"),
  endDate: at(-3, "12:16"),
  answers: answers(
    at(-3, "12:16"),
    [
      "A skipper overfills and diesel runs into the water. What do you do first?",
      "string",
      "Press the red stop button",
    ],
    ["What belongs in it?", "select", ["Absorbent boom", "Gloves", "Disposal bags"]],
  ),
});
