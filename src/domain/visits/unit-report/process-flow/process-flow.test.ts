/*
 * Tests the pure parts of the process flow: matching routes, changing reported issues, filling
 * pills and moving units between sections. The cases share records that are built once at the top
 * level, so they also depend on each function leaving its input as it is. Issues and sections are
 * written as short strings, which keeps the expected values readable.
 */
import { expect, test } from "vitest";
import type { ProcessFlowNext } from "../../../../storage/rows/process-flow.ts";
import type { ReportedIssue, ReportSection, UnitInstanceId } from "../../../../storage/rows/unit-report.ts";
import { newUnitReport, sectionOf, toSection } from "../test-report.ts";
import { PF_fillInfoPills } from "./info-pills.ts";
import {
  PF_addFixes,
  PF_addFixPhotos,
  PF_addIssuePhotos,
  PF_addIssues,
  PF_removeIssues,
  PF_setIssueNote,
} from "./reported-issues.ts";
import { type GivenAnswer, PF_routeMatches } from "./routes.ts";
import { PF_finishUnits, PF_moveUnitsToSection, PF_placeUnitsInSections } from "./sections.ts";

// Lists are compared by content and order, so [2, 1] does not match [1, 2], and the text "3" is
// not the number 3. In the last case nothing equals nothing, yet it does not match: an equals
// route needs an answer.
test.each<[unknown, GivenAnswer, boolean]>([
  [true, { type: "boolean", value: true }, true],
  [3, { type: "number", value: 3 }, true],
  ["3", { type: "number", value: 3 }, false],
  [[1, 2], { type: "choice", value: [1, 2] }, true],
  [[2, 1], { type: "choice", value: [1, 2] }, false],
  [undefined, null, false],
])("a route for %j, given %j: %s", (value, answer, matches) => {
  expect(PF_routeMatches({ type: "equals", value }, answer)).toBe(matches);
  expect(PF_routeMatches({ type: "any" }, answer)).toBe(true);
});

/** An issue written short: 9, 9=12 with a value, 9+3 with a fix, 9(1,2) with photos, 9"note". */
const short = ({ issue, fix }: ReportedIssue): string =>
  [
    issue.id,
    issue.value ? `=${issue.value.content}` : "",
    fix ? `+${fix.id}${fix.images.length ? `(${fix.images})` : ""}` : "",
    issue.images.length ? `(${issue.images})` : "",
    issue.note && `"${issue.note}"`,
  ].join("");

const none = { type: "null" } as const;
const fixes = (issueId: number, ...ids: number[]) => ids.map((fixId) => ({ fix: { fixId }, issueId }));
/**
 * Issues 5 and 9, both with photo 1 and the note, which short writes as 5(1)"old" and 9(1)"old".
 */
const noted = PF_setIssueNote(PF_addIssuePhotos(PF_addIssues([], [5, 9], none), [1]), "old");
/**
 * Only issue 9 gets a fix, so it becomes 9+2(1)"old". Photos of the fix would stand in brackets of
 * their own before those of the issue, as in 9+2(4)(1)"old".
 */
const fixed = PF_addFixes(noted, fixes(9, 2));

// The calls in this table run while it is built, before any of its tests, and all start from noted
// or fixed. A function that changed its input would therefore spoil the cases after it.
test.each<[string, ReportedIssue[], string[]]>([
  [
    "an issue that is there is not added again",
    PF_addIssues(noted, [5, 6, 6], none),
    ['5(1)"old"', '9(1)"old"', "6"],
  ],
  [
    "a number replaces that of an issue that is there",
    PF_addIssues(noted, [9], { type: "number", content: 12 }),
    ['5(1)"old"', '9=12(1)"old"'],
  ],
  [
    "fixes replace earlier ones",
    PF_addFixes(fixed, fixes(9, 3, 4)),
    ['5(1)"old"', '9+3(1)"old"', '9+4(1)"old"'],
  ],
  ["an issue that is not there takes no fix", PF_addFixes(noted, fixes(7, 3)), ['5(1)"old"', '9(1)"old"']],
  ["photos go to what has a fix", PF_addFixPhotos(fixed, [4, 4]), ['5(1)"old"', '9+2(4)(1)"old"']],
  ["photos go to every issue once", PF_addIssuePhotos(noted, [1, 2]), ['5(1,2)"old"', '9(1,2)"old"']],
  ["an issue is removed with its fixes", PF_removeIssues(fixed, [9]), ['5(1)"old"']],
])("%s", (_, issues, expected) => {
  expect(issues.map(short)).toEqual(expected);
});

test("pills show the answer where they ask for it", () => {
  const content = [{ type: "text", value: "Temp. " }, { type: "value" }];
  expect(PF_fillInfoPills([{ icon: "fridge", content }], 4)).toEqual([
    { icon: "fridge", content: [content[0], { type: "value", value: 4 }] },
  ]);
  // The given item still has no value, so the same pills can be filled again with another answer.
  expect(content[1]).toEqual({ type: "value" });
});

const report = newUnitReport([1, 2, 3]);
const [first, second] = report.units;
/**
 * Without a unitListId no list section takes this unit back, so it has to land in ready.
 */
const handedOver = { ...report.units[2]!, unitListId: undefined };
const names = (sections: ReportSection[]) =>
  sections.map(
    ({ name, sectionProducts }) => `${name}: ${sectionProducts.map((id) => id.replace("unit ", ""))}`,
  );
const stage = (name: string) => toSection(name, 1).next as ProcessFlowNext & { type: "new-section" };

test("units move through the sections, and back to where a new report has them", () => {
  const inTwoLists = {
    ...report,
    sections: [
      ...report.sections,
      sectionOf({ name: "sku_5", unitListId: 5, sectionProducts: ["unit 1" as UnitInstanceId] }),
    ],
  };
  // Unit 1 stands in sku_4 and sku_5 here and has to leave both. Check does not exist yet: it is
  // created, and sorted in before finish.
  const checked = PF_moveUnitsToSection(stage("Check"), inTwoLists, [first!]);
  // Unit 1 is moved to the section where it already is. It must not stand there twice, so Check
  // holds 1,2 after this.
  const again = PF_moveUnitsToSection(stage("Check"), checked.report, [first!, second!]);
  const mended = PF_moveUnitsToSection(stage("Mend"), again.report, [second!]);
  expect(names(mended.report.sections)).toEqual([
    "sku_4: 3",
    "ready: ",
    "sku_5: ",
    "Check: 1",
    "Mend: 2",
    "finish: ",
  ]);
  // Unit 3 never went through a stage: it comes straight from sku_4.
  const finished = PF_finishUnits([first!, handedOver], mended.report);
  expect(names(finished.sections).slice(-3)).toEqual(["Check: ", "Mend: 2", "finish: 1,3"]);
  // Unit 1 returns to sku_4 only, though it was in sku_5 as well, because its own unitListId
  // decides. Unit 2 is not passed in and stays in Mend.
  const placed = PF_placeUnitsInSections(finished, [first!, handedOver]);
  expect(names(placed.sections)).toEqual([
    "sku_4: 1",
    "ready: 3",
    "sku_5: ",
    "Check: ",
    "Mend: 2",
    "finish: ",
  ]);
  expect(names(report.sections)).toEqual(["sku_4: 1,2,3", "ready: ", "finish: "]);
});
