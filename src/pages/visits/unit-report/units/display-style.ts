import type { CSSProperties } from "react";

/** How the customer wants a text to look. Anything but a record of styles would break the page. */
export const displayStyle = (style: unknown): CSSProperties | undefined =>
  style && typeof style === "object" && !Array.isArray(style) ? style : undefined;
