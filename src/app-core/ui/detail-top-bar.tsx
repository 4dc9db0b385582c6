import type { CSSProperties, ReactNode } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { classNames } from "../class-names.ts";
import "../../css/icons.css";
import "./older.css";

type Props = {
  /** Without it neither end has a button. */
  hasNav?: boolean;
  hasLeft?: boolean;
  hasRight?: boolean;
  backIcon?: string;
  confirmIcon?: string;
  /** Greys the tick while there is nothing to confirm. A tap still calls `onConfirm`, which can say why. */
  isConfirmDim?: boolean;
  onBack?: () => void;
  onConfirm?: () => void;
  title?: ReactNode;
  containerStyle?: CSSProperties;
};

/** The coloured bar of the older screens: back, a title, and a tick to confirm. */
export function UI_DetailTopBar(props: Props) {
  const { hasNav = true, hasLeft = true, hasRight = true, onBack, onConfirm } = props;
  const { backIcon = "icon-left", confirmIcon = "icon-tick", title, containerStyle, isConfirmDim } = props;
  return (
    <div className="UI_DetailTopBar" style={containerStyle}>
      {hasNav && hasLeft && (
        <button
          type="button"
          className="UI_DetailTopBar_back"
          aria-label={I18N_pickCurrent({ enGB: "Back" })}
          onClick={() => onBack?.()}
        >
          <span className={`icon ${backIcon}`} />
        </button>
      )}
      <div className="UI_DetailTopBar_title">{title}</div>
      {hasNav && hasRight && (
        <button
          type="button"
          className={classNames("UI_DetailTopBar_confirm", isConfirmDim && "disabled")}
          aria-disabled={isConfirmDim}
          aria-label={I18N_pickCurrent({ enGB: "Confirm" })}
          onClick={() => onConfirm?.()}
        >
          <span className={`icon ${confirmIcon}`} />
        </button>
      )}
    </div>
  );
}
