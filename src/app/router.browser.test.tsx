/*
 * Tests the router in a real browser, from the address to the page on screen: Back, the returns of
 * the tabs, failing and late pages, decoding of parameters, queries, and the change from one
 * person to the next. Tests push addresses into the one hashHistory, render a router and then read
 * the address or the page. History, data store and databases are shared by all tests, so each
 * starts by pushing a neutral address. Moving back takes effect later, which is why those checks
 * poll.
 */
import { Component, useLayoutEffect } from "react";
import { createRoot } from "react-dom/client";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../test/settled.ts";
import { acme, ann, ben, openDatabases, setSignIn } from "../../test/signed-in-device.ts";
import { RootContext } from "../app-core/base-component.tsx";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore__page__Page } from "../app-core/page/page.tsx";
import { DS_setData, dataSubscribe, dataUnsubscribe } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { testBus } from "../base/test-bus.ts";
import { Auth_logout } from "../domain/account/logout.ts";
import { Rout_lazyPage } from "../pages/frame/lazy-page.tsx";
import { hashHistory } from "../router/history.ts";
import { Rout_beginAtHome } from "../router/home.ts";
import { Rout_back, Rout_push, Rout_withQuery } from "../router/navigate.ts";
import { type Page, Rout_route, type RoutedPage } from "../router/route.ts";
import { Rout_setTodoReturn, todoReturn } from "../router/tab-returns.ts";
import { scheduledInstances } from "../storage/main-db/main-db.ts";
import { Rout_buildRoutes, Rout_router } from "./router.tsx";
// The pages behind the tabs: their code is here before anybody waits for it.
import "../pages/search/search-page.tsx";
import "../pages/todo/scheduled-report-page.tsx";
import "../pages/todo/todo-page.tsx";

/**
 * getBus is a function so that bus, declared below, is read only when someone asks for it; a
 * direct reference here would throw at import.
 */
const context: any = {
  ...{ data: DS_getData(), dataSubscribe, dataUnsubscribe },
  operations: { getBus: () => bus },
};
const bus = testBus();
// Accepts the message and does nothing, so no synchronising happens in these tests.
bus.registerHandler("todo_sync", async () => {});

beforeAll(openDatabases);
beforeEach(() => {
  // Pushes and does not clear: entries of earlier tests stay in the history below this one.
  hashHistory.push("/loading");
});

test("Back skips an address that does not exist, and a page opened twice counts once", async () => {
  await render(Rout_buildRoutes());
  Rout_push("/settings");
  Rout_push("/todo");
  Rout_push("/todo");
  Rout_push("/nowhere");
  await expect.element(page.getByText("Oh no, this page doesn't exist!")).toBeVisible();
  expect(hashHistory.current()).toBe("/not-found");
  await page.getByRole("button", { name: "Go to previous page" }).click();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
  Rout_back();
  await expect.poll(() => hashHistory.current()).toBe("/settings");
});

test("a tab reopens the page that was left, and its own first page when tapped again", async () => {
  await render(<RootContext value={context}>{Rout_buildRoutes()}</RootContext>);
  // Waits until the app has settled, as a tab may look up where to return before it moves.
  const tap = async (name: string) => {
    await page.getByRole("button", { name }).click();
    await settled();
    return hashHistory.current();
  };
  setSignIn({ status: "complete" }, { accessToken: "T", customer: acme, user: ann });
  // An instance assigned to ann, begun at time 0 and due in 1000 seconds, so it is open while the
  // test runs. Its id is the 42 of the address below.
  const due = { id: "42", oncePer: "onlyOnce", teams: [], users: [ann.id], isDeleted: false } as const;
  await scheduledInstances().put({ ...due, startDate: 0, dueDate: Date.now() + 1_000_000 } as any);
  Rout_push("/todo/42", { teamId: 2 });
  await settled();
  expect(await tap("Search")).toBe("/search");
  // The return keeps the query as well as the path.
  expect(await tap("To-do")).toBe("/todo/42?teamId=2");
  expect(await tap("To-do")).toBe("/todo");
  await tap("Search");
  expect(await tap("To-do")).toBe("/todo");
});

/**
 * One shared object, so that the reports can be matched by identity further down.
 */
const broken = new Error("broken page");

function FailingPage(): never {
  throw broken;
}

