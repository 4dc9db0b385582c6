export type ReceivedRequest = {
  operation: string;
  person?: string;
  params: Record<string, string>;
  query: Record<string, unknown>;
  body: any;
  /** Absent while the request waits, and when it gets no answer. */
  status?: number;
  message?: string;
  scripted: boolean;
};

/** What a test makes of one request. Without any of these fields the request is served as usual. */
export type Script = {
  /** Refuse it with this status and message. */
  status?: number;
  message?: string;
  /** What something in between answers with status 200; the request never gets here. */
  text?: string;
  /** Milliseconds before anything happens. */
  delay?: number;
  /**
   * "broken": the connection ends before any work; "silent": it stays open without an answer;
   * "lost": the work is done, then the connection ends.
   */
  answer?: "broken" | "silent" | "lost";
  /** The request arrives twice; the second answer counts. */
  isRepeated?: boolean;
};

export class Scripts {
  #waiting = new Map<string, Script[]>();

  add(operation: string, scripts: Script[]): void {
    this.#waiting.set(operation, [...(this.#waiting.get(operation) ?? []), ...scripts]);
  }

  next(operation: string): Script | undefined {
    return this.#waiting.get(operation)?.shift();
  }
}
