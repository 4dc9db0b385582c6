/*
 * Checks when a second try at raising an action sends it again. The first send always fails
 * without an answer, and the server then lists one action that differs from the wanted one in at
 * most one field.
 */
import { expect, test, vi } from "vitest";
import { ann, setSignIn } from "../../../test/signed-in-device.ts";
import type { ReportAction, ServerReport } from "../reports/server-report.ts";
import { actionRaiser } from "./raise-action.ts";

const dueDate = new Date("2026-03-05T22:59:59.999Z");
const action = { description: "Oil the gate", dueDate, users: [2], teams: [], workflow: 3 };
/**
 * The date is a separate object with the same time, so a match has to compare times and not
 * identity.
 */
const raised = { ...action, dueDate: new Date(dueDate), createdBy: ann.id, reports: [] };

// The number counts both tries: 1 means that the second found the action and sent nothing.
test.each<[string, own: object, requests: number]>([
  ["took it", {}, 1],
  ["has one without a workflow", { workflow: null }, 2],
  ["has one for somebody else", { users: [4] }, 2],
  ["has one of a colleague", { createdBy: 2 }, 2],
  ["has one for another day", { dueDate: new Date(0) }, 2],
  ["has one with another text", { description: "" }, 2],
])("no answer came, and the server %s", async (_, own, requests) => {
  setSignIn({ status: "complete" }, { user: ann });
  const send = vi.fn(async (_body: object): Promise<any> => {}).mockRejectedValueOnce(new Error("No answer"));
  const actions = [{ ...raised, ...own } as any as ReportAction];
  const fetchReport = async () => ({ actions }) as any as ServerReport;
  const raise = actionRaiser(57, { send, fetchReport });
  await expect(raise(action)).rejects.toThrow("No answer");
  await raise(action);
  expect(send).toHaveBeenCalledTimes(requests);
});
