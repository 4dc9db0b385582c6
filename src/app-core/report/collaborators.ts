import type { UserProfile } from "../../base/store/session-records.ts";
import { Util_compact } from "../../base/util/collections.ts";

/** Who works on a report together, by their user ids. */
export type SummaryCollaborators = {
  invited: number[];
  accepted: number[];
  userProfiles: UserProfile[];
  invite: (userIds: number[]) => void;
};

/** The profiles of these people, as far as they are on the device. */
export function collaboratorProfiles({
  invited,
  accepted,
  userProfiles,
}: SummaryCollaborators): UserProfile[] {
  const profiles = new Map(userProfiles.map((profile) => [profile.userId, profile]));
  return Util_compact([...invited, ...accepted].map((userId) => profiles.get(userId)));
}
