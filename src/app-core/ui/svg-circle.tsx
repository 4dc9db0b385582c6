import { classNames } from "../class-names.ts";
import "./older.css";

type Props = { url: string; size: number; color?: string; className?: string };

/** A small picture in the middle of a coloured disc. */
export function UI_SVGCircle({ url, size, color, className }: Props) {
  return (
    <div
      className={classNames("UI_SVGCircle_root", className)}
      style={{ width: size, height: size, backgroundColor: color }}
    >
      <img src={url} alt="" style={{ height: 0.35 * size }} />
    </div>
  );
}
