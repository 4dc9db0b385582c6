import type { Form } from "../../storage/rows/form.ts";

/** The forms of one type that are used at a location, and in its campaign if that names any. */
export function Form_filterForms(
  forms: readonly Form[],
  formType: string,
  locationId: number,
  campaignForms?: readonly number[] | null,
): Form[] {
  return forms.filter(
    ({ id, type, locations }) =>
      type === formType && locations.includes(locationId) && (campaignForms?.includes(id) ?? true),
  );
}
