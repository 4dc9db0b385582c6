import type { ReceivedRequest } from "./requests.ts";

/** An answer other than success: thrown by whoever finds the reason. */
export class Refusal extends Error {
  status: number;
  errors?: unknown;

  constructor(status: number, message: string, errors?: unknown) {
    super(message);
    this.status = status;
    this.errors = errors;
  }
}

export const notLoggedIn = () => new Refusal(401, "[ERR 000001] User is not logged in");

/** Refusals that are no failures: they tell somebody what others have done with a report that they share. */
export const reportRefusals = {
  complete: "Report is already complete",
  cancelled: "Report has been cancelled",
  notACollaborator: "You are not a collaborator on this report",
  incomplete: "Report is incomplete",
  invalid: "Report validation failed",
};

/** This one tells that an earlier attempt got through, though its answer was lost. */
export const fileIsComplete = "File is already complete";

/** Whether the refusal is one of these, or of the cancelling of a report that the server has never heard of. */
export const isNews = ({ operation, status, message = "" }: ReceivedRequest): boolean =>
  [...Object.values(reportRefusals), fileIsComplete].includes(message) ||
  (operation === "cancelReport" && status === 404);

/** Gives the record, or refuses in the words that the app knows. */
export function existing<Item>(item: Item | undefined, entity: string): Item {
  if (item === undefined) {
    throw new Refusal(404, `${entity[0]?.toUpperCase()}${entity.slice(1)} does not exist`);
  }
  return item;
}
