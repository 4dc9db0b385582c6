import type { ComponentType } from "react";
import type { Params } from "./pattern.ts";

/** What a routed page is given. A page of several routes tells from the route's pattern which one it shows. */
export type RoutedPage = {
  params: Params;
  location: { pathname: string; query: Record<string, string> };
  route: MatchedRoute;
};

export type MatchedRoute = { pattern: string };
/** Takes the properties of a routed page, or none. */
export type Page = ComponentType<any>;
/** A page whose code is fetched when it first shows, or ahead of time. */
export type LazyPage = Page & { preload(): Promise<Page> };
export type Route = MatchedRoute & { page: Page };

export function Rout_route(pattern: string, page: Page): Route {
  return { pattern, page };
}
