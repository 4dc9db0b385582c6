import { Base_PureComponent } from "../base-component.tsx";
import { classNames } from "../class-names.ts";
import "./older.css";

type Props = { url: string; size: number; color?: string; className?: string };

/** A small picture in the middle of a coloured disc. */
export class UI_SVGCircle extends Base_PureComponent<Props> {
  tryRender() {
    const { url, size, color, className } = this.props;
    return (
      <div
        className={classNames("UI_SVGCircle_root", className)}
        style={{ width: size, height: size, backgroundColor: color }}
      >
        <img src={url} alt="" style={{ height: 0.35 * size }} />
      </div>
    );
  }
}
