/*
 * Checks that a theme's colours reach the root element as style properties and leave it again, and
 * that the common dependencies follow the signed-in user. Both tests act on state of the whole
 * page: the root element, `ENV` and the data store.
 */
import { expect, test, vi } from "vitest";
import type { Theme } from "../base/config/server-prefs.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { Base_commonDeps } from "./common-deps.ts";
import { Cust_applyTheme } from "./theme.ts";

test("the customer's colours come and go", () => {
  const colour = (name: string) => document.documentElement.style.getPropertyValue(name);
  const cacheImage = vi.fn();
  const colors = { primary: "#111111", primaryHighlight: "#222222", secondary: "#333333" };
  // The theme below names no green, so this value must outlast applying it and go only when the
  // theme is taken away.
  document.documentElement.style.setProperty("--green-color", "#444444");
  Cust_applyTheme({ appName: "Acme", colors, logo: "logo.png" } satisfies Theme, { cacheImage });
  expect(cacheImage).toHaveBeenCalledExactlyOnceWith("logo.png");
  expect(["--primary-color", "--green-color"].map(colour)).toEqual(["#111111", "#444444"]);
  Cust_applyTheme(undefined);
  expect(["--primary-color", "--secondary-color", "--green-color"].map(colour)).toEqual(["", "", ""]);
});

test("screens get the language of whoever is signed in now", () => {
  // A function, so that each expectation asks for the dependencies anew.
  const language = () => [Base_commonDeps().language, Base_commonDeps().locale];
  ENV.defaultLanguage = "";
  expect(language()).toEqual(["en-GB", "en-GB"]);
  DS_setData("LoginDataReset", () => ({ user: { id: 1, language: "de-DE", locale: "en-US" } }));
  expect(language()).toEqual(["de-DE", "en-US"]);
});
