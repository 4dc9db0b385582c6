import { useState } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { UI_FileButton } from "../../../../app-core/media/file-button.tsx";
import { Plat_downloadAndOpenFile } from "../../../../app-core/media/open-file.ts";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";
import { AppCore_fetchFileUrl } from "../../../../sync/pictures/fetch-file-url.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { leadOn, type Source, sourcesOf } from "./displays.tsx";
import { QuestionTitle } from "./question-frame.tsx";

/** Shows documents. Some have to be opened before the person may go on. */
export function PF_DisplayPDFNode({ question }: { question: ProcessFlowQuestion }) {
  const [filesRead, setFilesRead] = useState<readonly string[]>([]);
  const [showWarning, setShowWarning] = useState(false);
  const sources = sourcesOf(question);
  const isUnread = ({ url }: Source) => !filesRead.includes(url);
  const mustRead = question.options.mandatory === true && sources.some(isUnread);
  const warns = showWarning && mustRead;

  return (
    <div className="PF_question PF_DisplayPDFNode_root">
      <QuestionTitle question={question} />
      {sources.map((source) => (
        <div key={source.url} className="PF_DisplayPDFNode_image-holder">
          <button
            type="button"
            className={classNames("PF_DisplayPDFNode_file", warns && isUnread(source) && "unread")}
            onClick={async () => {
              await open(source);
              setFilesRead((read) => [...read, source.url]);
            }}
          >
            <UI_FileButton fileName={source.fileName ?? ""} fileSize={source.fileSize ?? 0} />
          </button>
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

/** Opens a file of the server or an address of the web. Other addresses could run code in the app. */
async function open({ url, fileName = "" }: Source): Promise<void> {
  const address = (await AppCore_fetchFileUrl(Base_commonDeps(), url)) ?? url.match(/^https?:\/\/.*/i)?.[0];
  if (address) await Plat_downloadAndOpenFile(address, fileName, "application/pdf");
  else UI_showSnackbar(I18N_pickCurrent({ enGB: "This file cannot be opened" }));
}
