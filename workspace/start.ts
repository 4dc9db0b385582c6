/*
 * Runs the workspace servers and Vite's development server in one process and lists who can sign
 * in. Order matters: the ports are taken first, then the kept workspaces are opened, and the page
 * is served last.
 */
import { createServer } from "vite";
import { demoCustomers } from "./demo/customers.ts";
import { forgetKeptWorkspaces, openKeptWorkspaces } from "./kept-workspaces.ts";
import { outsideSettings } from "./outside-settings.ts";
import { fixedPorts, startServers } from "./servers.ts";

const folder = ".workspace";
/**
 * A second start ends here on the taken port, before it can forget or open the workspaces of the
 * first.
 */
const servers = await startServers(fixedPorts).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== "EADDRINUSE") throw error;
  console.error(`${error.message}: is the app started already?`);
  process.exit(1);
});
if (process.argv.includes("--fresh")) await forgetKeptWorkspaces(folder);
const kept = await openKeptWorkspaces(servers, folder, demoCustomers);
// Has to come before `createServer`, because Vite picks up VITE_ variables from the environment
// while it sets itself up.
Object.assign(process.env, outsideSettings());
const page = await createServer({ server: { host: "127.0.0.1", port: 5173 } });
await page.listen();

for (const signal of ["SIGINT", "SIGTERM"]) {
  // A handler replaces the default end of the process, so it must exit itself, after the state is
  // written. With `once`, repeating the same signal ends the process without waiting.
  process.once(signal, async () => {
    await kept.write();
    process.exit();
  });
}

console.log(`
Quelby's field app with a workspace server of its own, for development only.
What you do is kept; \`npm start -- --fresh\` begins again, with demo data seen from today.
Open ${page.resolvedUrls?.local[0]} and sign in as one of these:
`);
for (const workspace of servers.workspaces.values()) {
  const { settings, tables } = workspace;
  console.log(`  ${settings.name}`);
  for (const { name, jobTitle = "", email, password = "" } of tables.people.all()) {
    console.log(`    ${name.padEnd(16)} ${jobTitle.padEnd(20)} ${email.padEnd(34)} ${password}`);
  }
  workspace.onAnswer = ({ person = "-", operation, status, message = "" }) =>
    console.log(`${settings.name}: ${person} ${operation} ${status} ${message}`);
}
