/** What the customer's server prefers, by preference type. All of it may be missing. */
export type ServerPrefs = {
  theme?: Theme;
  location?: { single?: boolean; addToOwnershipOnInvite?: number; showOnInvitePage?: boolean };
  /**
   * Both settings count only in single-location mode.
   */
  cache?: { flowImages?: { enabled?: boolean; cleanup?: boolean } };
  sendLogs?: { disabled?: boolean };
  /**
   * In bytes. When it is missing or 0, the check for free space uses its own minimum of
   * 30,000,000.
   */
  minSpaceForReport?: number;
  supportMessage?: string;
  supportNumber?: string;
  supportEmail?: string;
  supportWebsite?: string;
  leaderboard?: { useAverage: boolean; pointsResetTime?: string };
  recommendation?: { autoInvite: boolean; domains: string[] };
};

export type Theme = {
  about?: { markdown: string; shortName: string };
  appName: string;
  /**
   * `green` may be missing from a theme that has the other three, so code that applies colours
   * must cope without it.
   */
  colors?: { primary: string; primaryHighlight: string; secondary: string; green?: string };
  loginMessage?: string;
  logo: string;
};
