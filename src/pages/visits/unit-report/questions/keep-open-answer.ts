import { useEffect, useRef } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Rpts_keepOpenForm } from "../../../../domain/visits/unit-report/save-form.ts";

type Keep = () => Promise<void>;

let keepPhotos: Keep | undefined;

/** Stores a changed form, or changed photos, as the answer. Call it before leading people to another question. */
export async function keepOpenAnswer(): Promise<void> {
  await Rpts_keepOpenForm();
  await keepPhotos?.();
}

/** Runs whenever somebody leaves the photos of a question, also by the phone's own way back. */
export function useKeptPhotos(keep: Keep): void {
  const latest = useRef(keep);
  latest.current = keep;
  useEffect(() => {
    const own = () => latest.current();
    keepPhotos = own;
    return () => {
      if (keepPhotos === own) keepPhotos = undefined;
      void tellFailure(own);
    };
  }, []);
}
