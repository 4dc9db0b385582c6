/** What a badge shows at a moment between 0 and 1. At 1 it has come to rest, and stays so. */
type Emblem = (moment: number) => string;

/**
 * Two bounces, the second lower. SVG's y grows downwards, so up is negative: with height 14 it
 * gives -10.5 at moment 0.25, -3.5 at 0.75, and 0 at 0, 0.5 and 1.
 */
const hop = (moment: number, height: number) =>
  -height * Math.abs(Math.sin(2 * Math.PI * moment)) * (1 - moment);
/**
 * Swings twice between -1 and 1 and is back at the middle at moment 1.
 */
const sway = (moment: number) => Math.sin(4 * Math.PI * moment);

/**
 * A star with four points, each `size` away from the centre. The curves between them take the
 * centre as their control point, which pulls the sides inwards.
 */
const sparkle = (x: number, y: number, size: number) =>
  `<path d="M${x} ${y - size}q0 ${size} ${size} ${size}q${-size} 0 ${-size} ${size}q0 ${-size} ${-size} ${-size}q${size} 0 ${size} ${-size}z" fill="#fff" />`;

/**
 * Subtracting the hop from x and adding it to y moves the rocket up and to the right, roughly
 * where its nose points: at moment 0.25 from (49, 62) to (54.25, 56.75). The flame's tip swings
 * between 24 and 34.
 */
const rocket: Emblem = (moment) => `
  <path d="M87 22a9 9 0 1 0 7 13 8 8 0 0 1-7-13z" fill="#ffc14d" />
  ${sparkle(36, 32, 4)}${sparkle(84, 68, 3)}
  <g transform="translate(${49 - hop(moment, 7)} ${62 + hop(moment, 7)}) rotate(40) scale(0.85)">
    <path d="M-7 14H7L0 ${29 + 5 * sway(moment)}z" fill="#ff8a1f" />
    <path d="M-11 0l-10 16 12-3M11 0l10 16-12-3" fill="#d4204a" />
    <path d="M0-32c9 8 13 18 13 28 0 7-2 13-5 18H-8c-3-5-5-11-5-18 0-10 4-20 13-28z" fill="#fff" />
    <circle cy="-8" r="6" fill="#4a5068" />
  </g>`;

/**
 * The shadow stays outside the moving group, so it lies still while the helmet hops.
 */
const helmet: Emblem = (moment) => `
  <ellipse cx="60" cy="73" rx="32" ry="4" fill="#0d4fa3" />
  <g transform="translate(0 ${hop(moment, 14)})">
    <path d="M34 64a26 28 0 0 1 52 0z" fill="#ffc14d" />
    <path d="M53 36a4 4 0 0 1 4-4h6a4 4 0 0 1 4 4v18H53z" fill="#ffe0a0" />
    <rect x="27" y="62" width="66" height="9" rx="4.5" fill="#ff8a1f" />
  </g>`;

/**
 * The flag's upper edge is drawn from left to right and the lower one backwards, hence the
 * opposite signs of `wind`: both edges bend the same way.
 */
const summit: Emblem = (moment) => {
  const wind = 3 * sway(moment);
  return `
  <path d="M23 78L42 50l8 10h28l6-8 15 26z" fill="#0f5c33" />
  <path d="M30 78l32-40 30 40z" fill="#e2f6eb" />
  <path d="M48 56l14-18 13 18-7 5-6-5-6 5z" fill="#fff" />
  <path d="M62 40V17" stroke="#4a5068" stroke-width="3" stroke-linecap="round" />
  <path d="M63 17q7 ${-wind} 12 0t12 0v13q-6 ${wind} -12 0t-12 0z" fill="#ffc14d" />`;
};

/**
 * The upper sparkle grows from 4 to 13 at half time and rests at 8, larger than it began. The
 * lower one swells twice from 3 to 8.
 */
const gem: Emblem = (moment) => `
  <path d="M42 30h36l14 17-32 33-32-33z" fill="#c9b8ff" />
  <path d="M42 30l6 17H28zM78 30l-6 17h20z" fill="#aa8dff" />
  <path d="M48 47h24L60 80z" fill="#fff" />
  <path d="M42 30h36l-6 17H48z" fill="#e3dcf9" />
  ${sparkle(86, 29, 4 + 7 * Math.sin(Math.PI * moment) + 4 * moment)}
  ${sparkle(33, 66, 3 + 5 * Math.sin(2 * Math.PI * moment) ** 2)}`;

/**
 * The squared sines keep the sparkles from shrinking below their first size, and bring them back
 * to it at moment 1.
 */
const cup: Emblem = (moment) => `
  <g transform="translate(0 ${hop(moment, 6)})">
    <path d="M44 32H31c0 14 6 21 16 22M76 32h13c0 14-6 21-16 22" fill="none" stroke="#fff" stroke-width="5" />
    <path d="M42 25h36v17c0 12-7 20-18 20s-18-8-18-20zM56 60h8v10h-8z" fill="#fff" />
    <rect x="46" y="69" width="28" height="9" rx="3" fill="#4a5068" />
    <path d="M60 31l3.5 7.2 7.9 1-5.8 5.5 1.5 7.8-7.1-3.8-7.1 3.8 1.5-7.8-5.8-5.5 7.9-1z" fill="#e69500" />
  </g>
  ${sparkle(29, 66, 3 + 5 * Math.sin(2 * Math.PI * moment) ** 2)}
  ${sparkle(90, 64, 4 + 4 * Math.sin(3 * Math.PI * moment) ** 2)}`;

/**
 * The order counts: a level's position is its rank, and so its number of lit stars.
 */
const levels: Record<string, [ground: string, edge: string, emblem: Emblem]> = {
  rookie: ["#00a3aa", "#00737a", rocket],
  apprentice: ["#1673e6", "#0d4fa3", helmet],
  ambassador: ["#2fb26d", "#0f5c33", summit],
  professional: ["#794bff", "#4a25b8", gem],
  champion: ["#f5b12e", "#a85f00", cup],
};

const star = (x: number, isReached: boolean) =>
  `<path transform="translate(${x} 99)" d="M0-6l1.9 3.9 4.2.6-3 3 .7 4.2L0 3.7l-3.8 2 .7-4.2-3-3 4.2-.6z" fill="#fff" fill-opacity="${isReached ? 1 : 0.3}" />`;

/** A medal: its emblem tells the level, and so do the stars under it. */
export const badges = Object.entries(levels).map(([level, [ground, edge, emblem]], rank) => ({
  level,
  // Later shapes cover earlier ones: the smaller circle leaves a rim of 6 of the edge colour. Five
  // stars stand at x 30 to 90, centred on 60; rank 0 lights one, rank 4 all five.
  draw: (
    moment: number,
  ) => `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
    <circle cx="60" cy="55" r="52" fill="${edge}" />
    <circle cx="60" cy="55" r="46" fill="${ground}" />
    ${emblem(moment)}
    <rect x="16" y="87" width="88" height="24" rx="12" fill="${edge}" />
    ${[0, 1, 2, 3, 4].map((at) => star(30 + 15 * at, at <= rank)).join("")}
  </svg>`,
}));
