import type { ReactNode } from "react";
import { Plat_playSound } from "../../base/device/sounds.ts";
import { Plat_vibrate } from "../../base/device/vibration.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { FlatButton } from "../controls/button.tsx";
import { Dialog, type DialogSettings } from "../controls/dialog.tsx";
import { AppCore__error__ErrorBoundary } from "../error/error-boundary.tsx";
import { AppCore__error__RenderErrorMessage } from "../error/render-error-message.tsx";
import { Base_select } from "../select.tsx";

/** A dialog opened again with the same key is the same dialog with other content. */
type Settings = Partial<DialogSettings> & { key?: string };

let opened = 0;

/**
 * Opens the app's one dialog. It replaces a dialog that is open already, whose caller never learns of that: do not wait
 * for an answer.
 */
export function UI_openDialog(
  props: Settings,
  content: ReactNode,
  { vibrate = Plat_vibrate, playSound = Plat_playSound } = {},
): void {
  vibrate(100);
  playSound("user_error");
  const key = `dialog ${++opened}`; // a dialog of its own, unless the caller says which one it is
  DS_setData("DialogOpen", () => ({
    dialog: { props: { key, onRequestClose: UI_closeDialog, ...props, open: true }, content },
  }));
}

export function UI_closeDialog(): void {
  DS_setData("DialogClose", () => ({ dialog: { props: { open: false }, content: null } }));
}

export function UI_okDialog(title: ReactNode, content: ReactNode): void {
  UI_openDialog({ title, actions: okButton(UI_closeDialog) }, <div>{content}</div>);
}

/** `onOk` closes the dialog when it is done, or opens the next one. */
export function UI_okCancelDialog(title: ReactNode, content: ReactNode, onOk: () => void): void {
  const actions = (
    <>
      <FlatButton label={I18N_pickCurrent({ enGB: "Cancel" })} onClick={() => UI_closeDialog()} />
      {okButton(onOk)}
    </>
  );
  UI_openDialog({ title, actions }, <div>{content}</div>);
}

function okButton(onClick: () => void) {
  return (
    <FlatButton label={I18N_pickCurrent({ enGB: "Ok" })} primary keyboardFocused onClick={() => onClick()} />
  );
}

/** Mounted once, for as long as the page lives. */
export function UI_DialogHost() {
  return Base_select(
    ({ dialog }) => ({ dialog }),
    ({ dialog }) => {
      const { key, ...settings } = dialog.props as Settings & { open: boolean };
      return (
        <Dialog key={key} {...settings}>
          {guarded(dialog.content, !settings.actions)}
        </Dialog>
      );
    },
  );
}

/** The host belongs to no page: a failure here would take the whole app off the screen. */
function guarded(content: ReactNode, needsButton: boolean) {
  const deps = Base_commonDeps();
  const fallback = (
    <>
      <AppCore__error__RenderErrorMessage {...deps} />
      {needsButton && (
        <FlatButton label={I18N_pickCurrent({ enGB: "Close" })} fullWidth primary onClick={UI_closeDialog} />
      )}
    </>
  );
  return (
    <AppCore__error__ErrorBoundary
      deps={deps}
      onError={deps.reportError}
      retryFor={content}
      fallback={fallback}
    >
      {content}
    </AppCore__error__ErrorBoundary>
  );
}
