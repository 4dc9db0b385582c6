/** How far a text stands out from what lies behind it: 1 is invisible, people need 4.5. */
export function contrastOf(text: Element): number {
  // Sorting puts the lighter first, so the ratio never falls below 1: black on white gives 1.05 /
  // 0.05 = 21, either way round.
  const [light, dark] = [getComputedStyle(text).color, groundOf(text)].map(luminance).sort((a, b) => b - a);
  return (light! + 0.05) / (dark! + 0.05);
}

function groundOf(element: Element | null): string {
  // Above the root element nothing is painted, and white is assumed.
  if (!element) return "white";
  const { backgroundColor } = getComputedStyle(element);
  return backgroundColor === "rgba(0, 0, 0, 0)" ? groundOf(element.parentElement) : backgroundColor;
}

function luminance(colour: string): number {
  // Painting one pixel turns any CSS colour into plain bytes.
  const pen = new OffscreenCanvas(1, 1).getContext("2d")!;
  pen.fillStyle = colour;
  pen.fillRect(0, 0, 1, 1);
  const [red, green, blue] = [...pen.getImageData(0, 0, 1, 1).data].map((part) => {
    const share = part / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
}
