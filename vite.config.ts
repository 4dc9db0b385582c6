import { v1 as timeBasedUuid } from "uuid";
import { defineConfig } from "vite";
import { buildInformation } from "./tools/build-information.ts";
import { environmentRecord } from "./tools/environment-record.ts";
import { publicFiles } from "./tools/public-files.ts";
import { releaseSettings } from "./tools/release-settings.ts";
import { sourceMaps } from "./tools/source-maps.ts";

// Crash reports name the build that they come from.
process.env.VITE_RELEASE_ID ??= timeBasedUuid();

// No plugin for React: components that it replaces in the running page do not always show. Without it a changed script
// reloads the page.
export default defineConfig({
  appType: "mpa", // otherwise a missing file is answered with the page
  base: "./", // device shells load the build from files
  plugins: [environmentRecord(), publicFiles(), buildInformation(), releaseSettings(), sourceMaps()],
  build: { target: "es2022", chunkSizeWarningLimit: 900, sourcemap: "hidden" },
});
