import { isOnline } from "../api/is-online.ts";
import { httpClient } from "../api/service.ts";
import { err } from "../base/log/crash-report.ts";
import { createLogger } from "../base/log/create-logger.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { I18N_displayLanguage } from "../i18n/inline-texts.ts";

/** What screens and the kit's functions receive as `deps`, built anew for each use. */
export type CommonDeps = {
  reportError: typeof err;
  /** From a picture's name to its path. */
  getImage: (name: string) => string;
  language: string;
  locale: string;
  token: string | null;
  customerSlug: string | undefined;
  httpClient: typeof httpClient;
  isOnline: typeof isOnline;
  createLogger: typeof createLogger;
};

export function Base_commonDeps(): CommonDeps {
  const { user, accessToken, customer } = DS_getData();
  return {
    reportError: err,
    getImage: (name) => `shared/images/${name}.svg`,
    language: I18N_displayLanguage(),
    locale: user?.locale || "en-GB",
    token: accessToken,
    customerSlug: customer?.slug,
    httpClient,
    isOnline,
    createLogger,
  };
}
