import type { Page } from "@playwright/test";
import type { AnswerType, FlowAnswer } from "../src/engine/answer-model.ts";
import { statusesOf, step } from "../workspace/demo/building/flows.ts";
import type { Workflow } from "../workspace/records.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { inApp } from "./running-app.ts";
import { signIn } from "./workspace.ts";

const workflow = (id: number, name: string, elements: Parameters<typeof step>[2]): Workflow => ({
  id,
  name,
  type: "task",
  numberOfVersions: 1,
  flow: { id: `section ${id}`, type: "section", label: name, steps: [step(`step ${id}`, name, elements)] },
});

const text = (id: string) => ({ id, type: "text-capture" as const, label: id });

const repairs = { id: "repairs", type: "flow" as const, label: "Repairs", procedure: 5, workflow: 4 };
const photos = { id: "photos", type: "photo" as const, label: "Photos", kind: "photo" as const };

const workflows = [
  workflow(3, "Morning round", [text("weather"), text("pier"), photos, repairs]),
  workflow(4, "Repair", [text("part"), text("cost"), repairs]),
];

/** Three people who share their reports. */
export const teamSeed = {
  features: ["multi-user-reports-v1", "workflow.versions"],
  preferences: [{ type: "location", data: { single: true } }],
  people: ["Ann Lee", "Ben Okafor", "Carla Mendes"].map((name, index) => ({
    id: index + 1,
    name,
    office: 1,
  })),
  workflows,
  reportStatuses: statusesOf(workflows),
  procedures: [{ id: 5, name: "Harbour", activityTemplates: [3, 4] }],
  locations: [{ id: 1, name: "Harbour", xCoord: 51.5, yCoord: -0.1 }],
};

/** Ann on the test's own device, and Ben on another. */
export async function signInBoth(
  workspace: Workspace,
  page: Page,
  openDevice: () => Promise<Page>,
): Promise<[ann: Colleague, ben: Colleague]> {
  const [ann, ben] = [new Colleague(page), new Colleague(await openDevice())];
  await signIn(ann.page, workspace, "Ann Lee");
  await signIn(ben.page, workspace, "Ben Okafor");
  return [ann, ben];
}

/** Somebody who fills in reports on a device of their own. Nothing is sent before that device syncs. */
export class Colleague {
  /** The report of each answer that this person has given. */
  readonly answers = new Map<string, string>();
  /** The reports that this person has ended. */
  readonly finished = new Set<string>();
  readonly cancelled = new Set<string>();
  readonly page: Page;

  constructor(page: Page) {
    this.page = page;
  }

  /** Where each photo and repair belongs that this person has added to a list. */
  readonly added = new Map<string, { report: string; element: string }>();

  /** Gives the new report's id. */
  startRound(): Promise<string> {
    return inApp(this.page, async ({ Flow_saveReport, WF_getWorkflow, createLogger }) => {
      const logger = createLogger("test");
      const workflow = await WF_getWorkflow(logger, 3);
      return Flow_saveReport(logger, 5, workflow as any);
    });
  }

  /** Starts a repair from another report, and gives its id. */
  async startRepair(parent: string): Promise<string> {
    const id = await inApp(
      this.page,
      async ({ main, Flow_createSubTask }, parentClientId) => {
        const { progenitorClientId } = (await main.flowReports().get(parentClientId))!;
        return Flow_createSubTask({
          ...{ workflowId: 4, procedureId: 5, subjectUnitId: null, parentSubjectUnitId: null },
          parentClientId,
          progenitorClientId: progenitorClientId ?? parentClientId,
        });
      },
      parent,
    );
    await this.#change(parent, "repairs", "reports", { added: id });
    this.added.set(id, { report: parent, element: "repairs" });
    return id;
  }

  async answer(report: string, element: string, value: string): Promise<void> {
    await this.#change(report, element, "text-capture", { value });
  }

  async addPhoto(report: string, photo: string): Promise<void> {
    await this.#change(report, "photos", "extensible-files", { added: { type: "PhotoFile", photo } });
    this.added.set(photo, { report, element: "photos" });
  }

