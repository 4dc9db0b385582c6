import { mkdir, writeFile } from "node:fs/promises";
import { dirname, join, resolve } from "node:path";
import type { Plugin } from "vite";

/**
 * Crash reports name a line of the built scripts. Its source is told by the maps, which stand beside the build, in a
 * folder named like the reports' release: people's devices don't need them.
 */
export function sourceMaps(): Plugin {
  let folder: string;
  return {
    name: "source-maps",
    apply: "build",
    configResolved({ root, build, env }) {
      folder = resolve(root, `${build.outDir}-maps`, env.VITE_RELEASE_ID);
    },
    generateBundle: {
      order: "post", // the build still adds lines to some scripts, and to their maps
      async handler(_, bundle) {
        for (const [name, file] of Object.entries(bundle)) {
          if (file.type !== "asset" || !name.endsWith(".map")) continue;
          delete bundle[name];
          await mkdir(dirname(join(folder, name)), { recursive: true });
          await writeFile(join(folder, name), file.source);
        }
      },
    },
  };
}
