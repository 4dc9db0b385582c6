/*
 * Valibot schemas for the JSON form of values kept on the device, so dates appear as texts. Strict
 * objects complain about unknown keys, while loose ones let them pass, which leaves room for
 * fields that are not listed here. Stor_read and Stor_write only report a misfit and go on using
 * the value, so tightening a schema brings more reports, not lost data.
 */
import * as v from "valibot";

const text = v.string();
const number = v.number();
/**
 * An object used as a map: any keys, but every value must be a number.
 */
const numbers = v.record(text, number);

/**
 * Any text fits, even an empty one; null and undefined do not.
 */
export const accessTokenSchema = text;

/**
 * A key beyond these four is a complaint, so a new field of the customer has to be added here as
 * well.
 */
export const customerSchema = v.strictObject({
  id: number,
  name: text,
  domainName: text,
  slug: v.optional(text),
});

/**
 * A name outside this list makes the whole user record a misfit, with the complaint pointing at
 * its place in privs.app.
 */
const privileges = [
  "manageLocations",
  "planner",
  "gamification",
  "recommendation",
  "addLocations",
  "smartData",
];

/**
 * Only id is required. v.partial makes the other fields optional, and their entries are spread
 * into a loose object so that unknown fields still pass. Optional does not mean nullable: null
 * fits only where v.nullable stands, so lastSync may be null but email may not.
 */
export const userSchema = v.looseObject({
  id: number,
  ...v.partial(
    v.object({
      email: text,
      language: text,
      locale: text,
      name: text,
      nickname: text,
      jobTitle: text,
      officeName: text,
      town: text,
      createdAt: text,
      activatedAt: text,
      country: text,
      quelbyStaff: v.boolean(),
      isLegacy: v.boolean(),
      isThirdPartyAccount: v.boolean(),
      lastSync: v.nullable(text),
      blockedAt: v.nullable(text),
      lastModified: v.nullable(text),
      office: number,
      totalPoints: number,
      privs: v.looseObject({ app: v.optional(v.array(v.picklist(privileges))) }),
      points: numbers,
      teams: v.array(v.looseObject({ id: v.optional(number), name: v.optional(text) })),
      administratedTeams: v.array(v.looseObject({ id: v.optional(number) })),
      prefs: v.looseObject({
        reportMode: v.optional(text),
        castedVotes: v.optional(numbers),
        audio_theme: v.optional(text),
        vibrate: v.optional(text),
      }),
      preferences: v.looseObject({}),
      profileCircleColor: v.picklist(["blue", "green", "orange", "pink", "purple", "red"]),
      profileImageUrl: v.nullable(text),
    }),
  ).entries,
});

/**
 * Strict at every level. colors may be absent, but once present it needs primary, primaryHighlight
 * and secondary; only green may be left out.
 */
const themeSchema = v.strictObject({
  about: v.optional(v.strictObject({ markdown: text, shortName: text })),
  appName: text,
  colors: v.optional(
    v.strictObject({
      green: v.optional(text),
      primary: text,
      primaryHighlight: text,
      secondary: text,
    }),
  ),
  loginMessage: v.optional(text),
  logo: text,
});

/**
 * Every part is optional, so an empty object fits. Unknown keys pass at the top level but not
 * inside theme, leaderboard, recommendation or location.
 */
export const serverPrefsSchema = v.looseObject({
  theme: v.optional(themeSchema),
  leaderboard: v.optional(v.strictObject({ useAverage: v.boolean(), pointsResetTime: v.optional(text) })),
  recommendation: v.optional(v.strictObject({ autoInvite: v.boolean(), domains: v.array(text) })),
  location: v.optional(
    v.strictObject({
      single: v.optional(v.boolean()),
      addToOwnershipOnInvite: v.optional(number),
      showOnInvitePage: v.optional(v.boolean()),
    }),
  ),
  minSpaceForReport: v.optional(number),
  supportMessage: v.optional(text),
  supportNumber: v.optional(text),
  supportEmail: v.optional(text),
  supportWebsite: v.optional(text),
});

/**
 * locationPreferenceOverride may be absent, null, "single" or "multiple"; any other text is a
 * misfit.
 */
export const envSchema = v.looseObject({
  isProduction: v.optional(v.boolean()),
  isTest: v.optional(v.boolean()),
  readOnly: v.optional(v.boolean()),
  locationPreferenceOverride: v.optional(v.nullable(v.picklist(["single", "multiple"]))),
});
