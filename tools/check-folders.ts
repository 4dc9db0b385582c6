/**
 * Checks two rules that the linter cannot, since it looks only at files: the folders of `domain/` and `pages/` use each
 * other in one direction, and what lies deeper than a folder's root is used only by that thing's own code. Types count,
 * and so do tests: whoever changes a folder has to know all that it names.
 */
import { readdirSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";

const address = /(?:from|import)\s*\(?\s*"(\.{1,2}\/[^"]+)"/g;

type Use = { user: string; used: string };

const files = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((name) => /\.tsx?$/.test(name))
  .map((name) => join("src", name));

const uses: Use[] = files.flatMap((user) =>
  [...readFileSync(user, "utf8").matchAll(address)].map(([, path]) => ({
    user,
    used: join(dirname(user), path!),
  })),
);

/** "src/domain/posts/sync.ts" stands in { floor: "domain", thing: "posts", isDoor: true }. */
function placeOf(file: string) {
  const [, floor, thing, ...rest] = file.split("/");
  return floor === "domain" || floor === "pages" ? { floor, thing: thing!, isDoor: rest.length === 1 } : null;
}

const faults: string[] = [];
const tiesOf = new Map<string, Map<string, Use>>();
for (const use of uses) {
  const from = placeOf(use.user);
  const to = placeOf(use.used);
  if (!to) continue;
  if (!to.isDoor && from?.thing !== to.thing)
    faults.push(`${use.user} uses ${use.used}, which is private to ${to.floor}/${to.thing}/`);
  if (!from || (from.floor === to.floor && from.thing === to.thing)) continue;
  const folder = `${from.floor}/${from.thing}`;
  if (!tiesOf.has(folder)) tiesOf.set(folder, new Map());
  tiesOf.get(folder)!.set(`${to.floor}/${to.thing}`, use);
}

const done = new Set<string>();
function follow(folder: string, way: string[]): void {
  if (way.includes(folder)) {
    const circle = [...way.slice(way.indexOf(folder)), folder];
    const steps = circle.slice(1).map((next, index) => tiesOf.get(circle[index]!)!.get(next)!);
    faults.push(
      [`Circle: ${circle.join(" → ")}`, ...steps.map(({ user, used }) => `  ${user} uses ${used}`)].join(
        "\n",
      ),
    );
    return;
  }
  if (done.has(folder)) return;
  for (const next of tiesOf.get(folder)?.keys() ?? []) follow(next, [...way, folder]);
  done.add(folder);
}
for (const folder of tiesOf.keys()) follow(folder, []);

if (faults.length > 0) {
  console.error(faults.join("\n"));
  process.exitCode = 1;
}
