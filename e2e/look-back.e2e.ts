/*
 * Services a bar up to the last step, then opens the finished steps again and leaves them by the
 * arrow, the phone's back button or a reload. After each look the stored report must equal the one
 * taken before the first. At the end an answer is changed and restored, and the report is sent and
 * looked up among the server's requests. The test needs this order, as `report` reads the visit
 * while it is still open.
 */
import type { Page } from "@playwright/test";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { yearlyService } from "../workspace/demo/coffee/workflows.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { inApp, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({
  viewport: { width: 375, height: 700 },
  actionTimeout: 30_000,
  permissions: ["camera"],
  contextOptions: { reducedMotion: "reduce" }, // or most of the time goes by in transitions
});

/**
 * The id by which the place is read from the app's database.
 */
const smallBar = 3;

/** Somebody services the machines of a bar, up to the last step. */
async function service(page: Page, workspace: Workspace) {
  const { tap, choose, takePhoto, open, isDone } = pages(page);
  // In the order in which they are done. The names have to match the buttons in the list, because
  // `open` and `isDone` search by them.
  const steps: [name: string, work: () => Promise<void>][] = [
    ["Is it safe to work here?", () => answerSafety(page)],
    [
      "Check the machines",
      async () => {
        await tap(/Lido/);
        await tap("Start");
        // "No" leads on to the fault, the repair and a photo, while the other two machines answer
        // "Yes" and are finished at once. This way the report holds both long and short answers.
        await tap("No");
        await choose("Leaks water");
        await choose("Seal replaced");
        await takePhoto();
        await tap("Submit Photos");
        await tap("No");
        await tap(/Lido/);
        await tap("Start");
        await page.getByRole("textbox").fill("The pump is loud, too");
        await tap("Submit Note");
        for (const machine of [/Flint/, /Softener/]) {
          await tap(machine);
          await tap("Start");
          await tap("Yes");
        }
        // Lido, Flint and the softener all have to be counted before the step is confirmed.
        await page.getByText("Finished (3)").waitFor();
        await tap("Confirm");
      },
    ],
    [
      "Which machines are clean?",
      async () => {
        await tap(/Flint/);
        await tap("Confirm");
      },
    ],
    [
      "Water readings",
      async () => {
        for (const machine of [/Lido/, /Flint/, /Softener/]) {
          await tap(machine);
          await page.getByLabel("Hardness before the filter").fill("14");
          await page.getByLabel("Hardness after the filter").fill("5.5");
          await tap("Confirm");
        }
        await tap("Confirm");
      },
    ],
    [
      "Load into the van",
      async () => {
        await tap(/Lido/);
        await tap("No");
        await page.getByRole("textbox").fill("Jack, tomorrow");
        await tap("Submit Note");
        await tap("Confirm");
      },
    ],
    [
      "Ask the customer",
      async () => {
        await page.getByText("Very", { exact: true }).click();
        await tap("Confirm");
      },
    ],
    [
      "Note for the office",
      async () => {
        await page.getByRole("textbox").fill("They want a second grinder");
        await tap("Confirm");
      },
    ],
    [
      "Hand over",
      async () => {
        await page.getByText("Counter wiped").click();
        // One click leaves a mark on the canvas, which is enough for a signature here.
        await page.locator("canvas").click();
        await tap("Confirm signature");
        await tap("Done");
      },
    ],
  ];
  await signIn(page, workspace, "Hugo Lindqvist");
  await waitForStart(page);
  // Starts the visit through the app's own functions instead of by way of the planner. The
  // function runs in the page, so the two ids are passed in as arguments.
  await inApp(
    page,
    async (app, [place, workflow]) => {
      const logger = app.createLogger("test");
      const location = (await app.legacy.IDB_locationRead(place!))!;
      const event = await app.Cale_addLocalEvent(logger, new Date(), location.id, workflow!, 1);
      await app.Acti_startActivity(logger, location, event.id);
    },
    [smallBar, yearlyService],
  );
  // This step is a switch in the list itself and has no page to open, so it stands apart from
  // `steps`.
  await page.getByRole("switch", { name: "Say hello to the customer" }).click();
  await isDone("Say hello to the customer");
  for (const [name, work] of steps) {
    await open(name);
    await work();
    await isDone(name);
  }
}

function pages(page: Page) {
  // `exact` counts for plain strings only. A pattern like `/Lido/` still finds a button with more
  // text around the name.
  const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
  const tap = (name: string | RegExp) => button(name).click();
  return {
    tap,
    choose: async (option: string) => {
      await page.getByText(option, { exact: true }).click();
      await tap("Submit");
    },
    takePhoto: async () => {
      await tap("Take photo");
      await page.getByRole("img", { name: "Image" }).waitFor();
    },
    open: async (step: string) => {
      const row = page.getByRole("button", { name: step });
      // The label to start with stands at the end of the button's name, and is there only while
      // the step is unfolded.
      const start = row.filter({ hasText: /(Start Process|Get started|Fill form|Add note|Finish)$/ });
      // `isVisible` answers at once without waiting, so the row has to be there before it is
      // asked.
      await row.waitFor();
      if (!(await start.isVisible())) await row.click(); // another step is proposed
      await start.click();
      // `selectAction` belongs to the address of the list. Waiting until it is gone keeps the next
      // tap from falling on the list.
      await expect(page).not.toHaveURL(/selectAction/);
    },
    // A finished step has "Done" added to the name of its button.
    isDone: (step: string) => button(`${step} Done`).waitFor(),
  };
}

