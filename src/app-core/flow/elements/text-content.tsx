/*
 * Shows a block of markup that takes no answer, with an icon beside it when there is a display
 * type. That type serves both as an extra class name on the box and as the key to the icon's
 * colour.
 */
import { classNames } from "../../class-names.ts";
import { UI_ForeignMarkup } from "../../ui/foreign-markup.tsx";
import { AppCore__ui__InfoIcon } from "../../ui/icons.tsx";
import { Flow_Content } from "../content.tsx";
import type { ElementProps } from "../widget-contract.ts";
import "./content.css";

type Props = ElementProps & { sanitizedHTML?: string; displayType?: string };

const named = (name: string) => `AppCore__flow__ElementTextContent${name}`;

export function AppCore__flow__ElementTextContent(props: Props) {
  const { deps, sanitizedHTML = "", displayType } = props;
  return (
    <Flow_Content {...props}>
      <div className={classNames(named(""), displayType)}>
        {displayType && (
          <div className={named("__icon")}>
            <AppCore__ui__InfoIcon color={iconColours.get(displayType) ?? "currentColor"} />
          </div>
        )}
        <UI_ForeignMarkup deps={deps} markup={sanitizedHTML} className={named("__text")} />
      </div>
    </Flow_Content>
  );
}

/**
 * Read only on rendering, when the module has run to its end, so it may stand below its use. A
 * type that is not listed still gets an icon, in currentColor.
 */
const iconColours = new Map([
  ["info", "var(--bluey-grey)"],
  ["warning", "var(--bright-orange)"],
  ["problem", "var(--red)"],
]);
