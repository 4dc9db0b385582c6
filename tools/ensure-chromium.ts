/*
 * Makes sure that there is a Chromium before the tests run: does nothing if one is found,
 * otherwise installs it and looks again.
 */
import { spawnSync } from "node:child_process";
import { findChromium } from "./chromium.ts";

const run = (command: string, ...args: string[]) =>
  spawnSync(command, args, { stdio: "inherit" }).status === 0;

function install(): boolean {
  // `getuid` does not exist on Windows, which then counts as not root.
  const asRoot = process.getuid?.() === 0;
  if (asRoot && run("apt-get", "update") && run("apt-get", "install", "-y", "chromium")) return true;
  return run("npx", "playwright", "install", "chromium");
}

if (!findChromium() && !(install() && findChromium())) {
  console.error("The tests need Chromium: install it, or set CHROMIUM_PATH to its program.");
  process.exit(1);
}
