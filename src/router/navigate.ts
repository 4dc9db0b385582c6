import { Plat_saveRecoveryPath } from "../base/device/recovery.ts";
import { Rout_readAddress } from "./find-route.ts";
import { hashHistory } from "./history.ts";
import { encode } from "./pattern.ts";

export type Query = Record<string, string | number | boolean | null | undefined>;

export function Rout_withQuery(path: string, query?: Query | null): string {
  const pairs = Object.entries(query ?? {})
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encode(key)}=${encode(String(value))}`);
  return pairs.length > 0 ? `${path}?${pairs.join("&")}` : path;
}

/** When Android ends the app, its next start opens this page. No capture is awaited there any more. */
export function Rout_saveRecoveryPath(): void {
  const { pathname, query } = Rout_readAddress(hashHistory.current());
  void Plat_saveRecoveryPath(Rout_withQuery(pathname, { ...query, elementToRecover: null }));
}

export function Rout_push(path: string, query?: Query | null): void {
  const address = Rout_withQuery(path, query);
  hashHistory.push(address);
  Plat_saveRecoveryPath(address);
}

export function Rout_replace(path: string, query?: Query | null): void {
  const address = Rout_withQuery(path, query);
  hashHistory.replace(address);
  Plat_saveRecoveryPath(address);
}

export function Rout_back(): void {
  hashHistory.back();
}

const loading = "/loading";

export function Rout_toLoading(): void {
  Rout_push(loading);
}

/** Leads on whoever still waits there, and tells whether they did. */
export function Rout_leaveLoading(lead: () => void): boolean {
  const isWaiting = hashHistory.current() === loading;
  if (isWaiting) lead();
  return isWaiting;
}

/** For pages whose record is missing or deleted. */
export function Rout_toNotFound(): void {
  Rout_replace("/not-found");
}
