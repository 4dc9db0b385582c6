/*
 * Builds a tiny site in a temporary folder with the `sourceMaps` plugin, then follows a built
 * place back to its source. The maps must be gone from `dist` and stand in the release's folder
 * beside it.
 */
import { mkdtemp, readdir, readFile, rm, writeFile } from "node:fs/promises";
import { SourceMap } from "node:module";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "vite";
import { expect, test, vi } from "vitest";
import { sourceMaps } from "./source-maps.ts";

test("a place in a built script leads to its line, by a map that does not ship", async () => {
  const root = await mkdtemp(join(tmpdir(), "quelby-maps-"));
  const read = (path: string) => readFile(join(root, path), "utf8");
  // Has to be set before the build, which reads it for the name of the maps' folder.
  vi.stubEnv("VITE_RELEASE_ID", "this-release");
  await writeFile(join(root, "index.html"), '<script type="module" src="/main.js"></script>');
  await writeFile(
    join(root, "main.js"),
    '// The first line\nimport("./later.js");\nconsole.log("here");\nconsole.log("last");\n',
  );
  // A script loaded later with a sheet of its own makes Vite add a line to the entry script, so a
  // map written too early would be off.
  await writeFile(join(root, "later.js"), 'import "./later.css";\nconsole.log("later");\n');
  await writeFile(join(root, "later.css"), "a { color: red }");
  await build({ root, logLevel: "warn", build: { sourcemap: "hidden" }, plugins: [sourceMaps()] });

  const assets = await readdir(join(root, "dist/assets"));
  expect(assets.filter((name) => name.endsWith(".map"))).toEqual([]);
  const script = assets.find((name) => /^index.*js$/.test(name))!;
  const lines = (await read(`dist/assets/${script}`)).split("\n");
  const line = lines.findIndex((text) => text.includes("here"));
  const map = new SourceMap(JSON.parse(await read(`dist-maps/this-release/assets/${script}.map`)));
  // Lines count from 0 here, so 2 is the third line of `main.js`.
  expect(map.findEntry(line, lines[line]!.indexOf("here"))).toMatchObject({ originalLine: 2 });
  vi.unstubAllEnvs();
  await rm(root, { recursive: true });
});
