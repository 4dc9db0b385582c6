/*
 * Serves locations, the people who look after them and the focus lists that they are on. Which
 * locations are somebody's own is kept with the person, and somebody without a list has them all.
 * Each change starts from that view, so the first one turns "all" into a fixed list, which later
 * locations don't join by themselves. The searches by name and by distance go through the whole
 * table, whoever asks.
 */
import { metresBetween } from "../metres-between.ts";
import type { Location, Person } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { teamIds } from "./syncing.ts";

export const locations = {
  "locations.getAll": () => ({ countries }),

  "locations.addWithFocusLists": ({ workspace, person, body }) => {
    const { locations, focusLists } = workspace.tables;
    const id = locations.nextId();
    locations.put({ ...body.location, id });
    setOwnLocations(workspace, person, (own) => [...own, id]);
    for (const listId of body.focusLists) {
      const list = existing(focusLists.get(listId), "focus list");
      // Starts without reports; finishing a report at this location adds to them.
      const entry = { id, callQuantity: 1, reports: [] };
      focusLists.change(list.id, { locations: [...list.locations, entry] });
    }
    return { location: { id } };
  },

  "locations.addStore": ({ workspace, person, body }) => {
    // Looked up first, so that an unknown id doesn't get into the person's list.
    const { id } = existing(workspace.tables.locations.get(body.location), "location");
    // The set keeps a second request from doubling the entry: 3 and 5 with 5 added stay 3 and 5.
    setOwnLocations(workspace, person, (own) => [...new Set([...own, id])]);
  },

  "locations.removeStore": ({ workspace, person, body }) => {
    // For somebody without a list, taking 2 from the locations 1, 2 and 3 stores 1 and 3 as their
    // own.
    setOwnLocations(workspace, person, (own) => own.filter((id) => id !== body.location));
  },

  "locations.search": ({ workspace, body }) => {
    // Both sides are in lower case, and the text may stand anywhere in the name.
    const text = body.locationName.toLowerCase();
    const matches = ({ name }: Location) => name.toLowerCase().includes(text);
    return { locations: workspace.tables.locations.all().filter(matches) };
  },

  "locations.getLocationsInRadius": ({ workspace, body: { lat, lng, radius } }) => ({
    locations: workspace.tables.locations
      .all()
      .filter(({ xCoord, yCoord }) => metresBetween([lat, lng], [xCoord, yCoord]) <= radius),
  }),

  "v2.locations.getOwnerships": ({ workspace, person }) => {
    const { locations, people } = workspace.tables;
    // Decides only which locations are listed. Owners are people whose own list names the
    // location; those who see it for lack of a list aren't among them.
    const visible = ownLocations(workspace, person);
    return {
      locationOwnerships: locations
        .all()
        .filter(({ id }) => visible.includes(id))
        .map(({ id }) => ({
          location: id,
          owners: people
            .all()
            .filter((one) => one.locations?.includes(id))
            .map((one) => toOwner(workspace, one, id)),
        })),
    };
  },
} satisfies Area;

const countries = [
  { id: 1, name: "United Kingdom" },
  { id: 2, name: "Ireland" },
  { id: 3, name: "Germany" },
  { id: 4, name: "France" },
];

function toOwner(workspace: Workspace, owner: Person, location: number) {
  // Reports of other people at this location don't matter for this owner.
  const reports = workspace.tables.reports
    .all()
    .filter((report) => report.author === owner.id && report.location === location);
  const lastReportDate = reports
    .map((report) => report.endDate)
    .sort()
    .at(-1);
  return { id: owner.id, name: owner.name, teams: teamIds(owner), lastReportDate };
}

/** Somebody without a list of their own looks after every location. */
const ownLocations = (workspace: Workspace, person: Person): number[] =>
  person.locations ?? workspace.tables.locations.all().map(({ id }) => id);

function setOwnLocations(workspace: Workspace, person: Person, change: (own: number[]) => number[]): void {
  // The function may receive the very array that the person holds, so it has to return a new one
  // and leave its argument as it is.
  workspace.tables.people.change(person.id, { locations: change(ownLocations(workspace, person)) });
}
