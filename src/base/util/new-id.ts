import { v4 } from "uuid";

/** A random identifier, made on the device. */
export function Util_newId(): string {
  return v4();
}
