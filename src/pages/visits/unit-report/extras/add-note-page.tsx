/*
 * Shows the note of the selected units for editing, saves it, and goes back once the saving is
 * done.
 */
import { useState } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { Gami_awardNotes } from "../../../../domain/points/awards.ts";
import { begunInReport } from "../../../../domain/visits/begun-entry.ts";
import { setNote } from "../../../../domain/visits/unit-report/extras/set-note.ts";
import { Rpts_selectionNote } from "../../../../domain/visits/unit-report/selection.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { fromHere } from "../../../../router/from-here.ts";
import { Rout_back } from "../../../../router/navigate.ts";
import { Acti_AddNote } from "../../add-note.tsx";

/** Gives the selected units a note together. */
export function Rpts_AddNote() {
  // Read once, when the page opens. After setNote the selection may have another note, and the
  // award below depends on the old one.
  const [before] = useState(Rpts_selectionNote);
  const confirm = useOneRun((note: string) =>
    tellFailure(async () => {
      // Taken before the wait, while the user is still on this page.
      const goOn = fromHere();
      await setNote(note);
      // Points are for a first note, not for a changed one or for mere spaces. Nobody waits for
      // them, and a failure is just logged.
      if (note.trim() && !before) Gami_awardNotes().catch(err);
      goOn(Rout_back);
    }),
  );
  return (
    <Acti_AddNote
      begun={begunInReport("note")}
      value={before}
      title={I18N_translate("report.addNotes")}
      mayBeEmpty
      onBack={Rout_back}
      onSubmit={confirm}
    />
  );
}
