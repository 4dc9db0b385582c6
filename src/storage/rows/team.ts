/**
 * A team row marks deletion with a flag, so a row's presence alone does not mean the team exists.
 */
export type Team = { id: number; name: string; isDeleted: boolean; [field: string]: any };
