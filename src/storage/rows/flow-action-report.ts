import type { FlowSection } from "../../engine/model.ts";

/** The device's record of completing an action that has no workflow. */
export type FlowActionReport = {
  id: string;
  status: "open" | "completed";
  scheduledInstanceId: string;
  scheduledInstance: any;
  flow: FlowSection;
  startDate: Date;
  createdBy: number;
  coordinates: { lat: number | null; lon: number | null };
  completedDate?: Date;
  answers?: any[];
};

/** A finished action as an old version of the app kept it. Nothing makes these any more. */
export type ConfirmedAction = { clientId: string; [field: string]: any };
