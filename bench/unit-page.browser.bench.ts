/*
 * Measures how long a unit's page takes to show its first posts, with 30 posts and with 3,000, and
 * checks that scrolling keeps the photos it has drawn. Each round fills the posts, opens the page
 * once without counting it and then once for the measurement; a hundred times the posts may take
 * at most 3 times as long. The last opening is not timed but scrolls through the whole list. It
 * relies on the 3,000 posts that the final round left behind.
 */
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { RootContext } from "../src/app-core/base-component.tsx";
import { dataSubscribe, dataUnsubscribe } from "../src/base/store/data-store.ts";
import { DS_getData } from "../src/base/store/get-data.ts";
import { testPost } from "../src/domain/posts/test-post.ts";
import { openDeviceWithRound } from "../src/domain/reports/test-reports.ts";
import { Unit_ContentPage } from "../src/pages/posts/unit-page.tsx";
import { Shared_registerElements } from "../src/shared/register.ts";
import { DB_lookup } from "../src/storage/main-db/lookup.ts";
import { posts, units, userProfiles } from "../src/storage/main-db/main-db.ts";
import type { Post } from "../src/storage/rows/post.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 7;

/** A post of the unit. One in six is a photo. */
const postOf = (at: number): Post =>
  testPost({
    id: `post-${at}`,
    status: "synced",
    lastModifiedAt: new Date(Date.now() - at * 60_000),
    ...(at % 6 === 5 ? { contentType: "photo", url: "", thumbnail: "" } : { text: `Note ${at}` }),
  });

async function fill(count: number): Promise<void> {
  // The 3,000 posts of the round before must go, or the fill of 30 would just overwrite some of
  // them. Post 0 is the newest and each next one is a minute older; the posts 5, 11, 17 and so on
  // are photos.
  await posts().clear();
  await posts().bulkPut(Array.from({ length: count }, (_, at) => postOf(at)));
  await open(); // lets the storage come to rest
}

async function open(look: (place: HTMLElement) => unknown = () => {}): Promise<number> {
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0";
  const root = createRoot(place);
  const value = { data: DS_getData(), dataSubscribe, dataUnsubscribe, operations: {} as any };
  // The id in the params is text, and it must match the unit 12 that the test stores.
  const page = createElement(Unit_ContentPage, {
    params: { unitId: "12" },
    location: { pathname: "", query: {} },
    route: { pattern: "" },
  });
  const time = await timed(async () => {
    flushSync(() => root.render(createElement(RootContext, { value }, page)));
    while (!place.querySelector(".Post_TimelinePost_words")) await new Promise(requestAnimationFrame);
  });
  // Runs after the clock has stopped and before the page is removed, so it may take its time with
  // a living page.
  await look(place);
  root.unmount();
  place.remove();
  return time;
}

/** To the last post, and back to the first: its entries must still be the same. */
async function scrollThrough(place: HTMLElement): Promise<void> {
  const body = place.querySelector("main")!;
  // Holds the elements themselves, so a photo stays known after the page has removed it.
  const seen = new Set<Element>();
  const note = () => {
    for (const photo of place.querySelectorAll(".Post_TimelinePost_photo")) seen.add(photo);
  };
  // Ends when the list has 3,000 entries, so it needs at least that many posts. The height is read
  // anew each time, because the list may have grown since the last frame.
  while (!place.querySelector("li:nth-child(3000)")) {
    body.scrollTo(0, body.scrollHeight);
    await new Promise(requestAnimationFrame);
    note();
  }
  body.scrollTo(0, 0);
  await new Promise(requestAnimationFrame);
  // An element that was replaced by an equal one counts as dropped too, since the old one is no
  // longer in the document.
  const dropped = [...seen].filter((photo) => !photo.isConnected).length;
  // Without any photo seen the check would prove nothing, so that fails as well.
  if (seen.size === 0 || dropped > 0) throw new Error(`${dropped} of ${seen.size} photos were dropped`);
}

test("a unit's page shows its first posts about as fast with 3,000 as with 30", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(console, "error").mockImplementation(() => {});
  // A plain function and not an arrow, because it needs the request as its this.
  vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(function (this: XMLHttpRequest) {
    // Put off until send has returned, so the error arrives later, as it does with a real request.
    queueMicrotask(() => this.dispatchEvent(new ProgressEvent("error"))); // offline
  });
  Shared_registerElements();
  await openDeviceWithRound();
  await userProfiles().put({ userId: 1, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false });
  await units().put({ id: 12, type: 2, name: "Bilge pump", data: {}, parents: [], children: [] } as any);
  await DB_lookup("unitContentPageTab").set("timeline");
  const session = cdp() as any;
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const times = { few: [] as number[], many: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    await fill(30);
    times.few.push(await open());
    await fill(3000);
    times.many.push(await open());
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  // Comes after the rate is back to normal, since this opening is checked and not measured.
  await open(scrollThrough);
  vi.restoreAllMocks();
  console.log("medians in ms", { few: median(times.few), many: median(times.many) });
  reportRatio("first posts of 3,000 against 30", median(times.many) / median(times.few), 3);
});
