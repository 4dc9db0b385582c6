import { DB_lookup } from "../../storage/main-db/lookup.ts";

const notes = () => DB_lookup("begunNotes");

/** The note about a location that somebody is writing. */
export const Loca_begunNote = (locationId: number) => ({
  read: async () => (await notes().get())?.[locationId],
  keep: (text: string) => notes().change((begun) => ({ ...begun, [locationId]: text })),
  forget: () => notes().change(({ [locationId]: _, ...others } = {}) => others),
});
