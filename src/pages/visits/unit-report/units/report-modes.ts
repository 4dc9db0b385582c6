/*
 * A table of modes, each with its icon, the key of its text and the start that a tap runs. Its
 * keys give the ReportMode type, so a new entry is at once a mode that isReportMode accepts.
 */
import { ReportState } from "../../../../domain/visits/report-state.ts";
import { Rpts_selectionImages } from "../../../../domain/visits/unit-report/selection.ts";
import { Rpts_startProcessFlow } from "../../../../domain/visits/unit-report/units/start-process-flow.ts";
import { fromHere } from "../../../../router/from-here.ts";
import {
  Rout_toReportAddNote,
  Rout_toReportAddPhoto,
  Rout_toReportProcessFlow,
} from "../../../../router/routes/report.ts";

/** What people can do with the selected units. A step says which of these it offers. */
export const reportModes = {
  photo: {
    icon: "camera",
    text: "report.takePicture",
    // With at least one image for the selection the gallery opens, with none the camera.
    start: () => Rout_toReportAddPhoto(Rpts_selectionImages().length > 0 ? "gallery" : "camera"),
  },
  note: { icon: "notes", text: "report.addNotes", start: Rout_toReportAddNote },
  issue: {
    icon: "arrow-right-1",
    text: "report.start",
    // fromHere comes before the await, while people are still where they tapped; the state and the
    // route change only once the flow has been started.
    start: async () => {
      const goOn = fromHere();
      await Rpts_startProcessFlow();
      goOn(() => {
        ReportState.isStarted.set(true);
        Rout_toReportProcessFlow();
      });
    },
  },
} as const;

export type ReportMode = keyof typeof reportModes;

/**
 * hasOwn and not "in", so that inherited names such as "toString" are no modes.
 */
export const isReportMode = (name: string): name is ReportMode => Object.hasOwn(reportModes, name);
