import "./progress.css";

/** Stands in place of what is being loaded. */
export function AppCore__ui__Pulse() {
  return (
    <div className="AppCore__ui__Pulse__container">
      <div className="AppCore__ui__Pulse" />
    </div>
  );
}
