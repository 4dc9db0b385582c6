import { type ReactNode, type TouchEvent, useRef } from "react";
import { closedByAppOnly, useModal } from "./use-modal.ts";
import "./controls.css";

type Props = {
  open: boolean;
  /** What a screen reader calls the drawer. */
  label: string;
  side?: "left" | "right";
  width?: number | string;
  /** Called with false after a tap beside the drawer, a swipe towards its edge, or Escape. */
  onRequestChange: (open: boolean) => void;
  children?: ReactNode;
};

/** Slides over the page from one side and leaves when the person turns elsewhere. */
export function Drawer({
  open,
  label,
  side = "left",
  width = "max(230px, 14.5rem)",
  onRequestChange,
  children,
}: Props) {
  const drawer = useModal(open, () => onRequestChange(false));
  const touchStart = useRef({ x: 0, y: 0 });

  const onTouchStart = ({ touches }: TouchEvent) => {
    touchStart.current = { x: touches[0]?.clientX ?? 0, y: touches[0]?.clientY ?? 0 };
  };
  const onTouchEnd = ({ changedTouches }: TouchEvent) => {
    const across = (changedTouches[0]?.clientX ?? 0) - touchStart.current.x;
    const down = (changedTouches[0]?.clientY ?? 0) - touchStart.current.y;
    const away = side === "left" ? -across : across;
    if (away > 60 && away > 2 * Math.abs(down)) onRequestChange(false);
  };

  return (
    <dialog
      ref={drawer}
      className={`Drawer ${side}`}
      aria-label={label}
      onTouchStart={onTouchStart}
      onTouchEnd={onTouchEnd}
      {...closedByAppOnly}
    >
      {/* biome-ignore lint/a11y: the keyboard's way out is Escape */}
      <div className="Drawer_overlay" onClick={() => onRequestChange(false)} />
      <div className="Drawer_content" style={{ width }}>
        {children}
      </div>
    </dialog>
  );
}
