import { notBuilt } from "../base/not-built.ts";

export const Todo_doneReportsPrune = notBuilt("Todo_doneReportsPrune", Promise.resolve());

export const Todo_scheduledInstancesPrune = notBuilt("Todo_scheduledInstancesPrune", Promise.resolve());
