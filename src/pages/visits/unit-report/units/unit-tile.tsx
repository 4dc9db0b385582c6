/*
 * Draws a tile as one large button with picture, texts and whatever children the caller adds, and
 * beside it a small button for removal if onDelete is given. The tile holds no state: isSelected
 * comes from outside, and a tap only calls onClick. Removal goes through askFirst, which gets
 * onDelete to run after the question.
 */
import type { ReactNode } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { AppCore_CachedImage } from "../../../../app-core/media/cached-image.tsx";
import { askFirst } from "../../../../app-core/ui/ask-first.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import "../../../../css/icons.css";
import "./unit-report.css";

type Props = {
  image?: string | null;
  /** Undefined for a unit that cannot be selected. */
  isSelected?: boolean;
  onClick: () => void;
  /** Takes the unit off the list. */
  onDelete?: () => void;
  brand?: ReactNode;
  name?: string | null;
  overPicture?: ReactNode;
  children?: ReactNode;
};

/**
 * isSelected has three cases: undefined leaves out both the tick and aria-pressed, false draws the
 * tick without the "selected" class, and true adds that class.
 */
export function UnitTile({
  image,
  isSelected,
  onClick,
  onDelete,
  brand,
  name,
  overPicture,
  children,
}: Props) {
  // The name is put in by a function because replace gives "$&" and the like a meaning in a plain
  // string; this way a name with a dollar sign stays as it is. A missing name leaves its place
  // empty.
  const askToDelete = (remove: () => void) =>
    askFirst(
      I18N_pickCurrent({
        enGB: "Are you sure you want to remove {name}, with everything that was filled in for it?",
      }).replace("{name}", () => name ?? ""),
      remove,
    );
  // The two buttons stand side by side because HTML allows no button within a button, and a tap on
  // the inner one would bubble up and run onClick as well.
  return (
    <div className="product-tile">
      <button
        type="button"
        className={classNames("product-item", isSelected && "selected")}
        aria-pressed={isSelected}
        onClick={onClick}
      >
        <span className="product-image">
          <AppCore_CachedImage src={image} />
          {overPicture}
        </span>
        {isSelected !== undefined && <span className="product-tick icon icon-tick" />}
        {brand && <span className="product-brand">{brand}</span>}
        {name && <span className="product-name">{name}</span>}
        {children}
      </button>
      {onDelete && (
        <button
          type="button"
          className="ReportButton_delete-button"
          aria-label={[I18N_pickCurrent({ enGB: "Remove" }), name].join(" ")}
          onClick={() => askToDelete(onDelete)}
        >
          {UI_Icon("cross")}
        </button>
      )}
    </div>
  );
}