/** The questions about the place, from one of them on. */
async function answerSafety(page: Page, from = 0) {
  const { tap } = pages(page);
  const answers = [
    ["Before you open a machine", "Next"],
    ["This is how the tap looks", "Next"],
    ["Can you reach the tap and the plug?", "Yes"],
    ["If you want to descale", "Next"],
    ["How much water is enough?", "Next"],
    ["Has anybody been hurt since the last visit?", "Yes"],
  ] as const;
  // `from` counts from 0: with 2, the first question is "Can you reach the tap and the plug?".
  for (const [question, answer] of answers.slice(from)) {
    // Several questions in a row have a "Next" button, so without this wait a second tap could
    // fall on the question before.
    await page.getByRole("heading", { name: question }).waitFor();
    if (question.includes("descale")) await readSheet(page);
    await tap(answer);
  }
  await page.getByLabel("Who was hurt?").fill("Jack");
  await page.getByLabel("What happened?").fill("Burnt his hand");
  await tap("Submit");
}

/** The sheet opens in a tab of its own. While that is in front, the browser draws the app only once a second. */
async function readSheet(page: Page) {
  // The wait begins before the click, or a tab that opens quickly would be missed.
  const sheet = page.waitForEvent("popup");
  await page.getByText("Descaler safety sheet.pdf").click();
  await (await sheet).close();
  await page.bringToFront();
}

const ways = {
  arrow: (page: Page) => pages(page).tap("Back"),
  phone: (page: Page) => page.goBack(),
  reload: async (page: Page) => {
    await page.reload();
    await waitForStart(page);
  },
};

/**
 * Two steps are left in all three ways and the other six in one, which makes twelve looks.
 */
const looks: [step: string, ...ways: (keyof typeof ways)[]][] = [
  ["Is it safe to work here?", "arrow", "phone", "reload"],
  ["Check the machines", "arrow", "phone", "reload"],
  ["Which machines are clean?", "phone"],
  ["Water readings", "arrow"],
  ["Load into the van", "phone"],
  ["Ask the customer", "phone"],
  ["Note for the office", "arrow"],
  ["Hand over", "phone"],
];

/** Opens a step that is done, looks through its questions to the first one, if it has any, and leaves it. */
async function lookBack(page: Page, step: string, way: keyof typeof ways) {
  const { open, tap } = pages(page);
  await open(step);
  // These steps begin with a list of machines; the questions come after one is chosen.
  if (step === "Check the machines") {
    await tap(/Lido/);
    await tap("Start");
  }
  if (step === "Load into the van") await tap(/Lido/);
  if (page.url().includes("processFlow")) await toQuestion(page, 1);
  // The way out can lead over pages in between, so it is repeated until the list is reached. Each
  // round must change the address, or the check fails instead of the loop going on forever.
  while (!page.url().includes("selectAction")) {
    const address = page.url();
    await ways[way](page);
    await expect(page).not.toHaveURL(address);
  }
}

async function toQuestion(page: Page, wanted: number) {
  const bar = page.getByRole("button", { name: /^Step / });
  // Goes backwards only. From "Step 4" to question 1 it clicks three times and waits for "Step 3",
  // "Step 2" and "Step 1", so that no click comes before the page has moved.
  for (let at = Number((await bar.innerText()).replace(/\D/g, "")); at > wanted; at--) {
    await bar.click();
    await expect(bar).toHaveText(`Step ${at - 1}`);
  }
}

/** Gives another answer in a step that was done, and then the first one again. */
async function changeMind(page: Page) {
  const { open, tap, isDone } = pages(page);
  await open("Is it safe to work here?");
  // `toQuestion` counts from 1 and `answerSafety` from 0, so question 3 here is the same as the 2
  // further down.
  await toQuestion(page, 3);
  await tap("No");
  // The other answer opens another branch. Seeing its question proves that the change was taken in
  // before it is undone.
  await page.getByRole("heading", { name: "Show what is in the way" }).waitFor();
  await toQuestion(page, 3);
  await answerSafety(page, 2);
  await isDone("Is it safe to work here?");
}

/** All that the report is made of, but for times. */
async function report(page: Page) {
  const stored = await inApp(page, async ({ legacy, main }) => {
    const [visit] = await main.openReports().toArray();
    const steps = visit!.workflow.activities.map(({ id, completed, blocked }) => [id, completed, blocked]);
    // Turned into text within the page, so that dates arrive as ISO strings, which the pattern
    // below can find.
    return JSON.stringify([steps, visit!.exhaustiveAnswers, await legacy.IDB_taskReportsReadAll()]);
  });
  // A time such as `2026-03-01T08:00:00.000Z` becomes `time`, so reports saved at different
  // moments can be equal.
  return JSON.parse(stored.replace(/\d{4}-\d\d-\d\dT[\d:.]+Z/g, "time"));
}

test("whoever looks back through finished steps, or returns to an answer, sends the same report", async ({
  page,
  openWorkspace,
}) => {
  test.slow(); // a visit of ten steps
  const { slug: _, ...seed } = coffee();
  const workspace = openWorkspace(seed);
  await service(page, workspace);
  // Taken once and compared with all later ones, so small changes can't add up unnoticed from look
  // to look.
  const before = await report(page);
  for (const [step, ...leaving] of looks) {
    for (const way of leaving) {
      await lookBack(page, step, way);
      expect(await report(page), `${step}, left by ${way}`).toEqual(before);
    }
  }
  await changeMind(page);
  expect(await report(page)).toEqual(before);
  await pages(page).open("Send the report");
  // The report has to reach the server before its requests are searched.
  await sync(page);
  const sent = workspace.requests.find(({ operation }) => operation === "v2.reports.add");
  expect(JSON.stringify(sent?.body)).toContain("Burnt his hand");
});
