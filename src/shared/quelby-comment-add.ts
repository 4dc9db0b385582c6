import { createElement } from "react";
import { createRoot, type Root } from "react-dom/client";
import type { CommentContent } from "./comment-editor/comment-content.ts";
import { EventedElement } from "./element.ts";
import { keepSheet } from "./element-sheets.ts";

const startingValues = {
  content: null,
  users: [],
  placeholder: null,
  readonly: false,
  disabled: false,
  language: null,
  plaintext: false,
};

let Editor: typeof import("./comment-editor/comment-editor.tsx").Shared_CommentEditor | undefined;

/** Called when the element is first shown: the editor is large, and every page knows this tag. */
async function loadEditor(): Promise<void> {
  ({ Shared_CommentEditor: Editor } = await import("./comment-editor/comment-editor.tsx"));
}

/** The comment editor for pages that place it by tag. Its attributes are JSON texts. */
export class CommentAdd extends EventedElement {
  static readonly tagName = "quelby-comment-add";
  static readonly observedAttributes = Object.keys(startingValues);
  override readonly events = ["onChange", "onSubmit"];
  #values: Record<string, any> = { ...startingValues };
  #root: Root | null = null;

  static register(): void {
    customElements.define(CommentAdd.tagName, CommentAdd);
    keepSheet(CommentAdd.tagName);
  }

  connectedCallback(): void {
    this.#draw();
  }

  disconnectedCallback(): void {
    queueMicrotask(() => {
      if (this.isConnected) return; // it was only moved
      this.#root?.unmount();
      this.#root = null;
    });
  }

  attributeChangedCallback(name: string, _oldValue: string | null, newValue: string | null): void {
    this.#values[name] = newValue === null ? null : JSON.parse(newValue);
    this.#draw();
  }

  /** Waits for nothing once the editor is loaded: content that is drawn late would overwrite newer typing. */
  #draw(): void {
    if (!this.#isComplete() || !this.isConnected) return;
    if (!Editor) return void loadEditor().then(() => this.#draw());
    const { content, users, placeholder, readonly, disabled, language, plaintext } = this.#values;
    this.#root ??= createRoot(this);
    this.#root.render(
      createElement(Editor, {
        content,
        users: users ?? [],
        placeholder,
        disabled,
        readOnly: readonly,
        language,
        usePlain: plaintext,
        onChange: (detail: CommentContent) => this.#tell("onChange", detail),
        onSubmit: () => this.#tell("onSubmit"),
      }),
    );
  }

  #isComplete(): boolean {
    if (this.#values.readonly === true) return this.#values.content !== null;
    return Object.values(this.#values).every((value) => value !== null);
  }

  #tell(name: string, detail?: CommentContent): void {
    this.dispatchEvent(new CustomEvent(name, { detail, bubbles: true }));
  }
}
