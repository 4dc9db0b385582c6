import "../../css/icons.css";

/** A glyph of the icon font. A name without a glyph gives an empty box. */
export function UI_Icon(name: string) {
  return <div className={`icon icon-${name}`} />;
}
