import { httpClient } from "./service.ts";

const patience = 5000;

/** Whether the customer's server can be reached now. */
export function isOnline({ ping = httpClient.ping } = {}): Promise<boolean> {
  const answer = ping().then(
    () => true,
    () => false,
  );
  const tooLate = new Promise<boolean>((resolve) => setTimeout(resolve, patience, false));
  return Promise.race([answer, tooLate]);
}
