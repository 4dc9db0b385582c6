import type { ReactElement } from "react";
import "./layout.css";

/** Cards side by side: one shows whole, and the next one peeks in. */
export function UI_SideScrollList(props: { elements: readonly ReactElement[] }) {
  return (
    <div className="UI_SideScrollList">
      <div className="UI_SideScrollList_items">
        {props.elements.map((element) => (
          <div className="UI_SideScrollList_item" key={element.key}>
            {element}
          </div>
        ))}
      </div>
    </div>
  );
}
