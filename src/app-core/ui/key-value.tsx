/*
 * Shows a label beside a value, which is first turned into text for the locale of the user.
 * Missing values become an empty text, and kinds without a known form throw, which ends the render
 * of this component.
 */
import type { ReactNode } from "react";
import { Util_formatDate } from "../../base/util/dates.ts";
import { User_locale } from "../../session/user.ts";
import { Base_Component } from "../base-component.tsx";
import "./layout.css";

type Props = { keyName: ReactNode; value: string | number | Date | null | undefined };

/** One labelled value in a list of details. */
export class UI_KeyValue extends Base_Component<Props> {
  tryRender() {
    return (
      <div className="UI_KeyValue_root">
        <div className="UI_KeyValue_key">{this.props.keyName}</div>
        <div className="UI_KeyValue_value">{format(this.props.value, User_locale())}</div>
      </div>
    );
  }
}

function format(value: unknown, locale: string): string {
  // A unit may lack any of its fields.
  if (value === null || value === undefined) return "";
  // A text is not parsed: "1234.5" stays so, while the number 1234.5 becomes 1,234.5 in an English
  // locale.
  if (typeof value === "string") return value;
  if (typeof value === "number") return value.toLocaleString(locale);
  // A date is an object too, so it has to be caught before the check that throws for objects.
  if (value instanceof Date) {
    return Util_formatDate(locale, value, {
      weekday: "long",
      day: "numeric",
      month: "long",
      year: "numeric",
    });
  }
  if (typeof value === "object") {
    throw new TypeError(`[UI_KeyValue] Unhandled object type: ${value.constructor.name}`);
  }
  throw new TypeError(`[UI_KeyValue] Unhandled value type: ${typeof value}`);
}
