/**
 * A notification about a post. `type` does not narrow the rest: `comment` and `event` are both
 * optional, so check for them before reading.
 */
export type NotificationRecord = {
  id: number | string;
  type: "post-event" | "post-comment";
  reason: string;
  /** Milliseconds since the epoch. */
  createdAt: number;
  readAt?: Date | null;
  comment?: { post: string; createdBy: number; [field: string]: any };
  event?: {
    post: string;
    user?: number;
    assignee?: number;
    fromName?: string;
    toName?: string;
    [field: string]: any;
  };
  [field: string]: any;
};
