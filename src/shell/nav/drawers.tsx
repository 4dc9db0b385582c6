/*
 * Two navigation components that show nothing: each `tryRender` returns null, even when `content`
 * is given.
 */
import type { ReactNode } from "react";
import { Base_Component } from "../../app-core/base-component.tsx";

export class Navi_MainMenu extends Base_Component {
  tryRender() {
    return null;
  }
}

export class Navi_RightSideMenu extends Base_Component<{ content: ReactNode }> {
  tryRender() {
    return null;
  }
}
