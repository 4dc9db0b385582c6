import { type CSSProperties, type ReactNode, useId } from "react";
import { classNames } from "../class-names.ts";
import { ignoreHeldEnter } from "./ignore-held-enter.ts";
import { closedByAppOnly, useModal } from "./use-modal.ts";
import "./controls.css";

export type DialogSettings = {
  open: boolean;
  title?: ReactNode;
  /** For a dialog whose name is in its content. */
  "aria-label"?: string;
  actions?: ReactNode;
  /** The person pressed Escape or tapped beside the dialog. It stays open until `open` is false. */
  onRequestClose?: () => void;
  contentStyle?: CSSProperties;
  className?: string;
  overlayClassName?: string;
  contentClassName?: string;
  bodyClassName?: string;
  children?: ReactNode;
};

export function Dialog(props: DialogSettings) {
  const { open, title, actions, onRequestClose, contentStyle, children } = props;
  const dialog = useModal(open, onRequestClose);
  const titleId = useId();

  return (
    <dialog
      ref={dialog}
      className={classNames("Dialog", props.className)}
      aria-label={props["aria-label"]}
      aria-labelledby={title ? titleId : undefined}
      onKeyDown={ignoreHeldEnter}
      {...closedByAppOnly}
    >
      {/* biome-ignore lint/a11y: the keyboard's way out is Escape */}
      <div
        className={classNames("Dialog_overlay", props.overlayClassName)}
        onClick={() => onRequestClose?.()}
      />
      <div className={classNames("Dialog_content", props.contentClassName)} style={contentStyle}>
        {title && (
          <h2 className="Dialog_title" id={titleId}>
            {title}
          </h2>
        )}
        <div className={classNames("Dialog_body", props.bodyClassName)}>{children}</div>
        {actions && <div className="Dialog_actions">{actions}</div>}
      </div>
    </dialog>
  );
}
