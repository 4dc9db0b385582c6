/*
 * Lets people tick options by searching their names or by scanning a barcode, and lists the ticked
 * ones with a way to remove each. What is ticked lives in the question's `dataSources` and changes
 * through `changeDataSource`; only the search text is local. Both ways of picking draw on the same
 * list of unticked options.
 */
import { useState } from "react";
import { SuggestField } from "../../../../app-core/controls/suggest-field.tsx";
import { AppCore__ui__SelectedOption } from "../../../../app-core/dropdown/selected-option.tsx";
import { UI_okDialog } from "../../../../app-core/ui/dialog.tsx";
import { Devi_scanBarcode } from "../../../../app-core/unit/scan-barcode.ts";
import { Plat_isDevice } from "../../../../base/device/host.ts";
import { Util_sorted } from "../../../../base/util/collections.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import { createSearch } from "../../../../shared/search-by-name.ts";
import type { FormQuestionOption } from "../../../../storage/rows/form.ts";
import { changeDataSource } from "./choice-questions.tsx";
import type { FormQuestionProps } from "./question-props.ts";

const mostShown = 20;

/** Picks several options out of many, by their names or by scanning them. */
export function Form_MultiAutoComplete({ element }: Pick<FormQuestionProps, "element">) {
  const [text, setText] = useState("");
  // The translated label becomes `name`, so that the search works on the text that people see.
  const options = Util_sorted(element.dataSources ?? [], (a, b) => a.position - b.position).map((option) => ({
    ...option,
    name: I18N_slug(option.label),
  }));
  const isChecked = ({ data }: FormQuestionOption) => !!data?.checked;
  // A ticked option is neither suggested nor matched by a scan. Scanning its barcode a second time
  // therefore ends in the "No match" dialog.
  const unchecked = options.filter((option) => !isChecked(option));
  const found = createSearch(unchecked, ["name"])(text).slice(0, mostShown);

  async function scan() {
    const barcode = await Devi_scanBarcode().catch(() => undefined); // the scanner itself has told the person
    // A failed scan and one that brought no code both end here, without the dialog.
    if (!barcode) return;
    const match = unchecked.find(({ data }) => data?.barcode === barcode);
    if (match) changeDataSource(element, match, true);
    else {
      UI_okDialog(
        I18N_pickCurrent({ enGB: "No match" }),
        I18N_pickCurrent({ enGB: "We could not find a match" }),
      );
    }
  }

  return (
    <>
      <div className="Form_MultiAutoComplete_container">
        <SuggestField
          label={I18N_slug(element.label)}
          name={`multi-auto${element.id}`}
          value={text}
          onChange={setText}
          suggestions={found.map(({ name }) => name)}
          onPick={(_, index) => {
            // The index counts within `found`, so the suggestions must keep its order and length.
            changeDataSource(element, found[index]!, true);
            setText("");
          }}
          onConfirm={() => setText("")}
        />
        {element.barcodeScannable && Plat_isDevice() && (
          <button
            type="button"
            className="Form_MultiAutoComplete_barcodeScan"
            aria-label={I18N_pickCurrent({ enGB: "Scan a barcode" })}
            onClick={scan}
          >
            <img src="res/qr-code.svg" alt="" />
          </button>
        )}
      </div>
      {options.filter(isChecked).map((option) => (
        <AppCore__ui__SelectedOption
          key={option.id}
          label={option.name}
          onRemove={() => changeDataSource(element, option, false)}
        />
      ))}
    </>
  );
}