test("a page that fails, or whose code does not come, shows the error card with a way back", async () => {
  const errors = vi.spyOn(console, "error").mockImplementation(() => {});
  const offline = new TypeError("Failed to fetch");
  // Answers for successive loads: the first fails, the second brings a page. Each call takes one
  // away, so the later visit to /late works only if the router asks for the code again and has not
  // kept the failure.
  const loads = [() => Promise.reject(offline), async () => () => <p>Here at last</p>];
  const page1 = Rout_route("/broken", FailingPage);
  const page2 = Rout_route(
    "/late",
    Rout_lazyPage(() => loads.shift()!()),
  );
  await render(Rout_router([Rout_route("/home", () => <p>Home</p>), page1, page2]));
  const goBack = async () => {
    // Looks inside main, so the error card must stand within a page and not replace the whole
    // screen.
    await expect.element(page.getByRole("main").getByRole("alert")).toBeVisible();
    await page.getByRole("button", { name: "Back" }).click();
    await expect.element(page.getByText("Home")).toBeVisible();
  };
  Rout_push("/home");
  Rout_push("/broken");
  await goBack();
  Rout_push("/late");
  await goBack();
  Rout_push("/late");
  await expect.element(page.getByText("Here at last")).toBeVisible();
  // React may log errors of its own to the same console, so only the two known objects are kept.
  // The comparison then demands each once, in the order of the visits.
  const reported = errors.mock.calls
    .map(([first]) => first)
    .filter((error) => error === broken || error === offline);
  expect(reported).toEqual([broken, offline]);
  errors.mockRestore();
});

const SoundPage = () => <AppCore__page__Page deps={Base_commonDeps()}>Sound</AppCore__page__Page>;

// Reads the styles that decide whether the browser's own pull-to-refresh can act: it is held off
// on a sound page, let through on a failed one, and held off again after moving on.
test("where a page has failed, a pull loads the app anew: its code may come no other way", async () => {
  const errors = vi.spyOn(console, "error").mockImplementation(() => {});
  await render(Rout_router([Rout_route("/sound", SoundPage), Rout_route("/broken", FailingPage)]));
  // Gives the values for html first and main second, in document order.
  const pull = () =>
    [...document.querySelectorAll("html, main")].map((box) => getComputedStyle(box).overscrollBehaviorY);
  Rout_push("/sound");
  await expect.poll(pull).toEqual(["none", "contain"]);
  Rout_push("/broken");
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.poll(pull).toEqual(["auto", "auto"]);
  Rout_push("/sound");
  await expect.poll(pull).toEqual(["none", "contain"]);
  errors.mockRestore();
});

/**
 * Runs its callback in the layout phase, right after the tree is put in the document and before
 * effects made with useEffect must have run. That is the narrow moment the next test needs.
 */
function OnceDrawn({ run }: { run: () => void }) {
  useLayoutEffect(run);
  return null;
}

test("a page shows although its code came after it was drawn and before anything waited for it", async () => {
  // Does nothing until the loader runs and puts the promise's resolve in its place.
  let arrive: (code: Page) => void = () => {};
  const Late = Rout_lazyPage(() => new Promise((resolve) => (arrive = resolve)));
  // Starts the load before anything is drawn, so arrive is the real resolve by the time it is
  // called.
  void Late.preload();
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  // Order matters: Late is drawn first, still without code, and its neighbour then delivers the
  // code in the same commit. A page that began listening only later and did not look again would
  // stay blank.
  root.render([<Late key="page" />, <OnceDrawn key="beside" run={() => arrive(() => <p>In time</p>)} />]);
  await expect.element(page.getByText("In time")).toBeVisible();
  // This root was made by hand, so the test has to take it down itself.
  root.unmount();
});

/**
 * Both records live outside the test and are never reset, which works as long as one test uses
 * Shown.
 */
let mounted = 0;
const seen: RoutedPage[] = [];

/**
 * Counts its mounts and notes the props of each render, which tells a page that was kept from one
 * that was made anew.
 */
class Shown extends Component<RoutedPage> {
  override componentDidMount() {
    mounted += 1;
  }
  override render() {
    seen.push(this.props);
    return null;
  }
}

test("a page stays mounted across its routes, and gets decoded texts", async () => {
  // Two routes with the same component; the brackets mark a part that may be missing, and then it
  // is absent from params.
  await render(Rout_router([Rout_route("/place/map", Shown), Rout_route("/place/:name(/:part)", Shown)]));
  Rout_push("/place/map");
  await settled();
  // The %2F is decoded only after the path was split, so it becomes a slash within the name:
  // "café/7" and no second part.
  Rout_push("/place/caf%C3%A9%2F7", { note: "a=b&c" });
  await settled();
  // A percent sign that begins no valid escape must come through as it is, in the path and in the
  // query, and not throw.
  Rout_push("/place/100%/x?code=50%");
  await settled();
  expect(mounted).toBe(1);
  // Three entries for three addresses: an extra render would add one and fail the comparison.
  expect(seen.map(({ params, location, route }) => [route.pattern, params, location.query])).toEqual([
    ["/place/map", {}, {}],
    ["/place/:name(/:part)", { name: "café/7" }, { note: "a=b&c" }],
    ["/place/:name(/:part)", { name: "100%", part: "x" }, { code: "50%" }],
  ]);
});

