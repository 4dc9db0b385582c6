import { html, nothing, type TemplateResult } from "lit-html";

/** Enter counts when it is released: held down, it would go on to choose from the list that opens. */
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

/** The Enter that chose from the list is released on the button that then has the focus. */
let pressed: EventTarget | null = null;
