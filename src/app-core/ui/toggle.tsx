/*
 * Draws a switch that keeps no state of its own: a click hands the opposite of `active` to the
 * caller, and the look changes once that value comes back.
 */
import "./toggle.css";

type Props = {
  active: boolean;
  onChange: (active: boolean) => void;
  /** What a screen reader says, where no label element stands around it. */
  label?: string;
};

export function AppCore__ui__Toggle({ active, onChange, label }: Props) {
  // Goes into the class names of both the button and its inner part.
  const state = active ? "on" : "off";
  return (
    <button
      type="button"
      role="switch"
      aria-checked={active}
      aria-label={label}
      className={`AppCore__ui__Toggle AppCore__ui__Toggle-${state}`}
      onClick={() => onChange(!active)}
    >
      <span className={`AppCore__ui__Toggle__inner AppCore__ui__Toggle__inner-${state}`}>
        <span className="AppCore__ui__Toggle__center" />
      </span>
    </button>
  );
}
