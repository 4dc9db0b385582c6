/*
 * Supplies the pieces from which a row in a list of work is put together. The frame passes its
 * content to the lazy wrapper as a function, so the children enter the page when that wrapper
 * calls it. The remaining pieces hold no state: they wrap what the caller nests in them, and their
 * look hangs on class names.
 */
import type { ReactNode } from "react";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { UI_Lazy } from "../ui/lazy.tsx";
import "./work-row.css";

// The parts that rows of work are made of.

type Content = { children?: ReactNode };

/** The frame of a row. What is in it is drawn when it comes near the visible part of the list. */
export function Todo_Item({ onClick, children }: Content & { onClick?: () => void }) {
  // Without `onClick` the frame is a plain div, so a row that leads nowhere is neither announced
  // nor focused as a button.
  const content = () =>
    onClick ? (
      <button type="button" className="Todo_Item Todo_Item-clickable" onClick={() => onClick()}>
        {children}
      </button>
    ) : (
      <div className="Todo_Item">{children}</div>
    );
  return <UI_Lazy render={content} placeholder={<div className="Todo_Item lazy-loading" />} />;
}

export function Todo_ItemDetails({ children }: Content) {
  return <div className="Todo_ItemDetails">{children}</div>;
}

/** The column of title and subtitles. */
export function Todo_LeftItemDetails({ children }: Content) {
  return <div className="Todo_LeftItemDetails">{children}</div>;
}

export function Todo_RightItemDetails({ children }: Content) {
  return <div className="Todo_RightItemDetails">{children}</div>;
}

type IconProps = { icon?: Workflow["type"]; mode?: "active" | "passive" | "negative" };

export function Todo_ItemIcon({ icon, mode }: IconProps) {
  return (
    <div className="Todo_ItemIcon">
      <quelby-workflow-icon type={icon} mode={mode} />
    </div>
  );
}

export function Todo_ItemTitle({ title }: { title?: string | null }) {
  return <div className="Shared__ellipsis Todo_ItemTitle">{title}</div>;
}

export function Todo_ItemSubtitle({ label, subtitle }: { label?: string; subtitle?: string | null }) {
  // Null, undefined and an empty subtitle draw nothing at all, so a label never stands there
  // alone.
  if (!subtitle) return null;
  return (
    <div className="Shared__ellipsis Todo_ItemSubtitle">
      {label && <span className="Todo_ItemSubtitle--label">{label}: </span>}
      {subtitle}
    </div>
  );
}

/**
 * The number shows from two upwards: 3 gives "x3", while 1, 0 or a missing value leaves the box in
 * place but empty.
 */
export function Todo_RemainingOccurrences({ remainingOccurrences = 0 }: { remainingOccurrences?: number }) {
  return (
    <div className="Todo_RemainingOccurrences">
      {remainingOccurrences > 1 ? `x${remainingOccurrences}` : ""}
    </div>
  );
}
