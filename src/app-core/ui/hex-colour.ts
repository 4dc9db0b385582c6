export function Util_isHexColor(text: string): boolean {
  return /^#([\da-f]{6}|[\da-f]{3})$/i.test(text);
}

/** A darker shade for a negative fraction, a lighter one for a positive one. Takes a hex colour. */
export function Util_shadeColor(colour: string, fraction: number): string {
  const digits = colour.length === 4 ? colour.replace(/[\da-f]/gi, "$&$&") : colour;
  const target = fraction < 0 ? 0 : 255;
  const channels = [1, 3, 5].map((start) => {
    const channel = Number.parseInt(digits.slice(start, start + 2), 16);
    const shaded = channel + Math.round((target - channel) * Math.abs(fraction));
    return shaded.toString(16).padStart(2, "0");
  });
  return `#${channels.join("")}`;
}
