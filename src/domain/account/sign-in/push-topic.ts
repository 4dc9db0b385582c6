import { Plat_isDevice } from "../../../base/device/host.ts";
import { askShell } from "../../../base/device/patience.ts";
import { Plat_pushTopicName } from "../../../base/device/push-topic.ts";

/**
 * Push messages for the signed-in person reach this device from now on. A service that refuses, or that does not answer,
 * as without a network, keeps nobody out.
 */
export async function Auth_subscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (push) await askShell("push.subscribe", async () => push.subscribe(await Plat_pushTopicName()));
}

/** Needs the person still to be signed in when it is called, and no longer. Never fails. */
export async function Auth_unsubscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (push) await askShell("push.unsubscribe", async () => push.unsubscribe(await Plat_pushTopicName()));
}

function pushService(shell: typeof globalThis.deviceShell) {
  if (!Plat_isDevice(shell)) return undefined;
  if (!shell?.push) console.warn("FCM failed to load");
  return shell?.push;
}
