import { createServer } from "vite";
import { demoCustomers } from "./demo/customers.ts";
import { fixedPorts, startServers } from "./servers.ts";
import { Workspace } from "./workspace.ts";

const servers = await startServers(fixedPorts);
for (const seed of demoCustomers) servers.add(Workspace.fromSeed(seed));
const page = await createServer({ server: { host: "127.0.0.1" } });
await page.listen();
console.log(`Quelby's field app, for development only: ${page.resolvedUrls?.local[0]}`);
