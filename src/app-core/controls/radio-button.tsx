/*
 * Draws a group of native radio inputs from a list of options. The caller holds the choice: the
 * option equal to `value` is checked, and a click reports its value through `onChange`.
 */
import { type ReactNode, useId } from "react";
import { classNames } from "../class-names.ts";
import "./controls.css";

type Props<Value extends string | number> = {
  /** What a screen reader calls the whole choice. */
  label: string;
  options: { value: Value; label: ReactNode; disabled?: boolean; className?: string }[];
  /**
   * Compared strictly, so the number 1 does not check an option "1". With null none is checked.
   */
  value: Value | null;
  onChange: (value: Value) => void;
  className?: string;
  name?: string;
};

/** One choice out of a few, all in sight. */
export function RadioButtons<Value extends string | number>(props: Props<Value>) {
  const { label, options, value, onChange, className } = props;
  // The browser ties radios together by name, so each group needs its own unless the caller gives
  // one.
  const ownName = useId();
  return (
    <fieldset className={classNames("RadioButtons", className)} aria-label={label}>
      {options.map((option) => (
        <label className={classNames("RadioButton", option.className)} key={option.value}>
          <input
            type="radio"
            name={props.name ?? ownName}
            value={option.value}
            checked={option.value === value}
            disabled={option.disabled}
            onChange={() => onChange(option.value)}
          />
          <span className="RadioButton_label">{option.label}</span>
        </label>
      ))}
    </fieldset>
  );
}
