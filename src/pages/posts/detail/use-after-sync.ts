/*
 * Subscribes to the data store on mount and calls the given function when lastSyncTime differs
 * from the last one seen.
 */
import { useEffect, useRef } from "react";
import { dataSubscribe, dataUnsubscribe } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";

/** Runs after each sync that succeeds while the page shows. */
export function useAfterSync(run: () => void): void {
  const latest = useRef(run);
  // The effect subscribes once, so the ref lets it call the function of the latest render.
  latest.current = run;
  useEffect(() => {
    let { lastSyncTime } = DS_getData();
    const onChange = () => {
      if (DS_getData().lastSyncTime === lastSyncTime) return;
      lastSyncTime = DS_getData().lastSyncTime;
      latest.current();
    };
    dataSubscribe(onChange);
    return () => dataUnsubscribe(onChange);
  }, []);
}
