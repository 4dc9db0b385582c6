import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { Flow_saveReport } from "../src/domain/reports/create-report.ts";
import { round } from "../src/domain/reports/test-reports.ts";
import type { FlowSection } from "../src/engine/model.ts";
import { Flow_ExecutionPage } from "../src/pages/reports/execution-page.tsx";
import { IDB_workflowsWrite } from "../src/storage/legacy-db/repositories.ts";
import { logger } from "../test/uploading-device.ts";

/** Waits, a frame at a time, until the page shows something. */
export async function shown<Found>(find: () => Found | null | undefined | false): Promise<Found> {
  for (;;) {
    const found = find();
    if (found) return found;
    await new Promise(requestAnimationFrame);
  }
}

/** Begins a report of that flow and opens its page. Gives the function that closes it. */
export async function showNewReport(flow: FlowSection, onStart = () => {}): Promise<() => void> {
  const workflow = { ...round, flow };
  await IDB_workflowsWrite(logger, [workflow]);
  const reportId = await Flow_saveReport(logger, 5, workflow);
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  onStart();
  const location = { pathname: "", query: {} };
  root.render(createElement(Flow_ExecutionPage, { params: { reportId }, location }));
  return () => {
    root.unmount();
    place.remove();
  };
}
