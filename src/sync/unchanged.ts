/** Whether a stored record is still the one that was sent: an edit made during the call must go next time. */
export function isUnchanged(sent: object, stored: object | undefined): boolean {
  return JSON.stringify(stored) === JSON.stringify(sent);
}
