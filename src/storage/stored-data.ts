/** What a sign-out has to do about a store or a key. */
type Origin =
  /** Nothing: it comes again with the next sign-in. */
  | "from the server"
  /** Nobody else has it yet: a log-out asks before it is lost, and a safe one keeps it. */
  | "unsent work"
  /** Nothing: the device's own notes, and what old versions have left. */
  | "of the device";

/** A sign-out empties this database. */
export const mainStores = {
  posts: "unsent work",
  openReports: "unsent work",
  flowReports: "unsent work",
  flowAnswers: "unsent work",
  flowActionReports: "unsent work",
  unsyncedConfirmedActions: "unsent work",
  photos: "unsent work",
  userProfiles: "from the server",
  doneReports: "from the server",
  scheduledInstances: "from the server",
  procedures: "from the server",
  units: "from the server",
  notifications: "from the server",
  teams: "from the server",
  reportStatus: "from the server",
  oldWorkflows: "from the server",
  filesMeta: "from the server",
  lookup: "of the device",
  logs: "of the device",
  /** Points are no work: those that are not sent yet go with a sign-out. */
  pointsAwardedEvents: "of the device",
  endpoints: "of the device",
  files: "of the device",
  fileContent: "of the device",
  uploads: "of the device",
  fileChunks: "of the device",
  cachedImages: "of the device",
} satisfies Record<string, Origin>;

/** A sign-out empties this database, too. */
export const legacyStores = {
  reports: "unsent work",
  smart_data: "unsent work",
  calendar_events: "unsent work",
  location_timeline_events: "unsent work",
  files: "unsent work",
  task_report: "unsent work",
  routed_units: "unsent work",
  activity_overwrite: "unsent work",
  report_status_updates: "unsent work",
  activities: "from the server",
  activities_tasks: "from the server",
  locationFocusLists: "from the server",
  location_ownerships: "from the server",
  locations: "from the server",
  issues: "from the server",
  smart_data_references: "from the server",
  smart_data_ordering: "from the server",
  fixes: "from the server",
  units: "from the server",
  unit_types: "from the server",
  unit_lists: "from the server",
  forms: "from the server",
  campaigns: "from the server",
  process_flows: "from the server",
  language_overrides: "from the server",
} satisfies Record<string, Origin>;

/** This database outlives every sign-out. */
export const deviceStores = {
  uploads: "unsent work",
  fileChunks: "unsent work",
  /** What safe log-outs have kept. */
  deviceInProgressData: "of the device",
  deviceCompletedData: "of the device",
  deviceLookup: "of the device",
  recentUsers: "of the device",
  cachedImages: "of the device",
} satisfies Record<string, Origin>;

/** A sign-out empties local storage: nothing that is only here may be kept in it. */
export const localKeys = {
  accessToken: "from the server",
  customer: "from the server",
  user: "from the server",
  serverPrefs: "from the server",
  audio_theme: "from the server",
  /** With the version of the legacy database at its end. */
  lastUpdate: "from the server",
  nextDeletion: "of the device",
  lStorageVersion: "of the device",
  env: "of the device",
} satisfies Record<string, Exclude<Origin, "unsent work">>;
