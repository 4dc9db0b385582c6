import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
} from "react";
import { raiseMessages } from "./top-layer.ts";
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
  const dialog = useRef<HTMLDialogElement>(null);
  const titleId = useId();

  useLayoutEffect(() => {
    const element = dialog.current;
    if (!open || !element) return;
    element.showModal();
    raiseMessages();
    return () => element.close(); // also gives the focus back
  }, [open]);

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== "Escape") return;
    event.preventDefault();
    event.stopPropagation();
    onRequestClose?.();
  };
  const named = (own: string, given?: string) => (given ? `${own} ${given}` : own);

  return (
    <dialog
      ref={dialog}
      className={named("Dialog", props.className)}
      aria-labelledby={title ? titleId : undefined}
      onKeyDown={onKeyDown}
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
