import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { User_get, User_getProfilesByIds } from "../../../session/user.ts";

/** The profile of whoever is signed in, as colleagues see it. */
export async function readOwnProfile(): Promise<UserProfile | undefined> {
  const userId = User_get()?.id;
  return userId === undefined ? undefined : (await User_getProfilesByIds([userId])).get(userId);
}

/** The person's circle with a text beside it, once the profile is read. */
export function OwnProfile({ children }: { children: (profile: UserProfile | undefined) => ReactNode }) {
  const own = PromiseState_useOnMount(Base_commonDeps(), readOwnProfile, () => null);
  return own.render((profile) => (
    <>
      <quelby-profile-circle name={profile?.name} color={profile?.profileCircleColor} />
      {children(profile)}
    </>
  ));
}
