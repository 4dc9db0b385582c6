/*
 * Lists the documents of a question, opens one on a tap and remembers which were opened. As long
 * as a mandatory question has an unopened document, the button to go on is disabled, and a tap on
 * it brings up a warning and marks the rows that were missed. Once nothing is left to read, the
 * same button stores the empty answer through `leadOn`.
 */
import { useState } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { UI_FileButton } from "../../../../app-core/media/file-button.tsx";
import { Plat_downloadAndOpenFile } from "../../../../app-core/media/open-file.ts";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { isAsked } from "../../../../domain/visits/unit-report/select-answer.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { fromHere, type GoOn } from "../../../../router/from-here.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";
import { AppCore_fetchFileUrl } from "../../../../sync/pictures/fetch-file-url.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { leadOn, type Source, sourcesOf } from "./displays.tsx";
import { QuestionTitle } from "./question-frame.tsx";

/** Shows documents. Some have to be opened before the person may go on. */
export function PF_DisplayPDFNode({ question }: { question: ProcessFlowQuestion }) {
  // Holds addresses, so two sources with the same address count as read together. It begins empty
  // each time the question is mounted.
  const [filesRead, setFilesRead] = useState<readonly string[]>([]);
  const [showWarning, setShowWarning] = useState(false);
  const sources = sourcesOf(question);
  const isUnread = ({ url }: Source) => !filesRead.includes(url);
  // Without `mandatory` set to exactly true nothing has to be read. With two mandatory files and
  // one opened, this is still true.
  const mustRead = question.options.mandatory === true && sources.some(isUnread);
  // Depends on `mustRead` as well, so the warning goes away by itself after the last file,
  // although `showWarning` stays true.
  const warns = showWarning && mustRead;

  return (
    <div className="PF_question PF_DisplayPDFNode_root">
      <QuestionTitle question={question} />
      {sources.map((source) => (
        <div key={source.url} className="PF_DisplayPDFNode_image-holder">
          <FileRow
            source={source}
            isMissed={warns && isUnread(source)}
            open={async () => {
              // The file counts as read once `open` has finished. If that throws, it stays unread.
              // A file without a usable address ends in a message but no error, so it counts too
              // and does not hold people up.
              await open(source, question);
              // Adds to the latest list, since another file may have finished opening during the
              // wait.
              setFilesRead((read) => [...read, source.url]);
            }}
          />
          {source.caption && <p>{source.caption}</p>}
        </div>
      ))}
      <div className="PF_error" role="alert">
        {warns && I18N_translate("report.processFlow.pleaseRead")}
      </div>
      <PF_PurpleButton
        label={I18N_translate("report.processFlow.next")}
        disabled={mustRead}
        onClick={() => leadOn(question)}
        disabledOnClick={() => setShowWarning(true)}
      />
    </div>
  );
}

type FileRowProps = { source: Source; isMissed: boolean; open: () => Promise<void> };

function FileRow({ source: { fileName = "", fileSize = 0 }, isMissed, open }: FileRowProps) {
  const tap = useOneRun(open);
  return (
    <button
      type="button"
      className={classNames("PF_DisplayPDFNode_file", isMissed && "unread")}
      onClick={tap}
    >
      <UI_FileButton fileName={fileName} fileSize={fileSize} />
    </button>
  );
}

/** Opens a file of the server or an address of the web. Other addresses could run code in the app. */
async function open({ url, fileName = "" }: Source, question: ProcessFlowQuestion): Promise<void> {
  // Taken before the first wait, so that it stands for the place where the tap happened and not
  // for where people have gone since.
  const onPage = fromHere();
  const goOn: GoOn = (lead) => isAsked(question.id) && onPage(lead); // all questions have the same address
  const address = (await AppCore_fetchFileUrl(Base_commonDeps(), url)) ?? url.match(/^https?:\/\/.*/i)?.[0];
  if (address) await Plat_downloadAndOpenFile(address, fileName, "application/pdf", { goOn });
  else UI_showSnackbar(I18N_pickCurrent({ enGB: "This file cannot be opened" }));
}
