/** Tells test drivers what the app has just done. */
export function Util_fireWindowEvent(name: string): void {
  // Listeners run before dispatchEvent returns, so they see the app as it is at the moment of the
  // call. The event carries nothing but its name.
  window.dispatchEvent(new Event(name, { bubbles: true, cancelable: true }));
}

/**
 * The name in the string is what listeners subscribe to, so renaming the constant alone changes
 * nothing for them, while changing the string leaves them waiting.
 */
export const E2E_SyncSuccess = () => Util_fireWindowEvent("E2E_SyncSuccess");
export const E2E_NonWorkflowActionsSynced = () => Util_fireWindowEvent("E2E_NonWorkflowActionsSynced");
export const E2E_OpenReportSaved = () => Util_fireWindowEvent("E2E_OpenReportSaved");
export const E2E_NotificationsSynced = () => Util_fireWindowEvent("E2E_NotificationsSynced");
export const E2E_ReportStatusChanged = () => Util_fireWindowEvent("E2E_ReportStatusChanged");
export const E2E_DeviceSyncComplete = () => Util_fireWindowEvent("E2E_DeviceSyncComplete");
export const E2E_SyncOngoingReportsStarted = () => Util_fireWindowEvent("E2E_SyncOngoingReportsStarted");
export const E2E_UploadsProcessed = () => Util_fireWindowEvent("E2E_UploadsProcessed");
