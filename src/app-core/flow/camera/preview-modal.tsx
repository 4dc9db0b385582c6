import type { MouseEvent, ReactNode } from "react";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import { UI_DeleteIcon } from "../../ui/action-icons.tsx";
import { askFirst } from "../../ui/ask-first.tsx";
import { AppCore__ui__CrossIcon } from "../../ui/icons.tsx";
import "./preview.css";

type Props = {
  language: string;
  /** What it shows, for a screen reader. */
  name: LanguageTexts;
  /** The photo or video, as large as the window allows. */
  children: ReactNode;
  /** Stands beside "Delete". */
  action?: ReactNode;
  /** Takes the place of the whole preview, while there is something. */
  instead?: ReactNode;
  deletion: { heading: LanguageTexts; question: LanguageTexts };
  onDelete: () => void;
  onExit: () => void;
};

const named = (name: string) => `AppCore__flow__Preview-${name}`;

/** Covers the window with one file of an answer. */
export function PreviewModal(props: Props) {
  const { language, name, children, action, instead, deletion, onDelete, onExit } = props;
  const text = (texts: LanguageTexts) => I18N_pick(language, texts);
  const exit = (event: MouseEvent) => {
    event.stopPropagation(); // the element below would take the click for its own
    onExit();
  };
  const askToDelete = () =>
    askFirst(text(deletion.question), onDelete, {
      heading: text(deletion.heading),
      yes: text({ enGB: "Yes, continue" }),
    });
  return (
    <quelby-modal z-index={4} close={onExit}>
      {instead ?? (
        <div className={named("wrapper")}>
          <div className={named("top-bar")}>
            <h2 className={named("name")}>{text(name)}</h2>
            <button
              type="button"
              className={named("exit")}
              aria-label={text({ enGB: "Close" })}
              onClick={exit}
            >
              <AppCore__ui__CrossIcon color="white" width={32} height={32} />
            </button>
          </div>
          {children}
          <div className={named("bottom-bar")}>
            {action}
            <button type="button" className={named("delete")} onClick={askToDelete}>
              <UI_DeleteIcon color="white" />
              <span className={named("delete-text")}>{text({ enGB: "Delete" })}</span>
            </button>
          </div>
        </div>
      )}
    </quelby-modal>
  );
}
