/** The server's record of the signed-in person. */
export type User = {
  id: number;
  email?: string;
  ssoId?: string;
  language?: string;
  locale?: string;
  name?: string;
  nickname?: string;
  jobTitle?: string;
  office?: number;
  officeName?: string;
  town?: string;
  country?: string;
  /**
   * The times in this record are texts, while `lastActive` of a `RecentUser` is a `Date`.
   */
  createdAt?: string;
  activatedAt?: string;
  blockedAt?: string | null;
  lastModified?: string | null;
  lastSync?: string | null;
  /**
   * When this is true, `sendUsageEvent` sends nothing.
   */
  quelbyStaff?: boolean;
  isLegacy?: boolean;
  isThirdPartyAccount?: boolean;
  privs?: { app?: AppPrivilege[] };
  points?: Record<string, number>;
  totalPoints?: number;
  teams?: { id: number; name: string }[];
  administratedTeams?: { id: number }[];
  prefs?: UserPrefs;
  preferences?: Record<string, unknown>;
  profileCircleColor?: ProfileCircleColor;
  profileImageUrl?: string | null;
};

export type UserPrefs = {
  reportMode?: string;
  castedVotes?: Record<string, number>;
  /**
   * `User_audioTheme` gives null for an empty text, just as for a missing one.
   */
  audio_theme?: string;
  /**
   * A text, not a boolean: `User_vibrateOn` accepts "on" and nothing else.
   */
  vibrate?: string;
};

export type AppPrivilege =
  "manageLocations" | "planner" | "gamification" | "recommendation" | "addLocations" | "smartData";

export type ProfileCircleColor = "blue" | "green" | "orange" | "pink" | "purple" | "red";

/** The workspace that a person signs in to, with the server that serves it. */
export type Customer = { id: number; name: string; domainName: string; slug?: string };

export type UserProfile = {
  userId: number;
  name: string;
  profileCircleColor: ProfileCircleColor;
  isDeleted: boolean;
};

/** An account that signed in on this device. */
export type RecentUser = {
  id: number;
  /**
   * Required here but optional in `User`, so whoever makes this record from one must first settle
   * what a missing address becomes.
   */
  email: string;
  name: string;
  profileImageUrl: string | null;
  profileCircleColor: ProfileCircleColor;
  lastActive: Date;
};

/**
 * The store starts at "ready".
 */
export type AuthStatus =
  | "ready"
  | "waiting-for-internet"
  | "pending-automatic-login"
  | "waiting-for-redirect"
  | "failure"
  | "logged-out"
  | "dev-select"
  | "pending-sync"
  | "syncing"
  | "complete";

/**
 * An update of `auth` in the store replaces the whole object, so one that leaves out `email` drops
 * it.
 */
export type AuthState = { status: AuthStatus; email?: string | null; takingAWhile?: boolean };
