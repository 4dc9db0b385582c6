import { useEffect, useState } from "react";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import type { LazyPage, Page, RoutedPage } from "../../router/route.ts";

/**
 * A page whose code is fetched when one of its routes first shows. A failed fetch fails the page, and is tried
 * again next time.
 */
export function Rout_lazyPage(load: () => Promise<Page>): LazyPage {
  let loaded: Page | null = null;
  const preload = async () => {
    loaded ??= await load();
    return loaded;
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once, with the page table
  function LoadedPage(props: RoutedPage) {
    const [outcome, show] = useState<{ error?: unknown }>({});
    const Code = loaded;
    // As drawn now: should the code come before the effect runs, the effect still has to show it.
    const isMissing = !Code;
    useEffect(() => {
      if (isMissing)
        preload().then(
          () => show({}),
          (error) => show({ error }),
        );
    }, [isMissing]);
    if ("error" in outcome) throw outcome.error;
    return Code ? <Code {...props} /> : <AppCore__ui__Pulse />;
  }
  return Object.assign(LoadedPage, { preload });
}
