/*
 * Writes a customer's colours as CSS variables on the root element, where they override the style
 * sheets, and has the logo cached.
 */
import type { Theme } from "../base/config/server-prefs.ts";
import { Imag_cacheImage } from "../sync/pictures/image-cache.ts";

const themed = {
  primary: "--primary-color",
  primaryHighlight: "--primary-color-highlight",
  secondary: "--secondary-color",
  green: "--green-color",
} as const;

/**
 * Never set here, only removed together with the themed ones when there is no theme.
 */
const others = ["--green-color-background", "--red-color", "--red-color-background"];

/** Sets the customer's colours. Without a theme the style sheets' own apply again. */
export function Cust_applyTheme(
  theme: Theme | null | undefined,
  { cacheImage = Imag_cacheImage } = {},
): void {
  const { style } = document.documentElement;
  if (!theme) {
    for (const variable of [...Object.values(themed), ...others]) style.removeProperty(variable);
    return;
  }
  // Not awaited: the colours apply without waiting for the logo.
  void cacheImage(theme.logo);
  for (const [name, variable] of Object.entries(themed)) {
    const colour = theme.colors?.[name as keyof typeof themed];
    if (colour) style.setProperty(variable, colour);
  }
}
