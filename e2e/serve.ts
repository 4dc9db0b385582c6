import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type BuildEnvironmentOptions, build, preview } from "vite";
import { outsideSettings } from "../workspace/outside-settings.ts";

/** Builds the page once for a run, with what tests need besides, and serves it to every test. */
export default async function serve() {
  Object.assign(process.env, outsideSettings());
  const { outDir, address, close } = await serveBuild({
    input: { page: "index.html", seed: "e2e/seed.ts" },
    preserveEntrySignatures: "strict",
    output: { entryFileNames: "assets/[name].js" },
  });
  process.env.PAGE_FOLDER = outDir;
  process.env.PAGE_ADDRESS = address;
  return close;
}

/** Builds into a temporary folder. Without options it is the page as people get it. */
export async function serveBuild(rolldownOptions?: BuildEnvironmentOptions["rolldownOptions"]) {
  const outDir = await mkdtemp(join(tmpdir(), "quelby-page-"));
  await build({ logLevel: "warn", build: { outDir, emptyOutDir: true, sourcemap: false, rolldownOptions } });
  const server = await preview({
    build: { outDir },
    preview: { host: "127.0.0.1", port: 4173, strictPort: false },
  });
  const close = async () => {
    await server.close();
    await rm(outDir, { recursive: true });
  };
  return { outDir, address: server.resolvedUrls!.local[0]!, close };
}
