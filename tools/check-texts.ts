/*
 * Looks for texts written in one language only, and fails the run if it finds some. The shown
 * files, less the exempt ones, go through `plainTexts`; what remains after the two lists of
 * allowed texts is printed with file and line.
 */
import { readFileSync } from "node:fs";
import { plainTexts } from "./plain-texts.ts";
import { shownFiles } from "./texts.ts";

/** Texts in several languages, and pages for the maker's own staff. */
const withoutCheck =
  /^(i18n|app\/playground|pages\/sign-in\/(privacy-policy|invite-texts|dev-select)|pages\/settings\/build-info)\b/;

/**
 * Compared with the whole text: "PDF" passes, "PDF file" does not.
 */
const names = ["Quelby", "PDF"];

/** English in every language, on purpose. */
const onlyEnglish: { [file: string]: string[] } = {
  "app-core/base-component.tsx": ["Render Failed"],
  "domain/support/send-dump.ts": [
    "Sending data dump",
    "Finished sending data dump",
    "Sending the data dump failed",
  ],
  "pages/finished-report/answer-value.tsx": ["Yes", "No"],
  "pages/locations/event-form.tsx": ["None"],
  "pages/posts/detail/video-playback.tsx": ["Video playback only available when online"],
  "pages/settings/parts/settings-pages.tsx": ["Build Info"],
  "pages/visits/unit-report/questions/process-flow-page.tsx": [
    "Unable to find process flow for this activity",
  ],
  "shared/quelby-popover.ts": ["No content"],
};

const files = shownFiles().filter((file) => !withoutCheck.test(file));
/**
 * A text in `onlyEnglish` is allowed in its own file alone: "None" passes in the event form and is
 * reported elsewhere.
 */
const faults = plainTexts(files.map((file) => [file, readFileSync(`src/${file}`, "utf8")])).filter(
  ({ file, text }) => !names.includes(text) && !onlyEnglish[file]?.includes(text),
);
for (const { file, line, text } of faults) console.error(`src/${file}:${line}  ${text}`);
// Setting the exit code, rather than exiting, lets Node finish writing the messages.
if (faults.length > 0) {
  console.error('These would be English in every language: I18N_pickCurrent({ enGB: "…" }), written out.');
  process.exitCode = 1;
}
