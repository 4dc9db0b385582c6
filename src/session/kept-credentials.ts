import { type DBSchema, type IDBPDatabase, openDB } from "idb";

/** Whose session it was. */
export type Owner = { userId: number; customerId: number };

interface Schema extends DBSchema {
  keys: { key: "token"; value: CryptoKey };
  tokens: {
    key: string;
    value: { owner: Owner; server: string; iv: Uint8Array<ArrayBuffer>; sealed: ArrayBuffer };
  };
}

let database: Promise<IDBPDatabase<Schema>> | undefined;

/** A database of its own, which no sign-out wipes. */
function open(): Promise<IDBPDatabase<Schema>> {
  if (database) return database;
  database = openDB<Schema>("KeptCredentials", 1, {
    upgrade(created) {
      created.createObjectStore("keys");
      created.createObjectStore("tokens");
    },
    blocking(_current, _wanted, event) {
      (event.target as IDBDatabase).close();
      database = undefined;
    },
    terminated() {
      database = undefined;
    },
  });
  database.catch(() => {
    database = undefined; // the next caller tries again
  });
  return database;
}

/** The key that seals the tokens: scripts can use it, but never read it. None where the browser has no cryptography. */
async function deviceKey(): Promise<CryptoKey | undefined> {
  if (!globalThis.crypto?.subtle) return undefined;
  const db = await open();
  const stored = await db.get("keys", "token");
  if (stored) return stored;
  const made = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  const transaction = db.transaction("keys", "readwrite");
  const first = await transaction.store.get("token"); // another tab may have been faster
  if (!first) await transaction.store.put(made, "token");
  await transaction.done;
  return first ?? made;
}

const name = ({ userId, customerId }: Owner) => `${customerId}-${userId}`;

/**
 * Session tokens for work that is sent after its owner signed out, readable only on this device. Where the browser
 * cannot protect them none is kept: the work then waits for its owner's next sign-in. A token is given out only for the
 * server that it is for, by its domain name.
 */
export const keptCredentials = {
  async get(owner: Owner, server: string): Promise<string | null> {
    const kept = await (await open()).get("tokens", name(owner));
    const key = await deviceKey();
    if (!key || kept?.server !== server) return null;
    try {
      const token = await crypto.subtle.decrypt({ name: "AES-GCM", iv: kept.iv }, key, kept.sealed);
      return new TextDecoder().decode(token);
    } catch {
      return null; // the browser's storage came from another device, without its key
    }
  },

  async set(owner: Owner, server: string, token: string): Promise<void> {
    const key = await deviceKey();
    if (!key) return;
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const sealed = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new TextEncoder().encode(token));
    await (await open()).put("tokens", { owner, server, iv, sealed }, name(owner));
  },

  /** Whose tokens are kept. */
  async owners(): Promise<Owner[]> {
    return (await (await open()).getAll("tokens")).map(({ owner }) => owner);
  },

  async delete(owner: Owner): Promise<void> {
    await (await open()).delete("tokens", name(owner));
  },
};
