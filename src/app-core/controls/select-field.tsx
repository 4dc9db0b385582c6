/*
 * Wraps a native select with its label and an optional error text. The caller holds the value, and
 * one generated id links the label to the list and the list to its error, so a screen reader
 * announces both.
 */
import { type ReactNode, useId } from "react";
import { classNames } from "../class-names.ts";
import "./controls.css";

type Props<Value extends string> = {
  label: string;
  name?: string;
  /**
   * Values also serve as React keys, so no two options may share one.
   */
  options: readonly { value: Value; label: string; className?: string }[];
  /** A value that is not among the options shows the first of them, and stays until people choose. */
  value: string;
  onChange: (value: Value) => void;
  /**
   * When truthy it marks the field invalid and appears below the list; an empty string counts as
   * no error.
   */
  error?: ReactNode;
  disabled?: boolean;
  fullWidth?: boolean;
  className?: string;
};

/** The platform's own list of a few choices. */
export function SelectField<Value extends string>(props: Props<Value>) {
  const { label, name, options, value, onChange, error, disabled, fullWidth, className } = props;
  const id = useId();
  return (
    <div className={classNames("TextField", fullWidth && "fullWidth", error && "invalid", className)}>
      <label htmlFor={id}>{label}</label>
      <select
        {...{ id, name, value, disabled }}
        aria-invalid={error ? true : undefined}
        aria-describedby={error ? `${id}-error` : undefined}
        onChange={(event) => onChange(event.target.value as Value)}
      >
        {options.map((option) => (
          <option key={option.value} value={option.value} className={option.className}>
            {option.label}
          </option>
        ))}
      </select>
      {error && (
        <div className="TextField_error" id={`${id}-error`}>
          {error}
        </div>
      )}
    </div>
  );
}
