/*
 * Gathers the nine workflows of the marina and sorts them into three procedures. The procedures
 * take the ids from the workflows themselves, but schedules and reports write the numbers out, so
 * a changed id has to be followed there by hand.
 */
import type { Procedure, Workflow } from "../../records.ts";
import { fuelCheck } from "./workflows/fuel-check.ts";
import { howToLiftABoat } from "./workflows/how-to-lift-a-boat.ts";
import { pontoonRound } from "./workflows/pontoon-round.ts";
import { pumpService } from "./workflows/pump-service.ts";
import { repair } from "./workflows/repair.ts";
import { reportAFault } from "./workflows/report-a-fault.ts";
import { spillTraining } from "./workflows/spill-training.ts";
import { stormRound } from "./workflows/storm-round.ts";
import { visitingBoat } from "./workflows/visiting-boat.ts";

export const workflows: Workflow[] = [
  reportAFault,
  pumpService,
  repair,
  pontoonRound,
  howToLiftABoat,
  visitingBoat,
  fuelCheck,
  spillTraining,
  stormRound,
];

/**
 * Each workflow belongs to exactly one procedure: four, three and two of them. Schedules name both
 * numbers, such as workflow 4 with procedure 1, so moving a workflow affects them as well.
 */
export const procedures: Procedure[] = [
  {
    id: 1,
    name: "Daily rounds",
    description: "What the dock team does every day.",
    activityTemplates: [pontoonRound.id, fuelCheck.id, visitingBoat.id, stormRound.id],
  },
  {
    id: 2,
    name: "Planned maintenance",
    description: "Services that are due by the calendar, and what one must know for them.",
    activityTemplates: [pumpService.id, howToLiftABoat.id, spillTraining.id],
  },
  {
    id: 3,
    name: "Faults and repairs",
    description: "Report what is broken, and say how it was mended.",
    activityTemplates: [reportAFault.id, repair.id],
  },
];
