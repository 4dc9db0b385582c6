import { classNames } from "../../app-core/class-names.ts";
import "./playground.css";

type Props = { src: string; className?: string; maxHeight?: string };

/** The middle of a picture that may be taller than its place. */
export function UI_ImageCover({ src, className, maxHeight }: Props) {
  return (
    <div className={classNames("UI_ImageCover_root", className)} style={{ maxHeight }}>
      <img src={src} alt="" />
    </div>
  );
}
