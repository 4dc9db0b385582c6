const env = import.meta.env ?? {};

/** What a build is configured with: every value comes from a `VITE_…` variable, or has a harmless default. */
export const settings = {
  signOnUrl: (env.VITE_SIGN_ON_URL ?? "").replace(/\/$/, ""),
  releaseId: env.VITE_RELEASE_ID ?? "",
  /** Senders of push messages need the same salt. */
  pushSalt: env.VITE_PUSH_SALT ?? "00000000-0000-4000-8000-000000000000",
  guidesVisitorEmail: env.VITE_GUIDES_VISITOR_EMAIL ?? "",
  supportEmail: env.VITE_SUPPORT_EMAIL ?? "support@quelby.example",
  supportWebsite: env.VITE_SUPPORT_WEBSITE ?? "https://support.quelby.example",
  /** Cut off a server's name before it is shown. */
  domainSuffix: env.VITE_DOMAIN_SUFFIX ?? "",
  sourceRepositoryUrl: env.VITE_SOURCE_REPOSITORY_URL ?? "",
  mapSearchUrl: env.VITE_MAP_SEARCH_URL ?? "",
  mapTilesUrl: env.VITE_MAP_TILES_URL ?? "",
  geocodingUrl: env.VITE_GEOCODING_URL ?? "",
  routePlanningUrl: env.VITE_ROUTE_PLANNING_URL ?? "",
} as const;

export const appVersion = "70.2";
export const releaseName = "Brimmerdale";

export const serviceKeys = {
  graphHopper: env.VITE_GRAPHHOPPER_KEY ?? "",
  mapQuest: env.VITE_MAPQUEST_KEY ?? "",
  sentry: env.VITE_SENTRY_DSN ?? "",
  codePush: {
    prod: deploymentKeys(env.VITE_CODEPUSH_PROD_IOS, env.VITE_CODEPUSH_PROD_ANDROID),
    dev: deploymentKeys(env.VITE_CODEPUSH_DEV_IOS, env.VITE_CODEPUSH_DEV_ANDROID),
    lts: deploymentKeys(env.VITE_CODEPUSH_LTS_IOS, env.VITE_CODEPUSH_LTS_ANDROID),
  },
  pendo: env.VITE_PENDO_KEY ?? "",
};

function deploymentKeys(iOS: string = "", android: string = "") {
  return { iOS, android };
}
