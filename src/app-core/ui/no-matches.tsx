/*
 * Shows a modal with a fixed message and, below it, one button per action in the order given.
 * Closing it only calls onClose.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";
import "./notices.css";

/**
 * The label is also the React key of its button, so two actions in one list must not share a
 * label.
 */
type Action = { label: string; color?: "purple" | "red" | "green" | "white"; onClick: () => void };

type Props = { language: string; actions: Action[]; onClose: () => void };

/** Tells that a scanned code matched nothing. It stays until its caller takes it away. */
export function AppCore__ui__NoMatches({ language, actions, onClose }: Props) {
  return (
    <quelby-modal z-index={4} close={onClose}>
      <quelby-full-page-message
        image="icons-messages-no-results.svg"
        heading={I18N_pick(language, { enGB: "No matches" })}
      >
        <div>{I18N_pick(language, { enGB: "We couldn't find any matches" })}</div>
        <quelby-spacer vertical-spacing={30} />
        {actions.map(({ label, color, onClick }) => (
          <quelby-popup-button key={label} color={color} onClick={onClick}>
            {label}
          </quelby-popup-button>
        ))}
      </quelby-full-page-message>
    </quelby-modal>
  );
}
