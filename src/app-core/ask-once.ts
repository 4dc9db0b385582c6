import { useState } from "react";
import { Util_second } from "../base/util/time.ts";

/** Opens a camera or a chooser once for a double tap. One that never answers can be opened again. */
export function newAskOnce() {
  let openedAt = 0;
  return async (ask: () => Promise<void>): Promise<void> => {
    if (Date.now() - openedAt < Util_second) return;
    openedAt = Date.now();
    await ask().finally(() => {
      openedAt = 0;
    });
  };
}

export const useAskOnce = () => useState(newAskOnce)[0];
