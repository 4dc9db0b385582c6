import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";

export class IconProcedureWrench extends DrawnElement {
  static override readonly tagName = "quelby-icon-procedure-wrench";

  constructor() {
    super();
    this.draw();
  }

  override html() {
    return Shared_iconPicture("procedure-wrench");
  }
}
