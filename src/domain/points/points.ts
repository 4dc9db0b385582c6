import { User_get } from "../../session/user.ts";
import { pointsAwardedEvents } from "../../storage/main-db/main-db.ts";

/** What the server knows of, and what still waits on the device. */
export async function Gami_getTotalPoints(): Promise<number> {
  let total = User_get()?.totalPoints ?? 0;
  await pointsAwardedEvents().each(({ pointIncrease }) => {
    total += pointIncrease;
  });
  return total;
}
