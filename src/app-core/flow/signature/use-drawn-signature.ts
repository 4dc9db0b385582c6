import { useEffect, useRef, useState } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import type { Drawing } from "./signature-pad.tsx";

type Given = AnsweringProps<"signature"> &
  Pick<WidgetServices, "saveBlob" | "unwritten" | "askBeforeDone"> & {
    /** Shows people that the drawing is to be confirmed or cleared. */
    setIsAsked: (isAsked: boolean) => void;
  };
type Drawn = Pick<Drawing, "isSigned" | "isInDoubt">;

/** Keeps what somebody has drawn: when it is confirmed, and a signature also when it is left without that. */
export function useDrawnSignature(given: Given, getPicture: () => Promise<Blob>) {
  const latest = useRef(given);
  latest.current = given;
  const saving = useRef<Promise<boolean>>(null);
  const [isSaving, setIsSaving] = useState(false);
  const [isDrawn, setIsDrawn] = useState(false);
  const drawn = useRef<Drawn>(null);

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
  /** Asks what a small drawing is, unless a colleague has signed meanwhile. Tells whether it did. */
  const ask = (): boolean => {
    const isOpen = !!drawn.current?.isInDoubt && latest.current.currentValue() === null;
    if (isOpen) latest.current.setIsAsked(true);
    return isOpen;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the pad goes
  useEffect(
    () => () => {
      if (drawn.current?.isSigned) void keep();
      drawn.current = null;
      latest.current.setIsAsked(false);
    },
    [],
  );

  return {
    isDrawn,
    isSaving,
    confirm,
    /** What is drawn may be too little for a signature: then only the button takes it for one. */
    setDrawn(drawing: Drawn | null): void {
      const { unwritten, askBeforeDone, elementId, setIsAsked } = latest.current;
      setIsDrawn(drawing !== null);
      drawn.current = drawing;
      if (drawing?.isSigned) unwritten.hold(elementId, keep);
      else unwritten.drop(elementId);
      if (drawing?.isInDoubt) askBeforeDone(elementId, ask);
      if (!drawing) setIsAsked(false);
    },
  };
}
