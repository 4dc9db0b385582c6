const env = import.meta.env ?? {};

/** What a build is configured with: every value comes from a `VITE_…` variable, or has a harmless default. */
export const settings = {
  /** Of the sign-on server. Without it nobody can sign in. */
  signOnUrl: (env.VITE_SIGN_ON_URL ?? "").replace(/\/$/, ""),
  /** In crash reports. Without it each build has a new one. */
  releaseId: env.VITE_RELEASE_ID ?? "",
  /** Without the one that their senders have, no push messages arrive. */
  pushSalt: env.VITE_PUSH_SALT ?? "00000000-0000-4000-8000-000000000000",
  /** What the service of the guides calls people who are not signed in. Without it they have no address there. */
  guidesVisitorEmail: env.VITE_GUIDES_VISITOR_EMAIL ?? "",
  /** Without it the privacy policy gives an address that nobody reads. */
  supportEmail: env.VITE_SUPPORT_EMAIL ?? "support@quelby.example",
  /** Without it the links to support, in error messages and in the privacy policy, lead nowhere. */
  supportWebsite: env.VITE_SUPPORT_WEBSITE ?? "https://support.quelby.example",
  /** Cut off the server's domain, which stands for a missing name. Without it people read the whole one. */
  domainSuffix: env.VITE_DOMAIN_SUFFIX ?? "",
  /** Without it the link to the commit, in "Build Info", leads nowhere. */
  sourceRepositoryUrl: env.VITE_SOURCE_REPOSITORY_URL ?? "",
  /** Without it "Navigate to" does nothing in a browser. Phones have their own navigation. */
  mapSearchUrl: env.VITE_MAP_SEARCH_URL ?? "",
  /** Without it the map of locations is empty, but for their pins. */
  mapTilesUrl: env.VITE_MAP_TILES_URL ?? "",
  /** Of MapQuest. Without it, or its key, a new location gets no address from where the device is. */
  geocodingUrl: env.VITE_GEOCODING_URL ?? "",
  /** Of GraphHopper. Without it, or its key, "Find my Route" finds none. */
  routePlanningUrl: env.VITE_ROUTE_PLANNING_URL ?? "",
} as const;

export const appVersion = "70.2";
export const releaseName = "Brimmerdale";

export const serviceKeys = {
  graphHopper: env.VITE_GRAPHHOPPER_KEY ?? "",
  mapQuest: env.VITE_MAPQUEST_KEY ?? "",
  /** Without it no crash reports are sent. */
  sentry: env.VITE_SENTRY_DSN ?? "",
  /** Nothing reads these: device shells fetch updates with keys of their own. */
  codePush: {
    prod: deploymentKeys(env.VITE_CODEPUSH_PROD_IOS, env.VITE_CODEPUSH_PROD_ANDROID),
    dev: deploymentKeys(env.VITE_CODEPUSH_DEV_IOS, env.VITE_CODEPUSH_DEV_ANDROID),
    lts: deploymentKeys(env.VITE_CODEPUSH_LTS_IOS, env.VITE_CODEPUSH_LTS_ANDROID),
  },
  /** Nor this: the guides' own snippet in `index.html` has it. */
  pendo: env.VITE_PENDO_KEY ?? "",
};

function deploymentKeys(iOS: string = "", android: string = "") {
  return { iOS, android };
}
