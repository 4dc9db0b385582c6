import type { Page } from "@playwright/test";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { yearlyService } from "../workspace/demo/coffee/workflows.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { inApp, openPath, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ viewport: { width: 375, height: 700 }, actionTimeout: 30_000, permissions: ["camera"] });

const smallBar = 3;

/** Lets somebody service the machines of a bar. After each step that is done they may do something more. */
async function service(
  page: Page,
  workspace: Workspace,
  afterStep: (page: Page, name: string) => Promise<void>,
) {
  const { tap, choose, takePhoto, open, isDone } = pages(page);
  const steps: [name: string, work: () => Promise<void>][] = [
    ["Is it safe to work here?", () => answerSafety(page)],
    [
      "Check the machines",
      async () => {
        await tap(/Lido/);
        await tap("Start");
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
        await page.locator("canvas").click();
        await tap("Confirm signature");
        await tap("Done");
      },
    ],
  ];
  await signIn(page, workspace, "Hugo Lindqvist");
  await waitForStart(page);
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
  await page.getByRole("switch", { name: "Say hello to the customer" }).click();
  await isDone("Say hello to the customer");
  for (const [name, work] of steps) {
    await open(name);
    await work();
    await isDone(name);
    await afterStep(page, name);
  }
  await open("Send the report");
  await sync(page);
  await sync(page);
  return workspace.requests.find(({ operation }) => operation === "v2.reports.add")!.body;
}

function pages(page: Page) {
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
      const start = row.filter({ hasText: /(Start Process|Get started|Fill form|Add note|Finish)$/ });
      await row.waitFor();
      if (!(await start.isVisible())) await row.click(); // another step is proposed
      await start.click();
      await expect(page).not.toHaveURL(/selectAction/);
    },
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
  for (const [question, answer] of answers.slice(from)) {
    await page.getByRole("heading", { name: question }).waitFor();
    if (question.includes("descale")) await page.getByText("Descaler safety sheet.pdf").click();
    await tap(answer);
  }
  await page.getByLabel("Who was hurt?").fill("Jack");
  await page.getByLabel("What happened?").fill("Burnt his hand");
  await tap("Submit");
}

const ways = {
  arrow: (page: Page) => pages(page).tap("Back"),
  phone: (page: Page) => page.goBack(),
  reload: async (page: Page) => {
    await page.reload();
    await waitForStart(page);
    await openPath(page, `/activity/${smallBar}/selectAction`);
  },
};

const asking = ["Is it safe to work here?", "Check the machines", "Load into the van"];

/** Opens a step that is done, and leaves it. One that asks is looked through to its first question, once for each way. */
async function lookBack(page: Page, step: string) {
  const { open, tap } = pages(page);
  const isAsking = asking.includes(step);
  for (const leave of isAsking ? Object.values(ways) : [ways.phone]) {
    await open(step);
    if (isAsking && step !== asking[0]) await tap(/Lido/);
    if (step === "Check the machines") await tap("Start");
    if (isAsking) await toQuestion(page, 1);
    while (!page.url().includes("selectAction")) {
      const address = page.url();
      await leave(page);
      await expect(page).not.toHaveURL(address);
    }
  }
}

async function toQuestion(page: Page, wanted: number) {
  const bar = page.getByRole("button", { name: /^Step / });
  for (let at = Number((await bar.innerText()).replace(/\D/g, "")); at > wanted; at--) {
    await bar.click();
    await expect(bar).toHaveText(`Step ${at - 1}`);
  }
}

/** Gives another answer in a step that was done, and then the first one again. */
async function changeMind(page: Page) {
  const { open, tap, isDone } = pages(page);
  await open("Is it safe to work here?");
  await toQuestion(page, 3);
  await tap("No");
  await page.getByRole("heading", { name: "Show what is in the way" }).waitFor();
  await toQuestion(page, 3);
  await answerSafety(page, 2);
  await isDone("Is it safe to work here?");
}

/** What differs from visit to visit: names that devices make up, and times. */
const comparable = (report: unknown) =>
  JSON.parse(
    JSON.stringify(report)
      .replace(/[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/g, "name")
      .replace(/\d{4}-\d\d-\d\dT[\d:.]+Z/g, "time"),
  );

test("whoever looks back through finished steps, or returns to an answer, sends the same report", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  test.setTimeout(540_000); // two visits of ten steps
  const { slug: _, ...seed } = coffee();
  const [straight, back] = await Promise.all([
    service(page, openWorkspace(seed), async () => {}),
    service(await openDevice(), openWorkspace(seed), async (other, step) => {
      await lookBack(other, step);
      if (step === "Water readings") await changeMind(other);
    }),
  ]);
  expect(JSON.stringify(back)).toContain("Burnt his hand");
  expect(comparable(back)).toEqual(comparable(straight));
});
