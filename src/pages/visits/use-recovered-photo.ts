import { useRecoveredCapture, useRecovery } from "../../app-core/flow/camera/use-recovered-capture.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";

/** Gives the page the photo for which it had opened the camera when the system ended the app. */
export function useRecoveredPhoto(keep: (element: string, address: string) => Promise<boolean>): void {
  const { elementToRecover } = Rout_readAddress(hashHistory.current()).query;
  const recovery = useRecovery(elementToRecover);
  useRecoveredCapture(elementToRecover ?? "", recovery, (address) => keep(elementToRecover!, address));
}
