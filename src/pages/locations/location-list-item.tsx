/*
 * Draws one location as a row that can hold a checkbox, a pin, a tappable middle part, an icon on
 * the right, feedback and buttons. A class decides whether the row must be drawn again, a lazy
 * wrapper puts a placeholder in its stead until it is needed, and a plain function makes the
 * elements. The comparison leaves out handlers and elements, so the row goes on using those of its
 * last draw until another prop changes.
 */
import type { MouseEventHandler, ReactNode } from "react";
import { Base_Component } from "../../app-core/base-component.tsx";
import { classNames } from "../../app-core/class-names.ts";
import { UI_Lazy } from "../../app-core/ui/lazy.tsx";
import { Util_shallowEqual } from "../../base/util/equality.ts";
import { Util_decimalText } from "../../base/util/texts.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_slug, I18N_translate } from "../../i18n/translate.ts";
import { User_locale } from "../../session/user.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import "../../css/icons.css";
import "./location-list-item.css";

/**
 * The keys are also the type of `rightContent`, so a new icon here can be used by callers at once.
 * Two of them, download and spinner, are centred by Row.
 */
const states = {
  arrow: "icon icon-right",
  plus: "icon icon-plus",
  tick: "icon icon-tick",
  "tick-sync": "icon icon-tick grey",
  "open-report": "icon icon-report open-report",
  download: "icon icon-download-1",
  spinner: "icon icon-sync-1 rotate",
} as const;

type Props = {
  location: Pick<ListedLocation, "id" | "name" | "address" | "distance" | "displayValue">;
  /** Without it the row cannot be tapped. */
  onClick?: MouseEventHandler;
  leftCheckbox?: ReactNode;
  feedback?: ReactNode;
  buttons?: ReactNode;
  /**
   * This and the next two count as true when left out; a caller has to pass false to hide the
   * part.
   */
  showWorth?: boolean;
  showDistance?: boolean;
  showDivider?: boolean;
  rightContent?: keyof typeof states;
  leftContent?: "pin";
  /**
   * Its name is shown behind the title, after it went through I18N_slug.
   */
  workflow?: Pick<Workflow, "name">;
};

/**
 * A location in a list, drawn once it is scrolled near. New handlers and elements alone do not draw it again, since
 * lists make them anew each time: whoever changes what `feedback` says gives the row a new key.
 */
export class Loca_LocationListItem extends Base_Component<Props> {
  /**
   * The comparison goes one level deep. A parent that passes the same location with a new
   * `onClick` causes no draw, but a new location object does, even if its fields are equal. A
   * handler must therefore not rely on values that can change while the compared props stay the
   * same.
   */
  override shouldComponentUpdate(next: Props): boolean {
    return !Util_shallowEqual(shown(this.props), shown(next));
  }

  tryRender() {
    return (
      <UI_Lazy
        placeholder={<div className="Loca_LocationListItem_placeholder" />}
        render={() => <Row {...this.props} />}
      />
    );
  }
}

/**
 * Takes out the four props that are ignored and keeps the rest. A prop that is added to Props
 * later is compared without further work, unless it is named here.
 */
function shown({ onClick: _, leftCheckbox: _c, feedback: _f, buttons: _b, ...said }: Props) {
  return said;
}

function Row(props: Props) {
  const { location, onClick, leftCheckbox, leftContent, rightContent, feedback, buttons, workflow } = props;
  // Defaults stand in for undefined alone, so an explicit false is kept.
  const { showWorth = true, showDistance = true, showDivider = true } = props;
  // The distance is checked against undefined further down, not for truth: a location at 0 km
  // still shows its distance.
  const { name, address, distance, displayValue } = location;
  return (
    <div className={classNames("location-list-item", showDivider && "with-divider")}>
      {leftCheckbox}
      <div className="wrapper">
        <button type="button" disabled={!onClick} onClick={onClick}>
          {leftContent === "pin" && (
            <span className="left-content">
              <span className="icon icon-map-marker-1" />
            </span>
          )}
          <span className="main-content">
            <span className="title">
              {name}
              {showWorth && displayValue && <span className="displayValue">{displayValue}</span>}
              {workflow && <span className="template">- {I18N_slug(workflow.name)}</span>}
            </span>
            <span className="address">{address}</span>
            {showDistance && distance !== undefined && (
              <span className="distance">
                {I18N_translate("locations.km", [`${Util_decimalText(String(distance), User_locale())} `])}
              </span>
            )}
          </span>
          {rightContent && (
            <span
              className={classNames(
                "right-content",
                (rightContent === "download" || rightContent === "spinner") && "center",
              )}
            >
              <span className={states[rightContent]} />
            </span>
          )}
        </button>
        {feedback}
        {buttons}
      </div>
    </div>
  );
}
