/*
 * Draws the shared picture "unit-cube" under a tag of its own, without attributes.
 */
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";

export class IconUnitCube extends DrawnElement {
  static override readonly tagName = "quelby-icon-unit-cube";

  override html() {
    return Shared_iconPicture("unit-cube");
  }
}
