import { notBuilt } from "../shell/not-built.ts";

/** Whose token it is. */
export type Owner = { userId: number; customerId: number };

/**
 * Session tokens kept for work that is sent after its owner signed out.
 * Protected at rest; where the device cannot protect them, none is kept.
 */
export const keptCredentials: {
  get(owner: Owner): Promise<string | null>;
  set(owner: Owner, token: string): Promise<void>;
  delete(owner: Owner): Promise<void>;
} = {
  get: notBuilt("keptCredentials.get", Promise.resolve(null)),
  set: notBuilt("keptCredentials.set", Promise.resolve()),
  delete: notBuilt("keptCredentials.delete", Promise.resolve()),
};
