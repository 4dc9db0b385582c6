/*
 * A dialog that is open just while a section is handed in. The caller holds that section and
 * clears it in onClose, which the button and the dialog's own request to close both call. The text
 * goes through sectionInfo, which gives named rows for a JSON record and otherwise one row without
 * a name.
 */
import { FlatButton } from "../../../../app-core/controls/button.tsx";
import { Dialog } from "../../../../app-core/controls/dialog.tsx";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { ReportSection } from "../../../../storage/rows/unit-report.ts";
import { Rpts_sectionLabel } from "../section-label.ts";
import { sectionInfo } from "./section-info.ts";

type Props = { section: ReportSection | undefined; onClose: () => void };

/** Shows what the customer notes about a section, while there is one. */
export function InfoWindow({ section, onClose }: Props) {
  return (
    <Dialog
      open={!!section}
      title={section && Rpts_sectionLabel(section)}
      onRequestClose={onClose}
      actions={<FlatButton primary label={I18N_translate("report.close")} onClick={onClose} />}
    >
      {sectionInfo(section?.info ?? "").map(({ name, value }) => (
        <p key={name ?? ""} className="Rpts_InfoWindow_row">
          {name && <b>{name}: </b>}
          {value}
        </p>
      ))}
    </Dialog>
  );
}
