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

/** Gives the record, or refuses in the words that the app knows. */
export function existing<Item>(item: Item | undefined, entity: string): Item {
  if (item === undefined) {
    throw new Refusal(404, `${entity[0]?.toUpperCase()}${entity.slice(1)} does not exist`);
  }
  return item;
}
