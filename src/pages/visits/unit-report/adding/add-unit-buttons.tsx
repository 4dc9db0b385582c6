/*
 * Builds the tiles by which a unit can be added to a section: one for its list, then one for each
 * supported lookup of the unit type. The list tile and the barcode tile start their work on the
 * tap itself. The code tile first opens a dialog for the code, which can be sent with the OK
 * button or with Enter; both run the same function.
 */
import { useState } from "react";
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { UI_closeDialog, UI_okCancelDialog } from "../../../../app-core/ui/dialog.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import {
  Rpts_codeLookup,
  Rpts_scanBarcode,
} from "../../../../domain/visits/unit-report/adding/code-lookup.ts";
import type { UnitLookupOption } from "../../../../domain/visits/unit-report/adding/find-unit.ts";
import { Rpts_readyAddUnits } from "../../../../domain/visits/unit-report/adding/ready-add-units.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { ReportSection } from "../../../../storage/rows/unit-report.ts";
import { Rpts_AddProductButton } from "../add-product-button.tsx";
import { AddUnitTile } from "../units/add-unit-tile.tsx";

type LookupProps = { section: ReportSection; option: UnitLookupOption };

/** The ways to add a unit to the section: from its list, and by each code that units of the type have. */
export function Rpts_addUnitButtons(section: ReportSection, targetType: UnitType | undefined) {
  const lookups = (targetType?.options?.lookup ?? []).map((option, index) => {
    // The position is part of the key because a type may offer several lookups of the same kind.
    const key = `lookup ${index}`;
    if (option.type === "barcode") return <Rpts_ScanBarcodeButton key={key} {...{ section, option }} />;
    if (option.type === "code-lookup") return <Rpts_CodeLookupButton key={key} {...{ section, option }} />;
    // A lookup of another kind gets no tile, as React renders nothing for null.
    return null;
  });
  // This is an array of elements and not one component, so the list tile needs a key as well.
  return [<AddFromList key="list" section={section} />, ...lookups];
}

function AddFromList({ section }: { section: ReportSection }) {
  const open = useOneRun((unitListId: number) => tellFailure(() => Rpts_readyAddUnits(unitListId)));
  return <Rpts_AddProductButton section={section} onClick={open} />;
}

function Rpts_ScanBarcodeButton({ section, option }: LookupProps) {
  const scan = useOneRun(() => Rpts_scanBarcode(section, option));
  return <AddUnitTile icon="qr-code" label={I18N_translate("barcode.scanBarcode")} onClick={scan} />;
}

function Rpts_CodeLookupButton({ section, option }: LookupProps) {
  const label = I18N_translate("barcode.codeLookup");
  // UI_closeDialog is handed over as a callback, so closing the dialog is left to the lookup
  // instead of happening here as soon as it starts.
  const lookUp = useOneRun((code: string) => Rpts_codeLookup(section, option, code, UI_closeDialog));
  const ask = () => {
    // A new variable for each opening, so a code typed earlier does not come back. onOk reads it
    // only when it runs and thus gets the latest text, although the dialog's content was created
    // while it was still empty.
    let code = "";
    const onOk = () => void lookUp(code);
    const keep = (text: string) => {
      code = text;
    };
    UI_okCancelDialog(label, <CodeField keyName={option.keyName} onChange={keep} onEnter={onOk} />, onOk);
  };
  return <AddUnitTile icon="search" label={label} onClick={ask} />;
}

type FieldProps = { keyName: string; onChange: (text: string) => void; onEnter: () => void };

function CodeField({ keyName, onChange, onEnter }: FieldProps) {
  // The field needs state of its own to show what is typed, since changing the caller's plain
  // variable renders nothing.
  const [text, setText] = useState("");
  return (
    <TextField
      fullWidth
      keyboardFocused
      label={I18N_translate("barcode.pleaseEnter", [keyName])}
      value={text}
      onChange={(value) => {
        // Both copies are set on each change: the state for the display, the caller's variable for
        // the lookup.
        setText(value);
        onChange(value);
      }}
      onKeyDown={(event) => {
        if (event.key !== "Enter") return;
        event.preventDefault(); // the same press of the key would close the dialog that answers
        onEnter();
      }}
    />
  );
}
