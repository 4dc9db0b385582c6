/*
 * Draws a labelled text input or text area whose text the caller keeps: `value` comes in, and each
 * change goes out through `onChange`. What both elements need is gathered in one object and spread
 * into whichever is drawn. One id ties the label, the field and the error text together.
 */
import {
  type ChangeEvent,
  type CSSProperties,
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  useId,
} from "react";
import { classNames } from "../class-names.ts";
import { numberEntry } from "./number-entry.ts";
import { takeFocus } from "./take-focus.ts";
import "./controls.css";

type Props = {
  value: string;
  /** A date of which a part is missing is an empty text, like none at all. */
  onChange: (value: string, isHalfTyped: boolean) => void;
  label?: ReactNode;
  hint?: string;
  error?: ReactNode;
  type?: "text" | "email" | "password" | "number" | "search" | "tel" | "url" | "date" | "time";
  multiLine?: boolean;
  rows?: number;
  fullWidth?: boolean;
  disabled?: boolean;
  keyboardFocused?: boolean;
  autoComplete?: string;
  name?: string;
  id?: string;
  /** For a field whose name is not in its label. */
  "aria-label"?: string;
  onKeyDown?: (event: KeyboardEvent) => void;
  onBlur?: (event: FocusEvent<HTMLInputElement | HTMLTextAreaElement>) => void;
  /** The bounds and steps of numbers, dates and times. */
  min?: string | number;
  max?: string | number;
  step?: string | number;
  readOnly?: boolean;
  style?: CSSProperties;
  className?: string;
};

export function TextField(props: Props) {
  const { value, onChange, label, hint, error, type, multiLine, rows, fullWidth, keyboardFocused } = props;
  const { disabled, autoComplete, name, onKeyDown, onBlur, style, className } = props;
  const { min, max, step, readOnly } = props;
  // Runs even when the caller gives an id, because a hook must be called in every render.
  const ownId = useId();
  const id = props.id ?? ownId;
  // The hint names the field for screen readers when there is neither an `aria-label` nor a label.
  // `aria-describedby` is set on the same condition as the error text is drawn, so it points to an
  // element that exists.
  const field = {
    id,
    value,
    disabled,
    autoComplete,
    name,
    onKeyDown,
    onBlur,
    readOnly,
    placeholder: hint,
    "aria-label": props["aria-label"] ?? (label ? undefined : hint),
    "aria-invalid": error ? true : undefined,
    "aria-describedby": error ? `${id}-error` : undefined,
    ref: keyboardFocused ? takeFocus : undefined,
    // `badInput` tells a half-typed date from a cleared one, as the browser reports "" for both.
    onChange: ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      onChange(target.value, target.validity.badInput),
  };
  // `type`, `min`, `max` and `step` have no effect with `multiLine`. `numberEntry` is spread last,
  // so its properties win over those of the same name.
  return (
    <div
      className={classNames("TextField", fullWidth && "fullWidth", error && "invalid", className)}
      style={style}
    >
      {label && <label htmlFor={id}>{label}</label>}
      {multiLine ? (
        <textarea {...field} rows={rows ?? 3} />
      ) : (
        <input
          {...field}
          {...{ min, max, step }}
          type={type ?? "text"}
          {...(type === "number" && numberEntry)}
        />
      )}
      {error && (
        <div className="TextField_error" id={`${id}-error`}>
          {error}
        </div>
      )}
    </div>
  );
}
