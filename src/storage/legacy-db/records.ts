import type { FlowSection } from "../../engine/model.ts";

/** Server records are stored as they come: they may carry more fields than named here. */
type AsSent = { [field: string]: any };

/** Flags of a record that was made or changed on the device. */
export type RecordMeta = {
  new?: boolean;
  updated?: boolean;
  delete?: boolean;
  /** Set by the server on a form that it deleted. */
  softDeleted?: boolean;
  /** A timeline event superseded by the server's copy. */
  redundant?: boolean;
  /** A timeline event that is never sent. */
  localOnly?: boolean;
};

/** One step of a visit, with the state it has while the visit is open. */
export type Activity = {
  id: number;
  position: number;
  dependencies: number[];
  checked?: boolean;
  completed?: boolean;
  blocked?: boolean;
  selected?: boolean;
  note?: string;
  form?: any;
  progress?: { count: number; total: number };
} & AsSent;

/** A workflow is either a flow or a list of visit steps. */
export type Workflow = {
  id: number;
  name: string;
  type: "guide" | "task" | "training" | "action";
  isDeleted?: boolean;
  adHoc?: boolean;
  numberOfVersions?: number;
  flow?: FlowSection;
  activities?: Activity[];
} & AsSent;

/** The definition of one visit step. */
export type ActionType = {
  id: number;
  name: string;
  type: string;
  display?: { color?: string; logo?: string };
  options?: AsSent;
  flow?: FlowSection;
} & AsSent;

export type TaskReport = { id: number; date: Date; report: { type: string } & AsSent };

export type CalendarEvent = {
  /** Made on the device, or the server's id for an event first seen in a download. It never changes. */
  id: string | number;
  onlineId?: number;
  data?: { activity?: number } & AsSent;
  author?: number;
  startDate: Date | string;
  endDate: Date | string;
  recurring?: boolean;
  location: number;
  template: number;
  campaign?: number;
  complete?: boolean;
  createdDate?: Date | string;
  meta?: RecordMeta;
} & AsSent;

export type FocusList = {
  id: number;
  locationFocusListId: number;
  name: string;
  range: { startDate: string; endDate: string };
  locations: { id: number; callQuantity?: number; reports: { id: number }[] }[];
} & AsSent;

export type LocationTimelineEvent = { type: string; meta?: RecordMeta } & AsSent;
/** The timeline of the location that `id` names. */
export type LocationTimeline = { id: number; events: LocationTimelineEvent[] };

export type LocationOwnership = {
  locationId: number;
  owners: { userId: number; name: string; teams?: any; lastReport?: any }[];
};

export type Location = {
  id: number;
  locationId: number;
  name: string;
  address1: string;
  address2: string;
  city: string;
  postCode: string;
  state?: string;
  country?: number;
  type?: string;
  /** The latitude. Both coordinates are 0 when unknown. */
  xCoord: number;
  /** The longitude. */
  yCoord: number;
  worth?: number;
  displayValue?: string;
  localId?: string;
  barcodeFormat?: string;
} & AsSent;

/** A visit report, a single-user flow report handed over for upload, or a report of the server. */
export type LegacyReport = {
  reportId?: number;
  clientId?: string;
  onlineId?: number;
  location?: number;
  event?: CalendarEvent | string | number | null;
  uploaded?: boolean;
  startDate?: string;
  endDate?: string;
  /** Only reports that came from the server have it. */
  date?: string | number | Date;
} & AsSent;

export type Issue = { id: number } & AsSent;
export type Fix = { fixId: number } & AsSent;

export type SmartDataSpec = AsSent[];
export type SmartDataItem = {
  id: number | string;
  type: string;
  key: string;
  value?: any;
  source: string;
  date?: any;
  meta?: RecordMeta & { targets?: SmartDataSpec[] };
} & AsSent;
export type SmartDataReference = { reference: string; ids: (number | string)[] };
export type SmartDataOrdering = { source: string; rank: number };

export type LegacyUnit = { id: number } & AsSent;
export type UnitType = { id: number; name: string } & AsSent;
export type UnitList = { id: number; units: ({ endDate?: any } & AsSent)[] } & AsSent;

export type Form = {
  id: number;
  questions: ({ endDate?: any } & AsSent)[];
  /** Ids of the locations at which the form is used. */
  locations: number[];
  meta?: RecordMeta;
} & AsSent;

export type Campaign = {
  id: number;
  name: string;
  /** The workflows run under the campaign; without it, every one is allowed. */
  activityTemplates?: number[];
  focusLists?: number[];
  startDate?: string;
  endDate?: string;
  unitLists?: number[];
} & AsSent;

export type ProcessFlowQuestion = { id: number; type: string; label?: string; options: AsSent } & AsSent;
export type ProcessFlow = { id: number; questions: ProcessFlowQuestion[] } & AsSent;

/** Units handed from one step of a visit to a section of another. */
export type RoutedUnits = {
  id?: number;
  originActivity: number;
  destinationActivity: number;
  section: { name: string; units: { id: number }[] }[];
};

/** A step's flag, set by a route of a process flow. */
export type ActivityOverwrite = {
  id?: number;
  origin: { type: "location"; data: number } | { type: "units"; data: number[] };
  activity: number;
  field: "completed" | "blocked";
  value: boolean;
};

export type ReportStatusUpdate = {
  id?: number;
  timestamp: Date;
  statusId: number;
  originActivity: number;
  originUnits?: string[];
};

/** The name of the row in `photos` that holds the picture. */
export type FileRecord = { fileId?: number; fileName: string };
