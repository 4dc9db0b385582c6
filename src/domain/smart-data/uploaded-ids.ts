import type { SmartDataItem } from "../../storage/rows/smart-data.ts";

type Id = SmartDataItem["id"];

const serverIds = new Map<Id, Id>();

/** The item that was added here has the server's id now. */
export function rememberUploaded(firstId: Id, id: Id): void {
  serverIds.set(firstId, id);
}

/** The id that the item has now: a list on show and an open editor still hold the first one. */
export function presentId(id: Id): Id {
  return serverIds.get(id) ?? id;
}
