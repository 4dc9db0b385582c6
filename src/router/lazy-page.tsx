import { useEffect } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore_tryRender } from "../app-core/error/try-render.tsx";
import { PromiseState_useState } from "../app-core/ui/promise-state.tsx";
import type { Page, RoutedPage } from "./route.ts";

export type LazyPage = Page & { preload(): Promise<Page> };

/** A page whose code is fetched when one of its routes first shows. A failed fetch is tried again next time. */
export function Rout_lazyPage(load: () => Promise<Page>): LazyPage {
  const deps = Base_commonDeps();
  let loaded: Page | null = null;
  const preload = async () => {
    loaded ??= await load();
    return loaded;
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once, with the page table
  function LoadedPage(props: RoutedPage) {
    const code = PromiseState_useState<Page>(deps);
    // biome-ignore lint/correctness/useExhaustiveDependencies: once a mount
    useEffect(() => {
      if (!loaded) code.trigger(preload);
    }, []);
    return AppCore_tryRender(deps, () => {
      const Code = loaded;
      return Code ? <Code {...props} /> : code.render(() => null);
    });
  }
  return Object.assign(LoadedPage, { preload });
}
