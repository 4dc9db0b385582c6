/*
 * Shows a pad while the question has no answer, and the stored signature once it has one. A
 * drawing goes from the pad into `tempSigData` of the question, and `Form_confirmSignature` gets
 * the question when people confirm. Clearing a stored signature asks first; clearing a mere
 * drawing does not.
 */
import { type ReactNode, useState } from "react";
import { RaisedButton } from "../../../../app-core/controls/button.tsx";
import {
  AppCore__ui__SignaturePad,
  type Drawing,
} from "../../../../app-core/flow/signature/signature-pad.tsx";
import { askFirst } from "../../../../app-core/ui/ask-first.tsx";
import { Form_confirmSignature } from "../../../../domain/visits/forms/finish-forms.ts";
import { Form_changeQuestion } from "../../../../domain/visits/forms/form-state.ts";
import { Form_clearPhotoAnswer } from "../../../../domain/visits/forms/photo-questions.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { FormQuestion } from "../../../../storage/rows/form.ts";
import { StoredPhoto } from "./stored-photo.tsx";

type Props = { element: FormQuestion };

export function Form_SignatureQuestion({ element }: Props) {
  // The state hook lives in `SignatureField`, so this early return skips no hook.
  if (element.data == null) return <SignatureField element={element} />;
  const askToClear = () =>
    askFirst(
      I18N_pickCurrent({
        enGB: "Are you sure you want to delete this signature? This action cannot be undone.",
      }),
      () => Form_clearPhotoAnswer(element),
    );
  return (
    <>
      <div className="signature-question">
        <StoredPhoto fileId={element.data} label={I18N_slug(element.label)} />
      </div>
      <Buttons onClear={askToClear} />
    </>
  );
}

/** A drawing that is not confirmed yet is kept in the question, so that it outlives a look at another page. */
function SignatureField({ element }: Props) {
  const { tempSigData: drawing } = element;
  const [isSaving, setIsSaving] = useState(false);
  const keepDrawing = ({ getPicture, isSigned, isInDoubt }: Drawing) =>
    Form_changeQuestion(element, (question) => {
      // Also before a look at another page: the pad knows only what was drawn since.
      const wasDrawn = !!question.tempSigData;
      // The pad's verdict covers only the new strokes, so it is merged with the kept one. If a
      // full signature was kept and a dot is added later, `isSigned` is false, but the drawing is
      // still not slight. Doubt works the other way: once there, it stays until the drawing is
      // cleared.
      return {
        ...question,
        tempSigData: getPicture(),
        isTempSigSlight: !isSigned && !(wasDrawn && !question.isTempSigSlight),
        isTempSigInDoubt: isInDoubt || (wasDrawn && question.isTempSigInDoubt),
      };
    });
  // The two flags may stay as they are, since `keepDrawing` ignores them when there is no
  // `tempSigData`.
  const forgetDrawing = () =>
    Form_changeQuestion(element, (question) => ({
      ...question,
      tempSigData: undefined,
      valid: !question.mandatory || question.valid, // people may have been asked about the drawing
    }));

  async function confirm() {
    setIsSaving(true);
    // After a success the pad stays locked, so that nobody draws or confirms again before the
    // stored picture takes its place.
    if (!(await Form_confirmSignature(element))) setIsSaving(false);
  }

  return (
    <AppCore__ui__SignaturePad picture={drawing} onEnd={(_, drawn) => keepDrawing(drawn)}>
      {({ signaturePad, clearSignature }) => (
        <>
          <div className="signature-question" inert={isSaving}>
            {signaturePad}
          </div>
          <Buttons
            isBusy={isSaving}
            onClear={() => {
              // The pad and the question each hold the drawing, so both have to be emptied.
              clearSignature();
              forgetDrawing();
            }}
            onConfirm={drawing ? confirm : undefined}
          />
        </>
      )}
    </AppCore__ui__SignaturePad>
  );
}

/**
 * Without `onConfirm`, as for an empty pad or a stored signature, the confirm button is disabled
 * and "Clear" becomes the primary one.
 */
function Buttons(props: { isBusy?: boolean; onClear: () => void; onConfirm?: () => void }): ReactNode {
  const { isBusy, onClear, onConfirm } = props;
  return (
    <div className="signature-buttons">
      <RaisedButton
        label={I18N_pickCurrent({ enGB: "Clear" })}
        primary={!onConfirm}
        disabled={isBusy}
        onClick={onClear}
      />
      <RaisedButton
        label={I18N_pickCurrent({ enGB: "Confirm Signature" })}
        primary={!!onConfirm}
        disabled={isBusy || !onConfirm}
        onClick={onConfirm}
      />
    </div>
  );
}
