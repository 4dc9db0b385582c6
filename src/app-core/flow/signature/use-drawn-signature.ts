import { useEffect, useRef, useState } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";

type Given = AnsweringProps<"signature"> & Pick<WidgetServices, "saveBlob" | "unwritten">;

/** Keeps what somebody has drawn: when it is confirmed, and also when it is left without that. */
export function useDrawnSignature(given: Given, getPicture: () => Promise<Blob>) {
  const latest = useRef(given);
  latest.current = given;
  const saving = useRef<Promise<boolean>>(null);
  const [isSaving, setIsSaving] = useState(false);
  const [isDrawn, setIsDrawn] = useState(false);
  const isLeftDrawn = useRef(false); // also before the state has been drawn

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
    saving.current ??= save();
    return saving.current;
  };
  /** Keeps the drawing, unless a colleague has signed meanwhile: that signature stays. */
  const keep = async () => (!saving.current && latest.current.currentValue() !== null) || confirm();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the pad goes
  useEffect(
    () => () => {
      if (isLeftDrawn.current) void keep();
    },
    [],
  );

  return {
    isDrawn,
    isSaving,
    confirm,
    setIsDrawn(isDrawn: boolean): void {
      const { unwritten, elementId } = latest.current;
      setIsDrawn(isDrawn);
      isLeftDrawn.current = isDrawn;
      if (isDrawn) unwritten.hold(elementId, keep);
      else unwritten.drop(elementId);
    },
  };
}
