import { Plat_isDevice } from "../shell/device/host.ts";
import { Plat_pushTopicName } from "../shell/device/push-topic.ts";
import { simpleError } from "../shell/log/crash-report.ts";
import { Util_sleep, Util_withTimeout } from "../shell/util/async.ts";

/** Without a network the push service may never answer. */
const patience = 5000;

/** Push messages for the signed-in person reach this device from now on. A slow service keeps nobody out. */
export async function Auth_subscribePushTopic(shell = globalThis.deviceShell): Promise<void> {
  const push = pushService(shell);
  if (push) await Promise.race([push.subscribe(await Plat_pushTopicName()), Util_sleep(patience)]);
}

/** Needs the person still to be signed in. A sign-out goes on when it fails. */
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
