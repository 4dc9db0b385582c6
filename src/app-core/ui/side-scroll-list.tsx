import type { ReactElement } from "react";
import { Base_Component } from "../base-component.tsx";
import "./layout.css";

/** Cards side by side: one shows whole, and the next one peeks in. */
export class UI_SideScrollList extends Base_Component<{ elements: readonly ReactElement[] }> {
  tryRender() {
    return (
      <div className="UI_SideScrollList">
        <div className="UI_SideScrollList_items">
          {this.props.elements.map((element) => (
            <div className="UI_SideScrollList_item" key={element.key}>
              {element}
            </div>
          ))}
        </div>
      </div>
    );
  }
}
