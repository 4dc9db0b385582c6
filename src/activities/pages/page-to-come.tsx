import type { ReactNode } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import "../../css/router.css";

/** Stands for a page of the visit under the visit's own bar. `tell` says in the console what is missing. */
export function pageToCome<Props extends { header: ReactNode }>(tell: () => void) {
  // biome-ignore lint/correctness/noComponentHookFactories: made once a page
  return function PageToCome({ header }: Props) {
    tell();
    return (
      <AppCore__page__Page deps={Base_commonDeps()} header={header}>
        <div className="Rout_MissingPage">
          <p>{I18N_pickCurrent({ enGB: "This page is on its way." })}</p>
        </div>
      </AppCore__page__Page>
    );
  };
}
