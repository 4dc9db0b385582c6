/*
 * Answers requests about people, invitations and teams straight from the workspace tables. The two
 * sync handlers are incremental: each turns the client's last sync time into a moment, returns
 * what changed and what was deleted since then, and adds a new sync time for the client to send
 * next time.
 */
import type { Person } from "../records.ts";
import { Refusal } from "../refusal.ts";
import type { Area } from "./area.ts";
import { momentOf } from "./syncing.ts";

/**
 * Destructuring drops the password and the locations; whatever else a person record holds goes to
 * the client, so a new private field must be named here too.
 */
const toUser = ({ password: _, locations: __, ...user }: Person) => user;

export const people = {
  "user.get": ({ person }) => ({ user: toUser(person) }),

  "user.update": ({ workspace, person, body }) => {
    workspace.tables.people.change(person.id, body);
  },

  "user.syncProfiles": ({ workspace, body }) => {
    const { items, deleted } = workspace.tables.people.changedSince(momentOf(body.lastSyncTime));
    return {
      profiles: items.map(({ id, name, profileCircleColor = "blue" }) => ({
        userId: id,
        name,
        profileCircleColor,
      })),
      deletedProfiles: deleted.map(({ id }) => id),
      syncTime: workspace.syncTime(),
    };
  },

  "invites.recommendUser": ({ workspace, person, body: { email } }) => {
    const { people, invitations } = workspace.tables;
    if (!/^\S+@\S+\.\S+$/.test(email)) throw new Refusal(400, "Invalid email");
    if (people.find((one) => one.email === email)) throw new Refusal(400, "User already exists");
    if (invitations.get(email)) throw new Refusal(400, "Invitation already exists");
    invitations.put({ email, by: person.id });
  },

  syncTeams: ({ workspace, query }) => {
    const { items, deleted } = workspace.tables.teams.changedSince(momentOf(query.lastSyncTime));
    return { teams: items, deletions: deleted.map(({ id }) => id), syncTime: workspace.syncTime() };
  },
} satisfies Area;
