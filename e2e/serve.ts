import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build, preview } from "vite";
import { outsideSettings } from "../workspace/outside-settings.ts";

/** Builds the page once for a run, into a temporary folder, and serves it to every test. */
export default async function serve() {
  Object.assign(process.env, outsideSettings());
  const outDir = await mkdtemp(join(tmpdir(), "quelby-page-"));
  await build({
    logLevel: "warn",
    build: {
      outDir,
      emptyOutDir: true,
      rolldownOptions: {
        input: { page: "index.html", seed: "e2e/seed.ts" },
        preserveEntrySignatures: "strict",
        output: { entryFileNames: "assets/[name].js" },
      },
    },
  });
  const server = await preview({
    build: { outDir },
    preview: { host: "127.0.0.1", port: 4173, strictPort: false },
  });
  process.env.PAGE_FOLDER = outDir;
  process.env.PAGE_ADDRESS = server.resolvedUrls?.local[0];

  return async () => {
    await server.close();
    await rm(outDir, { recursive: true });
  };
}
