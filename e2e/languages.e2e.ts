/*
 * Walks through the app's pages on a narrow screen, in one language after the other, and checks
 * that none of the app's own texts is cut off. Each test signs in somebody from a demo company
 * whose people are all set to that language. The helpers of `visitor` find buttons by their
 * English text, which `wordsOf` translates, and look at the page after each move. With a folder in
 * `PICTURES`, each look also leaves a screenshot.
 */
import type { Page } from "@playwright/test";
import { I18N_catalogue, I18N_loadLanguage } from "../src/i18n/catalogue.ts";
import type { LanguageCode } from "../src/i18n/languages.ts";
import { areaEnGB } from "../src/i18n/messages/area/en-gb.ts";
import { moduleEnGB } from "../src/i18n/messages/module/en-gb.ts";
import type { SettingsPage } from "../src/router/routes/settings.ts";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { marina } from "../workspace/demo/marina/marina.ts";
import { dockTeam } from "../workspace/demo/marina/people.ts";
import { leakPost } from "../workspace/demo/marina/posts.ts";
import { orderFenders, replaceFender, roundOf } from "../workspace/demo/marina/work-ids.ts";
import type { Seed } from "../workspace/workspace.ts";
import { cutTexts } from "./cut-texts.ts";
import { openPath, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// German has the longest words. The README says how to look at the pages in other languages.
const languages = (process.env.LANGUAGES?.split(",") ?? ["de-DE"]) as LanguageCode[];
/**
 * 320 pixels unless `WIDTH` says otherwise; the width is also a part of the path of the pictures.
 */
const width = Number(process.env.WIDTH ?? 320);
const folder = process.env.PICTURES;

const settingsPages: SettingsPage[] = [
  "info",
  "personalise",
  "security",
  "language",
  "privacy-policy",
  "about",
  "troubleshooting",
  "device",
  "build-info",
];

// The permissions are granted ahead, so that no question from the browser stands in the way of the
// camera and map pages.
test.use({ viewport: { width, height: 740 }, actionTimeout: 30_000, permissions: ["camera", "geolocation"] });

/**
 * A soft failure is noted and the tour goes on, so one run names all the pages with cut texts and
 * not just the first.
 */
const softly = expect.configure({ soft: true, timeout: 5_000 });

/** What the app says where it says a text in English. */
function wordsOf(language: LanguageCode): Map<string, string> {
  // Without a catalogue for the language the three parts are empty, and the English texts stand
  // for themselves.
  const { area, module, inline } = I18N_catalogue(language) ?? { area: {}, module: {}, inline: {} };
  const own: Record<string, string> = { ...area, ...module };
  // These messages are stored under keys, so the English text and the translation are brought
  // together by their key. One that lacks a translation keeps its English text, as the app is
  // expected to show it.
  const byKey = Object.entries({ ...areaEnGB, ...moduleEnGB }).map(
    ([key, english]) => [english, own[key] ?? english] as const,
  );
  // The inline texts are already pairs of English and translation. They come last, so they win
  // over a keyed message with the same English text.
  return new Map([...byKey, ...Object.entries(inline)]);
}

/** Looks at one page after the other: none of the app's own texts may be cut off. */
function visitor(page: Page, language: LanguageCode, tour: string) {
  const words = wordsOf(language);
  // The language matters for the capitals, and the length can change as well: a German "ß" becomes
  // "SS".
  const own = [...words.values()].flatMap((text) => [text, text.toLocaleUpperCase(language)]); // titles are in capitals
  let number = 0;
  const look = async (name: string) => {
    // A page that is still loading shows placeholders, and a look at those would prove nothing
    // about its texts.
    await expect(page.locator(".AppCore__ui__Spinner:visible, .AppCore__ui__Pulse:visible")).toHaveCount(0);
    await page.waitForTimeout(folder ? 500 : 100); // a page slides in
    number += 1;
    const path = `${folder}/${language}/${width}/${tour}/${String(number).padStart(2, "0")}-${name}.png`;
    if (folder) await page.screenshot({ path, animations: "disabled" });
    // `cutTexts` runs inside the page, where it can't reach the variables here, so the texts are
    // handed over. It is asked again until its list is empty or five seconds are over.
    await softly.poll(() => page.evaluate(cutTexts, own), name).toEqual([]); // a menu may still slide in
  };
  // A text that is not in the catalogue, such as a name from the demo, comes back unchanged.
  const say = (text: string) => words.get(text) ?? text;
  const tap = (text: string) =>
    page
      .getByRole("button", { name: say(text), exact: true })
      .first()
      .click();
  // Takes a pattern as it is, for names from the demo. Where a pattern needs a text of the app,
  // the caller puts it in with `say`.
  const tapOn = (content: RegExp) => page.getByRole("button", { name: content }).first().click();
  // The name comes from the path unless one is given: `/planner/route` becomes `planner-route`.
  // Paths with ids or a query are mostly given a shorter one.
  const open = async (path: string, name = path.slice(1).replaceAll("/", "-")) => {
    await openPath(page, path);
    await look(name);
  };
  return { say, look, tap, tapOn, open };
}

for (const language of languages) {
  test.describe(language, () => {
    /** A demo company whose people all read the language. */
    const inLanguage = <Company extends Pick<Seed, "people">>(seed: Company) => ({
      ...seed,
      people: seed.people.map((person) => ({ ...person, language, locale: language })),
    });

    test.beforeEach(async () => {
      // Triples the time limit.
      test.slow(); // some forty pages
      // Has to be done before `visitor` is called, since that reads the catalogue at once and
      // would go on with English if there were none.
      await I18N_loadLanguage(language);
    });

    test("the pages of a marina fit a small phone", async ({ page, openWorkspace }) => {
      const { look, tap, open } = visitor(page, language, "place");
      await signIn(page, openWorkspace(inLanguage(marina())), "Ann Lee");
      await waitForStart(page);
      await look("home");
      await tap("Start a workflow");
      await look("start");
      await page.keyboard.press("Escape");
      // Tabs are chosen by their place, which is the same in all languages.
      await page.getByRole("tab").last().click();
      await look("todo-done");
      await open(`/todo/${roundOf(1)}?teamId=${dockTeam}`, "scheduled");
      await open("/todo/adhoc/2/2?unit=11", "ad-hoc");
      await open("/search");
      await page.getByRole("textbox").fill("pump");
      await look("search-found");
      await page.getByRole("textbox").fill("zzzz");
      await look("search-nothing");
      await open("/notifications");
      await open("/leaderboard");
      await open("/invite");
      await open("/settings");
      for (const name of settingsPages) await open(`/settings/${name}`);
      await open("/unit/content/11", "unit");
      // The tab with index 0 is in front when the page opens, and was looked at as `unit`.
      for (const index of [1, 2, 3]) {
        await page.getByRole("tab").nth(index).click();
        await look(`unit-tab-${index}`);
      }
      await open("/procedure/content/1", "procedure");
      await open(`/post/${leakPost}`, "post");
      await open(`/post/text/edit/${leakPost}`, "edit-post");
      await open("/report/view/1");
      await open("/report/1/action/new", "new-action");
      await open(`/report/1/action/${replaceFender}`, "report-action");
      await open(`/report/1/action/${replaceFender}/edit`, "edit-action");
      await open(`/action/${orderFenders}`, "action");
    });

    test("the pages of a report fit a small phone", async ({ page, openWorkspace }) => {
      const { look, tap } = visitor(page, language, "report");
      await signIn(page, openWorkspace(inLanguage(marina())), "Carla Mendes");
      await waitForStart(page);
      for (const workflow of ["Report a fault", "Repair", "Welcome a visiting boat", "Dip the fuel tanks"]) {
        await tap("Start a workflow");
        // The workflow names belong to the demo, so they are sought untranslated and within the
        // dialog. `tap` would translate a name that happens to be a text of the app as well.
        await page.getByRole("dialog").getByRole("button", { name: workflow }).first().click();
        await expect(page).toHaveURL(/execute/);
        await look(workflow);
        // Leaves the started report unfinished; the next round needs a page that offers "Start a
        // workflow".
        await openPath(page, "/todo");
      }
    });

    test("the pages of a visit fit a small phone", async ({ page, openWorkspace }) => {
      const { say, look, tap, tapOn } = visitor(page, language, "visit");
      await signIn(page, openWorkspace(inLanguage(marina())), "Ben Okafor");
      await waitForStart(page);
      await tap("Start a workflow");
      await tapOn(/Storm round/);
      await page.getByRole("switch", { name: "Hoist the storm flag" }).click();
      await look("steps");

      // The name of the button begins with the step's title, which stays English, and goes on with
      // the label, which is translated. Asking for both makes sure that the step is unfolded.
      await tapOn(new RegExp(`^Is it safe.*${say("Start Process")}`)); // before, a tap only unfolds the step
      await look("question");
      await tap("No");
      await page.getByRole("textbox").fill("Cleo");
      await look("question-note");
      await tap("Submit Note");

      await tapOn(new RegExp(`^Check lines.*${say("Get started")}`));
      await tapOn(/^Pontoon A/);
      await look("units");
      await tap("Take Picture");
      await look("photo-page");
      await tap("Take photo");
      // The picture appears some time after the tap, and no spinner needs to show meanwhile, so
      // `look` alone might come too early.
      await page.getByRole("img", { name: say("Image") }).waitFor();
      await look("photo-taken");
      await tap("Confirm");
      await tapOn(/^Pontoon B/);
      await tap("Add notes");
      await look("unit-note");
      await page.getByRole("textbox").fill("The left line is short");
      await tap("Confirm");
      await tapOn(/^Pontoon C/);
      await tap("Start");
      await look("unit-question");
      await tap("No");
      await look("unit-issues");
      await page.getByText("Torn fender").click();
      await tap("Submit");
      await look("unit-photo");
      await tap("Take photo");
      await page.getByRole("img", { name: say("Image") }).waitFor();
      await look("unit-photo-taken");
      // Goes back without confirming the photo, to see the list of units once more after the work
      // on them.
      await page.goBack();
      await look("units-after");
    });

    test("the pages of many places fit a small phone", async ({ page, openWorkspace }) => {
      const { look, tap, open } = visitor(page, language, "places");
      const { slug: _, ...seed } = coffee();
      await signIn(page, openWorkspace(inLanguage(seed)), "Grace Turner");
      await waitForStart(page);
      await look("planner");
      await tap("Main menu");
      await look("menu");
      // Closes the menu, or it would still lie over the page when the next one is opened.
      await page.keyboard.press("Escape");
      await open("/planner/route");
      await open("/planner/calendar");
      await open("/planner/viewSchedule");
      await open("/planner/viewLocationSchedule/2");
      await open("/planner/select");
      await open("/location");
      await open("/location/map");
      await open("/location/2/timeline");
      await tap("Page menu");
      await look("page-menu");
      await page.keyboard.press("Escape");
      await tap("more");
      await look("note");
      await open("/location/addLocation");
      await open("/locationOwnership/2");
      await open("/smartdata/viewSmartData/location/2");
    });
  });
}
