import type { User } from "../src/auth/records.ts";

/** Whoever can sign in: what the app gets to see, and the password. */
export type Person = User & { id: number; email: string; name: string; password?: string };

export type Preference = { type: string; data: unknown };

/** A record of which this server only needs to know the id; its shape is the app's business. */
export type AnyRecord = { id: number | string; [field: string]: any };
