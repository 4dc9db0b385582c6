import type { ReactNode } from "react";
import "../../css/icons.css";
import "./floating-buttons.css";

/** Round buttons in the corner of a page, over what is scrolled there. */
export function FloatingButtons({ children }: { children: ReactNode }) {
  return <div className="action-button-group">{children}</div>;
}
