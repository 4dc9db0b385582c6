import type { ServerResponse } from "node:http";
import type { Plugin } from "vite";
import { developmentEnv } from "../src/base/env.ts";

const script = `globalThis.ENV = ${JSON.stringify(developmentEnv, null, 2)};\n`;

/** The build ships `public/env.js`; the development server and the preview answer with the development record. */
export function environmentRecord(): Plugin {
  const answer = (_request: unknown, response: ServerResponse) => {
    response.setHeader("Content-Type", "text/javascript");
    response.setHeader("Cache-Control", "no-store");
    response.end(script);
  };
  return {
    name: "environment-record",
    configureServer: (server) => void server.middlewares.use("/env.js", answer),
    configurePreviewServer: (server) => void server.middlewares.use("/env.js", answer),
  };
}
