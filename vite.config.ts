import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { environmentRecord } from "./tools/environment-record.ts";

export default defineConfig({
  appType: "mpa",
  plugins: [react(), environmentRecord()],
  build: { target: "es2022", chunkSizeWarningLimit: 900 },
});
