import { Shared_registerElements } from "../src/shared/register.ts";

// For tests that look at styles, or at what they lay out: as on a page in use, all sheets are there before they begin.
const pageSheet = document.createElement("link");
Object.assign(pageSheet, { rel: "stylesheet", href: "/shared/css/base.css" });
document.head.append(pageSheet);
Shared_registerElements();
const elementSheets = document.head.querySelectorAll<HTMLLinkElement>("link[media=print]");
await Promise.all([pageSheet, ...elementSheets].map(loaded));

function loaded(link: HTMLLinkElement): Promise<unknown> {
  return new Promise((resolve, reject) => {
    link.addEventListener("load", resolve);
    link.addEventListener("error", () => reject(new Error(`${link.href} could not be loaded`)));
  });
}
