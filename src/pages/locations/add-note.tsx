/*
 * Connects the note form of the visits pages to one location: a submitted text becomes a text
 * event of that location. Once the event is stored the page goes back; if storing fails, the error
 * is logged, a snackbar says so and the page stays open.
 */
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { useIsShown } from "../../app-core/ui/use-is-shown.ts";
import { useOneRun } from "../../app-core/use-one-run.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Loca_begunNote } from "../../domain/locations/begun-note.ts";
import { Loca_addTextEvent } from "../../domain/locations/timeline-events.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Acti_AddNote } from "../visits/add-note.tsx";
import { LocationTopBar } from "./parts/page-frame.tsx";

type Props = { location: Location; addTextEvent?: typeof Loca_addTextEvent };

/** Writes a note on the timeline of a location. A note that cannot be stored stays in the form. */
export function Loca_AddNotePage({ location, addTextEvent = Loca_addTextEvent }: Props) {
  const isShown = useIsShown();
  const save = useOneRun(async (text: string) => {
    try {
      await addTextEvent(text, location.id);
      // Storing takes time, and the person may have left meanwhile. Going back then would take
      // them away from the page they have moved on to.
      if (isShown()) Rout_back();
    } catch (error) {
      simpleError(error);
      UI_showSnackbar(I18N_translate("locations.saveFailed"));
    }
  });
  return (
    <Acti_AddNote
      begun={Loca_begunNote(location.id)}
      header={<LocationTopBar mode="sub-page" />}
      title={I18N_translate("locations.text")}
      onBack={Rout_back}
      onSubmit={save}
    />
  );
}
