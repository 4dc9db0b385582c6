/**
 * Holds the refusal texts in one constant table: plain strings where the words are fixed,
 * functions where a name goes into them. Texts that open with an entity put it through
 * `capitalised`, which raises the first letter and lowers the rest, so "REPORT STATUS" becomes
 * "Report status" and an empty name stays empty. The other functions insert their arguments as
 * given. There is no state, so equal arguments give equal texts, which comparing whole messages
 * depends on.
 */
const capitalised = (name: string) => name.slice(0, 1).toUpperCase() + name.slice(1).toLowerCase();

/**
 * The texts of the server's refusals. A refusal is recognised by its whole message,
 * so these must stay as the server has them.
 */
export const ErrorMessages = {
  // Both words go in unchanged, so the action has to be a verb that reads well after "unable to".
  unexpectedError: (action: string, entity: string) => `Unexpected error: unable to ${action} ${entity}`,
  // Capitals inside the name are lost as well: "QR code" gives "Qr code does not exist".
  doesNotExist: (entity: string) => `${capitalised(entity)} does not exist`,
  alreadyExists: (entity: string) => `${capitalised(entity)} already exists`,
  notACollaborator: "User is not a collaborator",
  // The order of the two names counts, since swapping them gives another text and so another
  // message.
  bothOrNeither: (first: string, second: string) => `Must provide both ${first} & ${second} or neither`,
  // Without `extra` the text ends in the space that stands before it. Trimming that space would
  // make it a different message.
  unauthorized: (action: string, entity: string, extra = "") =>
    `Insufficient rights to ${action} ${entity} ${extra}`,
  // The action comes first in the arguments but last in the text: ("edit", "Post") gives "Post
  // does not exist or user is not allowed to edit".
  unauthorizedOrMissing: (action: string, entity: string) =>
    `${capitalised(entity)} does not exist or user is not allowed to ${action}`,
  // The table is the first argument, though the column is named first in the text. Both are
  // strings, so the type checker does not notice a swap.
  notNull: (table: string, column: string) => `Column ${column} of table ${table} cannot be null`,
  // Takes the names as separate arguments and keeps their order. A single name still gets its
  // brackets: "(a) has to be unique".
  hasToBeUnique: (...names: string[]) => `(${names.join(", ")}) has to be unique`,
  hasToBePositive: (name: string) => `${name} cannot be negative`,
  circularReference: "Circular reference not allowed",
  invalid: (what: string) => `Invalid ${what}`,
  // Takes one list, unlike `hasToBeUnique`.
  invalidColumns: (columns: readonly string[]) => `Invalid columns ${columns.join(", ")}`,
  invalidDateRange: "Start date is greater than end date",
  activity: {
    cannotChangeTemplate: "Cannot assign an existing activity to a different template",
  },
  calendar: {
    noEventsProvided: "No events provided",
  },
  campaign: {
    updateOptionsNotSpecified: "Name, start date, or end date required for updating campaign",
    invalidWorkflow: "Workflow must be assigned to campaign",
  },
  flow: {
    triggersRequireFlow: "Flow triggers can only be on flow workflows",
    duplicateStatusAction: "Can only set one update-status action per trigger",
  },
  form: {
    question: {
      noFields: "Must provide fields to update",
      needDataSources: "Need to provide data sources for an option question.",
      invalidDataSourceIds: "Some provided data source IDs do not exist.",
    },
    needQuestions: "Must provide questions to order",
    incompleteQuestions: "Missing some questions for the form in the data provided",
    tooManyQuestions: "Too many questions have been passed for ordering",
    wrongQuestions: "The question ids do not match the questions for the form in the database",
  },
  location: {
    noLocations: "No locations are currently configured for this mure",
    forbiddenForeignIds: "The foreign ids provided have disallowed key names",
    integrationIdAlreadyExists: "The integration ID provided already exists",
  },
  report: {
    needsCampaign: "Report needs campaign",
    needsDefaultStatus: "Report needs default status",
    oneDefaultStatus: "Report must have one and only one default status",
    cannotSetStatus: "Cannot set status to report",
    cannotSetTitle: "Cannot set title for report",
    alreadyComplete: "Report is already complete",
    hasBeenCancelled: "Report has been cancelled",
    notReportCollaborator: "You are not a collaborator on this report",
    reportIsIncomplete: "Report is incomplete",
    reportIsInvalid: "Report validation failed",
    reportIsNotOpen: "Report is not open",
  },
  reportApi: {
    invalidSubmittedDateFilter: "Submitted after must be before submitted before",
    invalidFromUntilFilter: "From must be before until",
  },
  team: {
    noDeleteParent: "Cannot delete team with children",
  },
  timeline: {
    needsCampaign: "Timeline save needs user to be attached to a campaign",
  },
  post: {
    deletionConsistency: '"lastModificationType" does not match "isDeleted" boolean',
    dateStateConsistency: 'Dates are not consistent with "lastModificationType"',
    dateValidity: '"createdAt" and "lastModifiedAt" must be in the past',
    targetValidity: 'Post must target a "unit", a "location" or a "procedure"',
    outdated: "Update was rejected because it's too old or on a deleted post",
  },
  security: {
    notLoggedIn: "[ERR 000001] User is not logged in",
    notAdmin: "[100001] User is not an admin",
    notAllowedToAccessModule: "[100003] User is not allowed to access this module",
    notAllowedToRecommend: "[100004] User is not allowed to recommend people",
    notBusinessManager: "[100005] User is not a business manager",
  },
  files: {
    alreadyComplete: "File is already complete",
    invalidStatus: "Invalid status for file type",
  },
};
