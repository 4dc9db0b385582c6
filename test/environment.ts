import { developmentEnv } from "../src/shell/env.ts";

globalThis.ENV ??= { ...developmentEnv };
