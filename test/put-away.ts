import { vi } from "vitest";

/** People look at another app: this one may end at any moment. */
export function putAway(): void {
  const state = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  document.dispatchEvent(new Event("visibilitychange"));
  state.mockRestore();
}
