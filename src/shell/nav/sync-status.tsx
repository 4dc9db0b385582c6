/*
 * A component that shows nothing of its own: `tryRender` returns null.
 */
import { Base_Component } from "../../app-core/base-component.tsx";

export class Navi_SyncInfo extends Base_Component {
  tryRender() {
    return null;
  }
}
