import { vi } from "vitest";
import { DS_initialData } from "../src/base/store/app-data.ts";
import { DS_getData } from "../src/base/store/get-data.ts";

// Test files in Node share their modules, and come in any order: each starts without the person and the spies of others.
Object.assign(DS_getData(), DS_initialData());
vi.restoreAllMocks();
