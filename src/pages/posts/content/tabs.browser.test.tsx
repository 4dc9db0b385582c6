/*
 * Renders the tabs and pages of a unit or procedure in a real browser, against rows written to the
 * device's database, and checks what a person sees and where taps lead. Most timeline tests go
 * through showTimeline, which stores the rows and builds the matching ordering. The database, the
 * data store and the history are shared by the tests, and only the posts are cleared before each
 * one, so a test must set or restore the other state it depends on.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DS_setData } from "../../../base/store/data-store.ts";
import { testPost } from "../../../domain/posts/test-post.ts";
import { openDeviceWithRound } from "../../../domain/reports/test-reports.ts";
import { hashHistory } from "../../../router/history.ts";
import { searchReturn } from "../../../router/tab-returns.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import { posts, units, userProfiles } from "../../../storage/main-db/main-db.ts";
import type { Post } from "../../../storage/rows/post.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import { Proc_ContentPage } from "../procedure-page.tsx";
import { Unit_ContentPage } from "../unit-page.tsx";
import { Post_FilesTab } from "./files-tab.tsx";
import { imageColumns } from "./image-grid.tsx";
import { Post_TimelineTab } from "./timeline-tab.tsx";
import { Unit_AboutTab } from "./unit-about-tab.tsx";
import "../../../app-core/timeline/timeline.css";

/**
 * The last id gets no profile below, so its posts show the name for deleted users.
 */
const [ann, ben, unknown] = [1, 2, 99];

beforeAll(async () => {
  Shared_registerElements();
  // Silences console errors for the whole file, so a failing render may leave no trace in the
  // output.
  vi.spyOn(console, "error").mockImplementation(() => {});
  await openDeviceWithRound();
  await userProfiles().bulkPut([
    { userId: ann, name: "Ann", profileCircleColor: "blue", isDeleted: false },
    { userId: ben, name: "Ben", profileCircleColor: "red", isDeleted: false },
  ]);
});

beforeEach(() => posts().clear());

/**
 * Own fields are spread last and can override even the status.
 */
const synced = (id: string, own: Partial<Post> = {}) => testPost({ id, status: "synced", ...own });
const routeToReturnHere = () => {};
const none = { timeline: [], text: [], photo: [], file: [], video: [] };
const place = { target: { unit: 12 }, routeToReturnHere };

/**
 * Rows whose id starts with "elsewhere" are stored but kept out of the ordering. They stand for
 * posts that exist on the device without being in this timeline.
 */
const showTimeline = async (rows: Post[]) => {
  await posts().bulkPut(rows);
  const timeline = rows.map(({ id }) => id).filter((id) => !id.startsWith("elsewhere"));
  return render(<Post_TimelineTab {...place} contentPageOrdering={{ ...none, timeline }} />);
};

const byBen = { lastModifiedBy: ben };
const commented = { lastModifiedType: "commented" } as const;
const updated = { lastModifiedType: "updated" } as const;

// The first case passes no fields and so shows what testPost gives by default: a text post that
// Ann made and last changed. The others change only what their sentence depends on.
test.each<[Partial<Post>, string]>([
  [{}, "Ann started a discussion"],
  [{ contentType: "photo", ...commented }, "Ann commented on their image"],
  [{ contentType: "photo", ...commented, ...byBen }, "Ben commented on Ann's image"],
  [{ contentType: "file", ...updated, ...byBen }, "Ben updated the file"],
  [{ contentType: "file", ...updated }, "Ann updated the file"],
  [{ contentType: "report", ...updated, ...byBen }, "Ben amended Ann's report"],
  [{ contentType: "video" }, "Ann posted a video"],
  [{ createdBy: unknown, lastModifiedBy: unknown }, "[deleted] started a discussion"],
  [{ createdBy: unknown, ...commented, ...byBen }, "Ben commented on [deleted]'s post"],
  [
    { contentType: "reportReference", reportTitle: "Night round" },
    "Ann mentioned this unit on the Night round report",
  ],
])("a post tells who did what: %o", async (own, sentence) => {
  await showTimeline([synced("post", own)]);
  await expect.element(page.getByText(sentence)).toBeVisible();
});

test("a reference opens the post of its report, and deleted posts are left out", async () => {
  const ofRound = { reportClientId: "round", reportWorkflowName: "Morning round" };
  const { container } = await showTimeline([
    synced("deleted", { isDeleted: true }),
    synced("reference", { contentType: "reportReference", reportClientId: "round" }),
    synced("nothing behind it", { contentType: "reportReference", reportClientId: "gone" }),
    synced("elsewhere", { contentType: "report", ...ofRound }),
  ]);
  // The name matches part of the label, so this finds the sentence of both references whatever
  // report they name.
  const entries = page.getByRole("button", { name: "mentioned this unit" });
  await expect.poll(() => entries.elements().length).toBe(2);
  const lines = [...container.querySelectorAll(".AppCore__ui__TimelineItem__line")];
  // The last class of each line tells its position. "first" and "last" show that the deleted post
  // isn't counted, although its id is in the ordering.
  expect(lines.map(({ className }) => className.split(" ").at(-1))).toEqual(["first", "last"]);
  // A known address to start from makes it visible that the next tap leads nowhere: no post stands
  // behind the second reference.
  hashHistory.replace("/");
  await entries.last().click();
  expect(hashHistory.current()).toBe("/");
  // The reference has no title of its own, so its label comes from the stored report, and the tap
  // opens that report's post.
  await page.getByRole("button", { name: "Morning round" }).click();
  expect(hashHistory.current()).toBe("/post/elsewhere");
});

