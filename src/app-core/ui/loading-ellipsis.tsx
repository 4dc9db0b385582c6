import { Base_Component } from "../base-component.tsx";
import "./progress.css";

/** Three dots that light up one after the other. */
export class UI_LoadingEllipsis extends Base_Component {
  tryRender() {
    return (
      <span className="UI_LoadingEllipsis">
        {[1, 2, 3].map((dot) => (
          <span key={dot} className="UI_LoadingEllipsis_dot">
            .
          </span>
        ))}
      </span>
    );
  }
}
