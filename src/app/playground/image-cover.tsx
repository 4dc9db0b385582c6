import { Base_Component } from "../../app-core/base-component.tsx";
import { classNames } from "../../app-core/class-names.ts";
import "./playground.css";

type Props = { src: string; className?: string; maxHeight?: string };

/** The middle of a picture that may be taller than its place. */
export class UI_ImageCover extends Base_Component<Props> {
  tryRender() {
    const { src, className, maxHeight } = this.props;
    return (
      <div className={classNames("UI_ImageCover_root", className)} style={{ maxHeight }}>
        <img src={src} alt="" />
      </div>
    );
  }
}
