export function Util_isHexColor(text: string): boolean {
  return /^#([\da-f]{6}|[\da-f]{3})$/i.test(text);
}

/** A darker shade for a negative fraction, a lighter one for a positive one. Takes a hex colour. */
export function Util_shadeColor(colour: string, fraction: number): string {
  const target = fraction < 0 ? 0 : 255;
  const channels = channelsOf(colour).map((channel) => {
    const shaded = channel + Math.round((target - channel) * Math.abs(fraction));
    return shaded.toString(16).padStart(2, "0");
  });
  return `#${channels.join("")}`;
}

/** Whether white text would be hard to read on the colour. */
export function isLightColour(colour: string): boolean {
  const [red, green, blue] = channelsOf(colour).map((channel) => (channel / 255) ** 2.2);
  const luminance = 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
  return 1.05 / (luminance + 0.05) < 4.5;
}

function channelsOf(colour: string): number[] {
  const digits = colour.length === 4 ? colour.replace(/[\da-f]/gi, "$&$&") : colour;
  return [1, 3, 5].map((start) => Number.parseInt(digits.slice(start, start + 2), 16));
}
