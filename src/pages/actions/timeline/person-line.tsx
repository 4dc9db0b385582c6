import type { ReactNode } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { I18N_formatDate } from "../../../i18n/dates.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";

type Person = Pick<UserProfile, "name" | "profileCircleColor"> | null | undefined;

/** What somebody did, beside their circle. */
export function PersonLine({ person, at, children }: { person: Person; at?: Date; children: ReactNode }) {
  return (
    <div className="Actn_Timeline_person">
      <quelby-profile-circle name={person?.name} color={person?.profileCircleColor} />
      <div>
        <span className="I18N_TranslationText">{children}</span>
        {at && <div className="Actn_Timeline_date">{I18N_formatDate(at, "L hh:mm A", "L LT")}</div>}
      </div>
    </div>
  );
}

/** The name of a person or team, or a text in its place when the device knows nothing of them. */
export function nameOf(named: { name: string } | null | undefined, { language }: CommonDeps): string {
  return named?.name ?? I18N_pick(language, { enGB: "[deleted]" });
}
