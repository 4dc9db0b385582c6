import { useEffect, useRef, useState } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";

type Given = AnsweringProps<"signature"> & Pick<WidgetServices, "saveBlob" | "unwritten">;

/** Keeps what somebody has drawn: when it is confirmed, and a signature also when it is left without that. */
export function useDrawnSignature(given: Given, getPicture: () => Promise<Blob>) {
  const latest = useRef(given);
  latest.current = given;
  const saving = useRef<Promise<boolean>>(null);
  const [isSaving, setIsSaving] = useState(false);
  const [isDrawn, setIsDrawn] = useState(false);
  const isSigned = useRef(false);

  async function save(): Promise<boolean> {
    const { deps, saveBlob } = latest.current;
    setIsSaving(true);
    try {
      const { fileName } = await saveBlob(await getPicture());
      return await Flow_writeAnswer(latest.current, "signature", fileName);
    } catch (error) {
      deps.reportError(error);
      UI_showSnackbar(I18N_pick(deps.language, { enGB: "Failed to save photo" }));
      return false;
    } finally {
      setIsSaving(false);
      saving.current = null;
    }
  }
  /** Tells whether it is kept. The button and Done may ask for it at the same time. */
  const confirm = (): Promise<boolean> => {
    latest.current.unwritten.hold(latest.current.elementId, keep);
    saving.current ??= save();
    return saving.current;
  };
  /** Keeps the drawing, unless a colleague has signed meanwhile: that signature stays. */
  const keep = async () => (!saving.current && latest.current.currentValue() !== null) || confirm();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the pad goes
  useEffect(
    () => () => {
      if (isSigned.current) void keep();
    },
    [],
  );

  return {
    isDrawn,
    isSaving,
    confirm,
    /** What is drawn may be too little for a signature: then only the button takes it for one. */
    setDrawn(drawn: { isSigned: boolean } | null): void {
      const { unwritten, elementId } = latest.current;
      setIsDrawn(drawn !== null);
      isSigned.current = drawn?.isSigned ?? false;
      if (isSigned.current) unwritten.hold(elementId, keep);
      else unwritten.drop(elementId);
    },
  };
}
