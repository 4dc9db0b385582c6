import { useEffect, useState } from "react";
import { simpleError } from "../../../base/log/crash-report.ts";
import { DS_setData } from "../../../base/store/data-store.ts";

type StoredTab<Tab> = { get(): Promise<Tab | undefined>; set(tab: Tab): Promise<unknown> };

/** The tab that the person chose last on any page of this kind; none until that is known. */
export function usePageTab<Tab extends string>(
  stored: StoredTab<Tab>,
  first: Tab,
): [Tab | undefined, (tab: Tab) => void] {
  const [tab, setTab] = useState<Tab>();
  useEffect(() => {
    stored.get().then(
      (last) => setTab((chosen) => chosen ?? last ?? first),
      (error) => {
        simpleError(error);
        setTab((chosen) => chosen ?? first);
      },
    );
  }, [stored, first]);
  const choose = (chosen: Tab) => {
    setTab(chosen);
    DS_setData("TabChanged", () => ({ postToScrollTo: null }));
    stored.set(chosen).catch(simpleError);
  };
  return [tab, choose];
}