  /** Presses Done: a repair goes back to where it was started from, a round is handed over. */
  async finish(report: string): Promise<void> {
    this.finished.add(report);
    const { workflow, parentClientId } = await this.#row(report);
    await this.#change(report, `section ${workflow.id}`, "section", { value: "completed" });
    await inApp(
      this.page,
      async ({ Flow_getFullReport, Flow_reportDone, markReportAsCompleted, createLogger }, given) => {
        const logger = createLogger("test");
        if (!given.isRepair) return Flow_reportDone(given.report, { addTask: async () => {} } as any);
        const full = await Flow_getFullReport(logger, given.report);
        await markReportAsCompleted(logger, given.report, full!.flowSummary);
      },
      { report, isRepair: parentClientId !== null },
    );
  }

  async cancel(report: string): Promise<void> {
    this.cancelled.add(report);
    await inApp(this.page, ({ Flow_cancelReport }, id) => Flow_cancelReport(id), report);
    const { parentClientId } = await this.#row(report);
    if (parentClientId) await this.#change(parentClientId, "repairs", "reports", { removed: report });
  }

  invite(report: string, person: number): Promise<void> {
    return inApp(
      this.page,
      ({ Flow_addInvitedCollaborators }, given) => Flow_addInvitedCollaborators(given.report, [given.person]),
      { report, person },
    );
  }

  /** Exchanges reports with the server, and nothing else. */
  sync(): Promise<void> {
    return inApp(this.page, ({ Flow_sync }) => Flow_sync());
  }

  /** What the device knows of a report: its state, and the current answers by their elements. */
  report(report: string) {
    return inApp(
      this.page,
      async ({ main }, id) => {
        const row = await main.flowReports().get(id);
        const answers = await main.flowAnswers().where({ report: id }).sortBy("timestamp");
        const current = Object.fromEntries(answers.map(({ element, value }) => [element, value]));
        return { status: row?.status, uploadState: row?.uploadState, answers: current };
      },
      report,
    );
  }

  /** The reports that the person can do something about: a repair that is done, too, until its round is. */
  workAtHand(): Promise<{ id: string; isRepair: boolean; isReady: boolean }[]> {
    return inApp(this.page, async ({ main, Flow_getFullReport, createLogger }) => {
      const reports = await main.flowReports().orderBy("startDate").toArray();
      const isOpen = ({ status, parentClientId }: (typeof reports)[0]): boolean => {
        const parent = reports.find(({ id }) => id === parentClientId);
        return parent ? status !== "cancelled" && isOpen(parent) : status === "open";
      };
      const atHand = reports.filter(isOpen).map(async ({ id, parentClientId }) => {
        const { flowSummary } = (await Flow_getFullReport(createLogger("test"), id))!;
        return { id, isRepair: !!parentClientId, isReady: flowSummary.validationFailures.length === 0 };
      });
      return Promise.all(atHand);
    });
  }

  #row(report: string) {
    return inApp(this.page, async ({ main }, id) => (await main.flowReports().get(id))!, report);
  }

  /** Answers an element, or changes the list that it holds now, as its widget does. */
  async #change(report: string, element: string, type: AnswerType, change: Change): Promise<void> {
    const id = await inApp(
      this.page,
      async (
        { main, createAnswerBase, newestAnswers, Flow_saveAnswer },
        { report, element, type, change },
      ) => {
        const earlier = await main.flowAnswers().where({ report }).toArray();
        const current = newestAnswers(earlier).get(element);
        const list = (current?.value ?? []) as unknown[];
        const value =
          "value" in change
            ? change.value
            : "added" in change
              ? [...list, change.added]
              : list.filter((item) => item !== change.removed);
        const base = createAnswerBase(report, { id: element }, current, earlier);
        await Flow_saveAnswer({ ...base, type, value } as FlowAnswer);
        return base.id;
      },
      { report, element, type, change },
    );
    this.answers.set(id, report);
  }
}

type Change = { value: unknown } | { added: unknown } | { removed: string };
