import type { Area } from "./area.ts";

export const people = {
  "user.get": ({ person: { password: _, ...user } }) => ({ user }),
  "user.update": ({ workspace, person, body }) => {
    workspace.tables.people.change(person.id, body);
  },
} satisfies Area;
