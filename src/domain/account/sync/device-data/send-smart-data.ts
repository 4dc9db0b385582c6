/*
 * Sends one kept item with at most one changing call, chosen by its meta: new goes before updated,
 * and updated before deleted. A new item is first compared with what the server lists for its
 * targets, while the others go out by their own id without asking.
 */
import { Serv_unlessRefused } from "../../../../api/refusals.ts";
import type { SmartDataItem, SmartDataSpec } from "../../../../storage/rows/smart-data.ts";
import { isUnchanged } from "../../../../sync/unchanged.ts";
import { sentTextOf, textOf } from "../../../smart-data/records.ts";

type Call = (method: string, parameters: object) => Promise<any>;

export async function sendSmartData(item: SmartDataItem, call: Call): Promise<void> {
  const { id, key, value, meta } = item;
  const [targets] = meta?.targets ?? [];
  if (meta?.new && targets) await sendNew(item, targets, call);
  else if (meta?.updated) await call("v2.smartData.edit", { id, key, value });
  else if (meta?.delete) await call("v2.smartData.delete", { id });
}

/** The server may have taken the item without its answer coming through: it is to stand there once, or no longer. */
async function sendNew(item: SmartDataItem, targets: SmartDataSpec, call: Call): Promise<void> {
  const { key, value, meta } = item;
  const answer = await Serv_unlessRefused(call("v2.smartData.get", { spec: [targets] }));
  const known: SmartDataItem[] = answer?.data[0]?.smartData ?? [];
  const find = (text: object | undefined) => known.find((other) => text && isUnchanged(text, textOf(other)));
  // Searched by the text as it was sent, since the item may have been edited after that. The local
  // id is of no use here, so later calls take the server's.
  const sent = find(sentTextOf(item));
  if (meta?.delete) {
    if (sent) await call("v2.smartData.delete", { id: sent.id });
  } else if (sent) {
    const isCorrected = !isUnchanged(textOf(sent), textOf(item));
    if (isCorrected) await call("v2.smartData.edit", { id: sent.id, key, value });
  } else if (!find(textOf(item))) {
    // Reached when neither the sent text nor the present one is listed. Sent as "north", now
    // "south" and listed as "south" means no call at all.
    await call("v2.smartData.add", { ...textOf(item), targets });
  }
}
