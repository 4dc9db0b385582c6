import type { ComponentType, ReactNode } from "react";
import type { GuardDeps } from "../error/try-render.tsx";
import { PromiseState_render } from "../ui/promise-state.tsx";
import type { FileUrlStates } from "./widget-contract.ts";

/** Draws a file of the report's answers. Use the address only in this render: it may be released afterwards. */
export function Flow_withFileUrl(
  deps: GuardDeps,
  fileUrlStates: FileUrlStates,
  fileId: string | null | undefined,
  render: (address?: string) => ReactNode,
  loading?: ComponentType,
): ReactNode {
  const state = fileId == null ? undefined : fileUrlStates.get(fileId);
  return state ? PromiseState_render(deps, state, render, loading) : render();
}