test("who comes back from a post finds it where it was", async () => {
  // Set before rendering, because the tab reads it to decide how many posts to load, and the post
  // reads it on mount to scroll. Post 80 lies far enough down to be out of view otherwise.
  DS_setData("PostDetailPageLoaded", () => ({ postToScrollTo: "post 80" }));
  await showTimeline(Array.from({ length: 120 }, (_, at) => synced(`post ${at}`, { text: `Note ${at}.` })));
  await expect.element(page.getByText("Note 80.")).toBeInViewport();
  // The store outlives the test, so the value is taken back for the tests that follow.
  DS_setData("TabChanged", () => ({ postToScrollTo: null }));
});

test("a procedure that is gone is not where the next tap on Search leads", async () => {
  globalThis.ENV = { ...ENV, locationPreferenceOverride: "single" };
  await render(<Proc_ContentPage {...({ params: { procedureId: "99" } } as any)} />);
  await expect.poll(() => hashHistory.current()).toBe("/not-found");
  // The spy is the fallback for the search tab. Its call shows that the missing procedure didn't
  // register itself as a place to return to.
  const openSearch = vi.fn();
  searchReturn.consume(openSearch);
  expect(openSearch).toHaveBeenCalled();
});

test.each([
  ["a known unit", 12, 1],
  ["an unknown one", 99, 0],
])("new posts can be written on %s: %i", async (_, unitId, buttons) => {
  // Only unit 12 is ever stored, which makes 99 the unknown one.
  await units().put({ id: 12, name: "Pump", type: 1 } as Unit);
  await render(<Unit_ContentPage {...({ params: { unitId }, location: { query: {} } } as any)} />);
  // Waiting for this text comes first: a count of 0 buttons would also hold before the page had
  // rendered.
  await expect.element(page.getByText("No posts to show yet")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Write a new post" })).toHaveLength(buttons);
});

test("an empty timeline says so", async () => {
  // The ordering does hold an id here, so this covers a timeline that turns out empty only after
  // its posts are read.
  await showTimeline([synced("deleted", { isDeleted: true })]);
  await expect.element(page.getByText("No posts to show yet")).toBeVisible();
});

// The middle widths sit on both sides of the step from 2 to 3 columns; the outer ones reach the
// cap and the case without room.
test.each([
  [1200, 7],
  [375, 3],
  [374, 2],
  [148, 0],
])("a screen of %i pixels has room for %i photos side by side", (width, columns) => {
  expect(imageColumns(width)).toBe(columns);
});

// Each row gives the width, the stored photos, the photos shown, the empty cells and whether the
// button is there. At 375 pixels 2 rows of 3 hold six, so nine photos are cut to 6 and four leave
// 2 cells empty. At 374 three photos in 2 columns leave 1 empty, and three are too few for the
// button.
test.each([
  [375, 4, 4, 2, true],
  [375, 9, 6, 0, true],
  [374, 3, 3, 1, false],
])("at %i pixels, of %i photos %i show", async (screenWidth, count, shown, empty, hasMore) => {
  DS_setData("screenResize", () => ({ screenWidth }));
  const photos = Array.from({ length: count }, (_, at) => synced(`photo ${at}`, { contentType: "photo" }));
  const deleted = synced("deleted", { contentType: "photo", isDeleted: true });
  await posts().bulkPut([deleted, ...photos]);
  // The deleted photo leads the ordering, so it would take the first cell if it weren't left out.
  const photo = [deleted, ...photos].map(({ id }) => id);
  const { container } = await render(<Post_FilesTab {...place} contentPageOrdering={{ ...none, photo }} />);
  await expect.element(page.getByText("No videos to show yet")).toBeVisible();
  const cells = (name: string) => container.querySelectorAll(`.${name}`).length;
  await expect.poll(() => cells("Post_ImageGrid_img")).toBe(shown);
  expect(cells("Post_ImageGrid_empty-img")).toBe(empty);
  expect(page.getByRole("button", { name: "See all photos" }).elements()).toHaveLength(hasMore ? 1 : 0);
});

test("a unit's details show its numbers and its fields, with times as people read them", async () => {
  // The image is expected to give no row. The full timestamp becomes a written date, the bare year
  // and month stay as they are, and the number gets a thousands separator.
  const data = { image: "pump.png", Installed: "2019-04-12T12:00:00.000Z", Model: "2024-06", Litres: 1200 };
  const unit = { id: 12, foreignIds: { Asset: "SM-11" }, data } as unknown as Unit;
  const { container } = await render(<Unit_AboutTab unit={unit} />);
  // The text of a row is its label directly followed by its value.
  const rows = [...container.querySelectorAll(".UI_KeyValue_root")].map((row) => row.textContent);
  expect(rows).toEqual(["AssetSM-11", "InstalledFriday, 12 April 2019", "Model2024-06", "Litres1,200"]);
});
