/*
 * A Vite plugin that adds up to three small text files to the output while the bundle is
 * generated. Values from the environment go before those worked out here.
 */
import { execFileSync } from "node:child_process";
import type { Plugin } from "vite";
import { appVersion, releaseName } from "../src/base/settings.ts";

/** Writes what build this is beside the page. Whoever builds outside a checkout names the commit. */
export function buildInformation(): Plugin {
  return {
    name: "build-information",
    generateBundle() {
      const { COMMIT, BUILD_NAME, BUILD_ID, VITE_RELEASE_ID } = process.env;
      const files = {
        COMMIT: COMMIT ?? presentCommit(),
        BUILD_NAME: BUILD_NAME ?? `${releaseName} ${appVersion}`,
        BUILD_ID: BUILD_ID ?? VITE_RELEASE_ID,
      };
      for (const [fileName, source] of Object.entries(files)) {
        // An undefined or empty value gets no file.
        if (source) this.emitFile({ type: "asset", fileName, source });
      }
    },
  };
}

function presentCommit(): string | undefined {
  try {
    // Git ends its output with a line break, which `trim` removes.
    return execFileSync("git", ["rev-parse", "HEAD"], { encoding: "utf8" }).trim();
  } catch {
    // Without git or a checkout the call throws, and COMMIT is left out.
    return undefined;
  }
}
