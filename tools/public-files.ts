import { readdirSync } from "node:fs";
import type { Plugin } from "vite";

const folders = ["shared/css", "shared/images", "res"];

function list(): string {
  const filesIn = (folder: string) =>
    readdirSync(`public/${folder}`, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map(({ parentPath, name }) => `${parentPath}/${name}`.replace("public/", ""));
  return JSON.stringify(folders.flatMap(filesIn));
}

/** `public-files.json` names the sheets and pictures that screens ask for by path: the app loads them ahead. */
export function publicFiles(): Plugin {
  return {
    name: "public-files",
    configureServer: (server) =>
      void server.middlewares.use("/public-files.json", (_, response) => void response.end(list())),
    generateBundle() {
      this.emitFile({ type: "asset", fileName: "public-files.json", source: list() });
    },
  };
}