// The post survives arrival at a content page but is cleared by /search. Going back afterwards
// finds null, as the value is not restored.
test("only coming back to a content page keeps the post to scroll to", async () => {
  await render(Rout_buildRoutes());
  DS_setData("PostDetailPageLoaded", () => ({ postToScrollTo: "17" }));
  Rout_push("/unit/content/3");
  // Read with no wait in between: a push updates the store before it returns.
  expect(DS_getData()).toMatchObject({ pathname: "/unit/content/3", postToScrollTo: "17" });
  Rout_push("/search");
  expect(DS_getData()).toMatchObject({ pathname: "/search", postToScrollTo: null });
  Rout_back();
  await expect.poll(DS_getData).toMatchObject({ pathname: "/unit/content/3", postToScrollTo: null });
});

// Characters such as ' ( ) * ! are escaped too, although encodeURIComponent leaves them alone.
// Null and undefined drop out, while 0, true and an empty text stay; with nothing left there is no
// question mark.
test.each([
  ["/x", { a: "it's (1)*!", b: null, c: 0 }, "/x?a=it%27s%20%281%29%2A%21&c=0"],
  ["/x", { "ü&": true, d: undefined, e: "" }, "/x?%C3%BC%26=true&e="],
  ["/x", { b: null }, "/x"],
  ["/x", null, "/x"],
])("the query of %s with %o is %s", (path, query, address) => {
  expect(Rout_withQuery(path, query)).toBe(address);
});

test.each([
  ["that leads nowhere", "/nowhere", () => page.getByRole("button", { name: "Take me home" }).click()],
  ["to any page", "/settings", Rout_back],
])("the way back from a link %s, in a window of its own, leads home", async (_, address, goBack) => {
  setSignIn({ status: "complete" }, { user: ann });
  await render(Rout_buildRoutes());
  // Imitates a fresh window: go to the first entry, then replace it with the link, so that no page
  // of the app lies before it.
  await hashHistory.backToFirst();
  hashHistory.replace(address);
  await goBack();
  // For a signed-in user, home is /location here.
  await expect.poll(() => hashHistory.current()).toBe("/location");
});

test("Back beyond the first page leads home", async () => {
  setSignIn({ status: "complete" }, { user: ann });
  // Replaces the neutral address, so the entry right below /settings is the bare start address.
  hashHistory.replace("/");
  await render(Rout_buildRoutes());
  Rout_push("/settings");
  Rout_back();
  await expect.poll(() => hashHistory.current()).toBe("/location");
});

test("the next person's Back and tabs lead to none of the last one's pages", async () => {
  setSignIn({ status: "complete" }, { accessToken: "T", customer: acme, user: ann });
  const screen = await render(<RootContext value={context}>{Rout_buildRoutes()}</RootContext>);
  // Fills the first person's history and tab returns with pages that the second must not reach.
  for (const address of ["/todo/42", "/search", "/settings"]) {
    Rout_push(address);
    await settled();
  }
  // Sets the to-do tab's return by hand, so the null after logout can only come from clearing it.
  Rout_setTodoReturn(() => Rout_push("/todo/42"));
  await screen.unmount();
  await Auth_logout({ endSession() {} });
  expect(todoReturn.read()).toBeNull();
  // Comes between logout and the next sign-in, so the second person starts from a history made
  // ready.
  await Rout_beginAtHome();
  setSignIn({ status: "complete" }, { accessToken: "B", customer: acme, user: ben });
  await render(<RootContext value={context}>{Rout_buildRoutes()}</RootContext>);
  const home = hashHistory.current();
  // Home is the expected address both before and after Back, so the address alone would pass at
  // once. The changed visit shows that a move really took place.
  const visit = hashHistory.visit();
  Rout_back();
  await expect.poll(() => hashHistory.visit()).not.toBe(visit);
  await expect.poll(() => hashHistory.current()).toBe(home);
  expect(await hashHistory.backToFirst()).toBe(false);
});
