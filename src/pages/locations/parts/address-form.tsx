/*
 * Draws the form for a new location: five text fields and a choice of focus list. It holds no
 * state: the values come from props, and each change goes to the parent, which has to pass the new
 * value back for it to show.
 */
import { SelectField } from "../../../app-core/controls/select-field.tsx";
import { TextField } from "../../../app-core/controls/text-field.tsx";
import type { LocationAddress } from "../../../domain/locations/location-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { type AreaMessageKey, I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import type { FocusList } from "../../../storage/rows/focus-list.ts";

type TextName = "name" | "street" | "city" | "postcode" | "state";

/**
 * The order of the keys is the order of the fields on the page. Each key also serves as the
 * field's id, as the name passed to `onChange` and as the key into the address.
 */
const texts: Record<TextName, AreaMessageKey> = {
  name: "addLocation.locationName",
  street: "addLocation.address1",
  city: "addLocation.town",
  postcode: "addLocation.postcode",
  state: "addLocation.state",
};

/**
 * Changes the label and nothing else; the form does not check that a field is filled.
 */
const required = (label: string) => `${label} (${I18N_translate("activity.form.required")})`;

type Props = {
  address: LocationAddress;
  focusLists: readonly FocusList[];
  selectedFocusList?: number;
  onChange: (field: TextName, value: string) => void;
  onSelectFocusList: (id: number | undefined) => void;
};

export function Loca_AddressForm(props: Props) {
  const { address, focusLists, selectedFocusList, onChange, onSelectFocusList } = props;
  // Select values are texts, so ids are turned into strings here and back into numbers on change:
  // 7 becomes "7" and then 7 again.
  const options = focusLists.map(({ id, name }) => ({ value: String(id), label: I18N_slug(name) ?? "" }));
  // Offered only while nothing is selected, so that the field starts blank instead of seeming to
  // have the first list chosen. Its empty value is reported as undefined.
  const none = { value: "", label: "" };
  return (
    <div className="Loca_AddressForm">
      <h2>{I18N_translate("addLocation.addLocation")}</h2>
      {(Object.keys(texts) as TextName[]).map((field) => (
        <TextField
          key={field}
          fullWidth
          id={field}
          label={required(I18N_translate(texts[field]))}
          value={address[field]}
          onChange={(value) => onChange(field, value)}
        />
      ))}
      <SelectField
        fullWidth
        label={required(I18N_pickCurrent({ enGB: "Choose a focuslist to assign the location to" }))}
        options={selectedFocusList === undefined ? [none, ...options] : options}
        value={String(selectedFocusList ?? "")}
        onChange={(value) => onSelectFocusList(value ? Number(value) : undefined)}
      />
    </div>
  );
}
