/*
 * Asks for a signature: without an answer it shows a pad to draw on, with one it shows the stored
 * picture. Confirming goes through useDrawnSignature, which gets the picture from the pad. Once
 * the answer holds a file name, the picture takes the pad's place; clearing it writes null and
 * brings an empty pad back. The question whether to confirm or clear is kept in the outer
 * component, because it appears among the messages of the frame around both.
 */
import { useRef, useState } from "react";
import { Flow_fileIdOfName } from "../../../engine/answer-files.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { classNames } from "../../class-names.ts";
import { askFirst } from "../../ui/ask-first.tsx";
import { Flow_Question } from "../question.tsx";
import { AppCore__ui__SignaturePad } from "../signature/signature-pad.tsx";
import { useDrawnSignature } from "../signature/use-drawn-signature.ts";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_withFileUrl } from "../with-file-url.tsx";
import { Flow_writeAnswer } from "../write-answer.ts";
import "../../ui/buttons.css";

type Props = AnsweringProps<"signature"> &
  Pick<WidgetServices, "saveBlob" | "cancelUpload" | "fileUrlStates" | "unwritten" | "askBeforeDone">;

export function AppCore__flow__ElementSignature(props: Props) {
  const { deps, answerValue, validationMessages } = props;
  // While true, the question takes the place of the validation messages. It is set from below,
  // through the props that SignatureField hands to useDrawnSignature.
  const [isAsked, setIsAsked] = useState(false);
  const question = I18N_pick(deps.language, { enGB: "Confirm the signature, or clear it" });
  return (
    <Flow_Question {...props} validationMessages={isAsked ? [question] : validationMessages}>
      <div className="AppCore__flow__ElementSignature">
        {answerValue ? (
          <Signature {...props} fileName={answerValue} />
        ) : (
          <SignatureField {...props} setIsAsked={setIsAsked} />
        )}
      </div>
    </Flow_Question>
  );
}

function Signature({ fileName, ...props }: Props & { fileName: string }) {
  const { deps, fileUrlStates, cancelUpload, label } = props;
  const fileId = Flow_fileIdOfName(fileName);

  // Only a stored signature is asked about; the pad's own Clear button works at once.
  const askToClear = () =>
    askFirst(
      I18N_pick(deps.language, {
        enGB: "Are you sure you want to delete this signature? This action cannot be undone.",
      }),
      clear,
    );

  async function clear() {
    // The answer goes first. If it could not be written, the upload is left alone, or the answer
    // would name a file whose upload had been cancelled.
    if (!(await Flow_writeAnswer(props, "signature", null))) return;
    // A failure here is reported and not thrown: the answer has been withdrawn by then.
    await cancelUpload(fileId, deps.createLogger("ExecutionPage.onClear")).catch(deps.reportError);
  }

  // Without an address no img is drawn, but the Clear button is there all the same.
  return (
    <>
      <div className="AppCore__flow__ElementSignature__photo">
        {Flow_withFileUrl(
          deps,
          fileUrlStates,
          fileId,
          (address) =>
            address && (
              <img
                className="AppCore__flow__ElementSignature__photo-img Shared__paper"
                src={address}
                alt={label}
              />
            ),
        )}
      </div>
      <div className="AppCore__flow__ElementSignature__actions">
        <ClearButton deps={deps} onClick={askToClear} />
      </div>
    </>
  );
}

function SignatureField(props: Props & { setIsAsked: (isAsked: boolean) => void }) {
  const { deps } = props;
  // The hook needs the picture, but getSignature is only handed out when the pad renders its
  // children. The ref bridges the two: the hook gets a function that looks into it when called, so
  // it must not be called before the pad has rendered.
  const getPicture = useRef<() => Promise<Blob>>(null);
  const { isDrawn, setDrawn, isSaving, confirm } = useDrawnSignature(props, () => getPicture.current!());

  // The end of a stroke passes the drawing on to the hook, whose isDrawn decides whether there is
  // a button to confirm.
  return (
    <AppCore__ui__SignaturePad onEnd={(_, drawing) => setDrawn(drawing)}>
      {({ signaturePad, clearSignature, getSignature }) => {
        // Renewed at each render, so the hook uses the pad's latest function.
        getPicture.current = getSignature;
        return (
          <>
            {/* A stroke that is made now would not be saved. */}
            <div className="AppCore__flow__ElementSignature__pad" inert={isSaving}>
              {signaturePad}
            </div>
            <div className="AppCore__flow__ElementSignature__actions">
              <ClearButton
                deps={deps}
                disabled={isSaving}
                onClick={() => {
                  // Both are needed: the first empties the canvas, the second tells the hook that
                  // there is nothing left to confirm.
                  clearSignature();
                  setDrawn(null);
                }}
              />
              {isDrawn && (
                <button
                  type="button"
                  className={classNames(
                    "AppCore__flow__ElementSignature__confirm UI_RoundedButton_root",
                    isSaving ? "UI_RoundedButton_disabled" : "UI_RoundedButton_primary",
                  )}
                  disabled={isSaving}
                  onClick={confirm}
                >
                  {I18N_pick(deps.language, { enGB: "Confirm signature" })}
                </button>
              )}
            </div>
          </>
        );
      }}
    </AppCore__ui__SignaturePad>
  );
}

type ClearProps = Pick<Props, "deps"> & { disabled?: boolean; onClick: () => void };

/**
 * All props but deps go to the button as they are, so a missing disabled leaves it enabled.
 */
function ClearButton({ deps, ...button }: ClearProps) {
  return (
    <button
      type="button"
      className="AppCore__flow__ElementSignature__clear UI_RoundedButton_root"
      {...button}
    >
      {I18N_pick(deps.language, { enGB: "Clear" })}
    </button>
  );
}
