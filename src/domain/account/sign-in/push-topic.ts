import { Plat_isDevice } from "../../../base/device/host.ts";
import { Plat_pushTopicName } from "../../../base/device/push-topic.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import { Util_sleep, Util_withTimeout } from "../../../base/util/async.ts";

/** Without a network the push service may never answer. */
const patience = 5000;

/** Push messages for the signed-in person reach this device from now on. A slow service keeps nobody out. */
export async function Auth_subscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (push) await Promise.race([push.subscribe(await Plat_pushTopicName()), Util_sleep(patience)]);
}

/** Needs the person still to be signed in when it is called, and no longer. Never fails. */
export async function Auth_unsubscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (!push) return;
  try {
    const topic = await Plat_pushTopicName();
    await Util_withTimeout(patience, () => push.unsubscribe(topic));
  } catch (error) {
    simpleError(error);
  }
}

function pushService(shell: typeof globalThis.deviceShell) {
  if (!Plat_isDevice(shell)) return undefined;
  if (!shell?.push) console.warn("FCM failed to load");
  return shell?.push;
}
