import { type MouseEvent, type ReactNode, useState } from "react";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import { UI_DeleteIcon } from "../../ui/action-icons.tsx";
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
  const [isAsking, setAsking] = useState(false);
  const text = (texts: LanguageTexts) => I18N_pick(language, texts);
  const exit = (event: MouseEvent) => {
    event.stopPropagation(); // the element below would take the click for its own
    onExit();
  };
  return (
    <>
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
              <button type="button" className={named("delete")} onClick={() => setAsking(true)}>
                <UI_DeleteIcon color="white" />
                <span className={named("delete-text")}>{text({ enGB: "Delete" })}</span>
              </button>
            </div>
          </div>
        )}
      </quelby-modal>
      {isAsking && (
        <quelby-modal z-index={4} close={() => setAsking(false)}>
          <quelby-full-page-message heading={text(deletion.heading)}>
            <div>{text(deletion.question)}</div>
            <quelby-spacer vertical-spacing={35} />
            <quelby-popup-button color="red" onClick={onDelete}>
              {text({ enGB: "Yes, continue" })}
            </quelby-popup-button>
            <quelby-popup-button color="white" onClick={() => setAsking(false)}>
              {text({ enGB: "Cancel" })}
            </quelby-popup-button>
          </quelby-full-page-message>
        </quelby-modal>
      )}
    </>
  );
}
