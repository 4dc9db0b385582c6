import { spawnSync } from "node:child_process";

// `npm run bench [name]`: every measurement, or those whose file name contains the name.
const filter = process.argv.slice(2);
const args = [
  "vitest",
  "run",
  "--project",
  "bench-*",
  "--no-file-parallelism",
  "--reporter=verbose",
  "--silent=false",
  ...filter,
];
process.exit(spawnSync("npx", args, { stdio: "inherit" }).status ?? 1);
