import type { UserProfile } from "../../base/store/session-records.ts";
import { IDB_locationOwnershipRead } from "../../storage/legacy-db/repositories.ts";
import { userProfiles } from "../../storage/main-db/main-db.ts";

export type LocationOwner = {
  userId: number;
  name: string;
  /** When they last reported from there. */
  lastReport?: Date | null;
  profile?: UserProfile;
};

/** Who looks after the location, with their profiles as far as the device knows them. */
export async function Loca_ownersGet(locationId: number): Promise<LocationOwner[]> {
  const owners = (await IDB_locationOwnershipRead(locationId))?.owners ?? [];
  const profiles = await userProfiles().bulkGet(owners.map(({ userId }) => userId));
  return owners.map((owner, index) => ({ ...owner, profile: profiles[index] }));
}
