import { html, render } from "lit-html";
import { Shared_iconNames } from "../src/shared/icon-names.ts";

/** The states that take more than an attribute in the page. */
render(
  Shared_iconNames.map((name) => html`<quelby-icon icon-name=${name} title=${name}></quelby-icon>`),
  document.getElementById("icons")!,
);
