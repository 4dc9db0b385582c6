/**
 * Draws small inline SVG icons that are hidden from screen readers. The filled ones hand a single
 * path to a shared helper, which sets the view box and the even-odd rule, while the two made of
 * stroked lines write their own svg element. The colour is a fixed grey, a prop of the caller, or
 * currentColor, which follows the surrounding text.
 */
type Size = { width: number | string; height: number | string };

/** Small drawings of the newer screens. They say nothing to a screen reader: the button around them does. */
function Drawing({
  box,
  path,
  ...svg
}: { box: string; path: string; fill: string; className?: string } & Size) {
  // The even-odd rule makes an outline inside another one a hole, whichever way it is drawn.
  // Width, height, fill and class reach the svg through the spread.
  return (
    <svg viewBox={`0 0 ${box}`} aria-hidden="true" {...svg}>
      <path fillRule="evenodd" d={path} />
    </svg>
  );
}

const grey = "#4f5b68";
const big = { width: 32, height: 33, box: "32 33" };

export function AppCore__ui__BackIcon() {
  return <Drawing {...big} fill={grey} path="M20.6 6.9 11 16.5l9.6 9.6 2.1-2.1-7.5-7.5 7.5-7.5z" />;
}

export function AppCore__ui__OptionsIcon() {
  // Two half circles of radius 2.5, starting at the left edge: x = 7.5 starts at 5, goes over to
  // 10 and back.
  const dot = (x: number) => `M${x - 2.5} 16.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0z`;
  return <Drawing {...big} fill={grey} path={dot(7.5) + dot(16) + dot(24.5)} />;
}

export function AppCore__ui__SettingsIcon() {
  // The circle of radius 5 cuts a hole into the wheel, and the one of 2.8 inside it is filled
  // again.
  return (
    <Drawing
      {...big}
      fill={grey}
      path="M14 4.2h4l.6 3.1 2 .9 2.7-1.8 2.8 2.8-1.8 2.7.9 2 3.1.6v4l-3.1.6-.9 2 1.8 2.7-2.8 2.8-2.7-1.8-2 .9-.6 3.1h-4l-.6-3.1-2-.9-2.7 1.8-2.8-2.8 1.8-2.7-.9-2-3.1-.6v-4l3.1-.6.9-2-1.8-2.7 2.8-2.8 2.7 1.8 2-.9zM16 11.5a5 5 0 1 0 0 10 5 5 0 0 0 0-10zm0 2.2a2.8 2.8 0 1 1 0 5.6 2.8 2.8 0 0 1 0-5.6z"
    />
  );
}

export function AppCore__ui__CrossIcon({
  color = grey,
  width = "32",
  height = "33",
}: Partial<Size> & { color?: string }) {
  // The view box stays 32 by 33, so another width or height scales the cross and does not crop it.
  return (
    <Drawing
      box="32 33"
      width={width}
      height={height}
      fill={color}
      path="m8.7 7.8 7.3 7.3 7.3-7.3 1.4 1.4-7.3 7.3 7.3 7.3-1.4 1.4-7.3-7.3-7.3 7.3-1.4-1.4 7.3-7.3-7.3-7.3z"
    />
  );
}

/** Takes the colour of the text around it. */
export function AppCore__ui__TickIcon({ size }: { size: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" fill="none" aria-hidden="true">
      <path
        d="m5 12.5 4.7 4.7L19 7.5"
        stroke="currentColor"
        strokeWidth="3"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  );
}

export function AppCore__ui__InfoIcon({ color }: { color: string }) {
  // Circles of radius 10 and 8 leave a ring 2 wide; the letter stands in its hole and is therefore
  // filled.
  return (
    <Drawing
      box="20 20"
      width={20}
      height={20}
      fill={color}
      path="M10 0a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm0 2a8 8 0 1 1 0 16 8 8 0 0 1 0-16zM9 9h2v6H9zm0-4h2v2H9z"
    />
  );
}

export function AppCore__ui__WarningIcon({ className }: { className?: string }) {
  // The exclamation mark is a hole in the triangle, so the background shows through it.
  return (
    <Drawing
      box="22 20"
      width={22}
      height={20}
      fill="currentColor"
      className={className}
      path="M11 0a2.4 2.4 0 0 1 2.1 1.2l8.6 15.2A2.4 2.4 0 0 1 19.6 20H2.4A2.4 2.4 0 0 1 .3 16.4L8.9 1.2A2.4 2.4 0 0 1 11 0zm-1 6v7h2V6zm0 9v2h2v-2z"
    />
  );
}

export function AppCore__ui__ClearIcon() {
  // The stroke repeats the value of grey, so a change of the one does not reach the other.
  return (
    <svg width="24" height="24" viewBox="0 0 24 24" aria-hidden="true">
      <path d="m6 6 12 12m0-12L6 18" stroke="#4f5b68" strokeWidth="1.6" strokeLinecap="round" />
    </svg>
  );
}

export function AppCore__ui__SearchIcon({ size }: { size: number }) {
  return (
    <Drawing
      box="24 24"
      width={size}
      height={size}
      fill="currentColor"
      path="M10.5 3a7.5 7.5 0 1 0 4.55 13.46l4.74 4.75 1.42-1.42-4.75-4.74A7.5 7.5 0 0 0 10.5 3zm0 2a5.5 5.5 0 1 1 0 11 5.5 5.5 0 0 1 0-11z"
    />
  );
}
