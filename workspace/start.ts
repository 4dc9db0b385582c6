import { createServer } from "vite";
import { demoCustomers } from "./demo.ts";
import { fixedPorts, startServers } from "./servers.ts";

const servers = await startServers(fixedPorts);
for (const seed of demoCustomers) servers.open(seed);

const page = await createServer({ server: { host: "127.0.0.1", port: 5173 } });
await page.listen();

console.log(`\nQuelby's field app, for development only: ${page.resolvedUrls?.local[0]}\n`);
for (const { name, tables } of servers.workspaces.values()) {
  console.log(name);
  for (const { name, email, jobTitle } of tables.people.all())
    console.log(`  ${name} (${jobTitle}) ${email}`);
}
