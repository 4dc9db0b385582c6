import { type CSSProperties, type ReactNode, useId } from "react";
import { useModal } from "./use-modal.ts";
import "../../css/controls.css";

export type DialogSettings = {
  open: boolean;
  title?: ReactNode;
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
  const named = (own: string, given?: string) => (given ? `${own} ${given}` : own);

  return (
    <dialog
      ref={dialog}
      className={named("Dialog", props.className)}
      aria-labelledby={title ? titleId : undefined}
      onCancel={(event) => event.preventDefault()}
      {...{ closedby: "none" }}
    >
      {/* biome-ignore lint/a11y: the keyboard's way out is Escape */}
      <div className={named("Dialog_overlay", props.overlayClassName)} onClick={() => onRequestClose?.()} />
      <div className={named("Dialog_content", props.contentClassName)} style={contentStyle}>
        {title && (
          <h2 className="Dialog_title" id={titleId}>
            {title}
          </h2>
        )}
        <div className={named("Dialog_body", props.bodyClassName)}>{children}</div>
        {actions && <div className="Dialog_actions">{actions}</div>}
      </div>
    </dialog>
  );
}
