/*
 * Puts a shallow copy of the development settings in the global ENV.
 */
import { developmentEnv } from "../src/base/env.ts";

globalThis.ENV = { ...developmentEnv };
