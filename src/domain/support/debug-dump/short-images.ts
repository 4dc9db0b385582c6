/** A copy in which the content of each embedded image is cut to its beginning. */
export function withShortImages(openReport: object): unknown {
  try {
    return shorten(openReport);
  } catch {
    return "Failed to trim without errors";
  }
}

function shorten(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(shorten);
  if (typeof value !== "object" || value === null || value instanceof Date) return value;
  if ("content" in value && typeof value.content === "string" && value.content.includes("data:image/")) {
    return { ...value, content: value.content.slice(0, 100) };
  }
  return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, shorten(member)]));
}
