/*
 * Draws a div whose look comes from its class, and what the caller leaves out adds no inline
 * style.
 */
import "./progress.css";

export function AppCore__ui__Spinner(props: { color?: string; size?: number; thickness?: number }) {
  const { color, size, thickness } = props;
  return (
    <div
      className="AppCore__ui__Spinner"
      style={{ height: size, width: size, borderWidth: thickness, borderLeftColor: color }}
    />
  );
}
