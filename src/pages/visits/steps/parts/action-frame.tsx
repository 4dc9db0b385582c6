/*
 * Draws the row that the different states of a step share: logo, name and whatever the caller puts
 * at the end. The step's colour becomes CSS variables on the outer element, and the presence of
 * onClick decides whether that element is a button or a plain block.
 */
import type { CSSProperties, ReactNode } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { ignoreHeldEnter } from "../../../../app-core/controls/ignore-held-enter.ts";
import { isLightColour, Util_isHexColor } from "../../../../app-core/ui/hex-colour.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";

type Props = {
  state?: "completed" | "blocked" | "selected";
  name: string;
  display: ActionType["display"];
  onClick?: () => void;
  children: ReactNode;
};

/** The row of a step in the step's own colour. All of it can be tapped. */
export function ActionFrame({ state, name, display, onClick, children }: Props) {
  const className = classNames("Acti_Action", state, onClick && "clickable");
  const content = (
    <>
      <span className={`Acti_Action_logo icon icon-${display?.logo}`} />
      <span className="Acti_Action_name">{name}</span>
      {children}
    </>
  );
  const style = coloursOf(display?.color);
  // Without a handler the row is a div, so the keyboard cannot focus it and a control inside, such
  // as a switch, is not nested in a button.
  return onClick ? (
    <button type="button" {...{ className, style, onClick }} onKeyDown={ignoreHeldEnter}>
      {content}
    </button>
  ) : (
    <div {...{ className, style }}>{content}</div>
  );
}

/** Texts stay dark where the step's colour is too light for white ones. */
function coloursOf(colour: string | undefined): CSSProperties {
  // A missing or malformed colour sets no variables, so the values from the stylesheets apply.
  if (!colour || !Util_isHexColor(colour)) return {};
  const isLight = isLightColour(colour);
  // The cast is needed because CSSProperties does not know custom properties. For a dark colour,
  // text on it is white and the step text takes the colour itself; for a light one both are dark
  // grey.
  return {
    "--step-color": colour,
    "--on-step-color": isLight ? "var(--darkGrey)" : "var(--white)",
    "--step-text-color": isLight ? "var(--darkGrey)" : colour,
  } as CSSProperties;
}
