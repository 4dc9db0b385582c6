import { html, nothing, type TemplateResult } from "lit-html";

/** A button that clears a field. Enter counts on release: held down, it would choose from the list that opens. */
export function clearingButton(
  className: string,
  clear: () => void,
  content: unknown,
  label?: string,
): TemplateResult {
  const press = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    event.preventDefault();
    pressed = event.currentTarget;
  };
  const release = (event: KeyboardEvent) => {
    if (event.key === "Enter" && event.currentTarget === pressed) clear();
    pressed = null;
  };
  return html`
    <button
      type="button"
      class=${className}
      aria-label=${label ?? nothing}
      @click=${clear}
      @keydown=${press}
      @keyup=${release}
    >
      ${content}
    </button>
  `;
}

/** Where Enter was pressed. An Enter that has chosen from the list is released on the button, and must not clear. */
let pressed: EventTarget | null = null;
