/*
 * Shows a description that is a link when Util_isHarmlessAddress accepts the address, and plain
 * text otherwise. Both forms sit in the same execution element, which gets an empty list of
 * validation messages since nothing is answered here. The link opens a new window and says so in a
 * note below its text.
 */
import { Util_isHarmlessAddress } from "../../../base/util/harmless-address.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { UI_webAddress } from "../../ui/web-address.ts";
import { labelDomId } from "../element-names.ts";
import { AppCore__flow__ExecutionElement } from "../execution-element.tsx";
import type { ElementProps } from "../widget-contract.ts";
import "./link.css";

type Props = Omit<ElementProps, "label"> & { description?: string; url?: string };

const named = (name: string) => `AppCore__flow__ElementLink__${name}`;

/**
 * A missing url becomes an empty string, so the check and UI_webAddress get a string in every
 * case.
 */
export function AppCore__flow__ElementLink({ deps, elementId, description, url = "" }: Props) {
  // Built once for both forms, so the DOM id that labels the element exists whether or not there
  // is a link.
  const text = (
    <span className={named("description")} id={labelDomId(elementId)}>
      {description}
    </span>
  );
  // The check decides on the url as given, while the href is what UI_webAddress makes of it; if
  // that is empty, the link leads to about:blank. With noopener the opened page gets no handle on
  // this window.
  return (
    <AppCore__flow__ExecutionElement {...{ deps, elementId }} validationMessages={[]}>
      {Util_isHarmlessAddress(url) ? (
        <a
          className={named("Container")}
          href={UI_webAddress(url) || "about:blank"}
          target="_blank"
          rel="noopener"
        >
          <span className="AppCore__flow__ElementLink">
            <span className={named("iconLink")}>
              <ChainIcon />
            </span>
            <span className={named("link")}>{text}</span>
            <span className={named("iconExtLink")}>
              <LeavingIcon />
            </span>
          </span>
          <span className={named("note")}>
            {I18N_pick(deps.language, { enGB: "Link opens in a new window" })}
          </span>
        </a>
      ) : (
        text
      )}
    </AppCore__flow__ExecutionElement>
  );
}

/**
 * Both icons are hidden from screen readers, which leaves the description and the note as the
 * link's name.
 */
function ChainIcon() {
  return (
    <svg width="15" height="15" viewBox="2.7 2.7 18.6 18.6" fill="#42b6e7" aria-hidden="true">
      <path d="M10.6 13.4c.4.4.4 1 0 1.4-.4.4-1 .4-1.4 0a5 5 0 0 1 0-7l3.5-3.6a5 5 0 0 1 7.1 7.1l-1.5 1.5a6 6 0 0 0-.4-2.4l.5-.5a3 3 0 0 0-4.3-4.3l-3.5 3.6a3 3 0 0 0 0 4.2zm2.8-4.2c.4-.4 1-.4 1.4 0a5 5 0 0 1 0 7l-3.5 3.6a5 5 0 0 1-7.1-7.1l1.5-1.5a6 6 0 0 0 .4 2.4l-.5.5a3 3 0 0 0 4.3 4.3l3.5-3.6a3 3 0 0 0 0-4.2c-.4-.4-.4-1 0-1.4z" />
    </svg>
  );
}

function LeavingIcon() {
  return (
    <svg width="16" height="16" viewBox="3 3 18 18" fill="var(--grey3)" aria-hidden="true">
      <path d="M14 3v2h3.6l-9.8 9.8 1.4 1.4L19 6.4V10h2V3zm5 16H5V5h7V3H5a2 2 0 0 0-2 2v14c0 1.1.9 2 2 2h14a2 2 0 0 0 2-2v-7h-2z" />
    </svg>
  );
}
