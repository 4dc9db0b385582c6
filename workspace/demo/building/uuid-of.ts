import { createHash } from "node:crypto";

/** The same id for the same name, in the form of ids that devices make. */
export function uuidOf(name: string): string {
  const digits = createHash("sha1").update(name).digest("hex");
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*$/, "$1-$2-4$3-a$4-$5");
}
