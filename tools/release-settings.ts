import type { Logger, Plugin } from "vite";

/** Warns of a build that nobody can sign in to: at its end, below the list of its files. */
export function releaseSettings(): Plugin {
  let warn: Logger["warn"] | undefined;
  return {
    name: "release-settings",
    apply: "build",
    configResolved({ env, logger }) {
      if (!env.VITE_SIGN_ON_URL) warn = logger.warn;
    },
    closeBundle: () =>
      warn?.(
        'VITE_SIGN_ON_URL is missing: nobody will be able to sign in. See "Make a release" in README.md.',
      ),
  };
}
