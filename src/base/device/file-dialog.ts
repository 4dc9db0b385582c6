/** Browsers clear away an element to which nothing refers, also while its dialog is open: its files would never come. */
const open = new Set<HTMLInputElement>();

/** Lets the person pick files in a browser. It gives none when they picked none. */
export async function openFileDialog(
  options: Partial<Pick<HTMLInputElement, "accept" | "multiple">> = {},
): Promise<File[]> {
  const input = Object.assign(document.createElement("input"), { type: "file", ...options });
  open.add(input);
  try {
    return await new Promise((resolve) => {
      input.onchange = () => resolve([...(input.files ?? [])]);
      input.oncancel = () => resolve([]);
      input.click();
    });
  } finally {
    open.delete(input);
  }
}
