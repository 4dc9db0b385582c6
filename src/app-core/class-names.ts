/** The names that apply, as the text of a class attribute: `classNames("Row", isOpen && "open")`. */
export function classNames(...names: unknown[]): string {
  return names.filter(Boolean).join(" ");
}
