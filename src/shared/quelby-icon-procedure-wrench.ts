/*
 * Draws the shared picture "procedure-wrench" under a tag of its own, without any attributes.
 */
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";

export class IconProcedureWrench extends DrawnElement {
  static override readonly tagName = "quelby-icon-procedure-wrench";

  override html() {
    return Shared_iconPicture("procedure-wrench");
  }
}
