/** A cell as its column wants it written; one without a value is empty. */
export function cellText(cell: unknown, format: string | undefined): string {
  if (cell === null || cell === undefined) return "";
  return format ? format.replace("{{value}}", () => String(cell)) : String(cell);
}
