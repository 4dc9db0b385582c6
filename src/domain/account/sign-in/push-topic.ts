import { Plat_isDevice } from "../../../base/device/host.ts";
import { askShell } from "../../../base/device/patience.ts";
import { Plat_pushTopicName } from "../../../base/device/push-topic.ts";
import { DS_getData } from "../../../base/store/get-data.ts";

/**
 * Push messages for the signed-in person reach this device from now on. A service that refuses, or that does not answer,
 * as without a network, keeps nobody out.
 */
export async function Auth_subscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (push) await askShell("push.subscribe", async () => push.subscribe(await Plat_pushTopicName()));
}

/** The person may have left by the time that the service answers. Never fails. */
export async function Auth_unsubscribePushTopic(
  shell = globalThis.deviceShell,
  person: Parameters<typeof Plat_pushTopicName>[0] = DS_getData(),
): Promise<void> {
  const push = pushService(shell);
  if (push)
    await askShell("push.unsubscribe", async () => push.unsubscribe(await Plat_pushTopicName(person)));
}

function pushService(shell: typeof globalThis.deviceShell) {
  if (!Plat_isDevice(shell)) return undefined;
  if (!shell?.push) console.warn("FCM failed to load");
  return shell?.push;
}
