/** After so many failures in a row a server counts as away. */
const mostFailures = 5;

/** The servers that give no pictures at present. To go on trying would hold up whoever waits for them. */
export class AwayServers {
  readonly #failures = new Map<string, number>();
  readonly #silent = new Set<string>();

  has(address: string): boolean {
    return this.failuresOf(address) >= mostFailures;
  }

  /** How often its server has failed in a row. */
  failuresOf(address: string): number {
    return this.#failures.get(serverOf(address)) ?? 0;
  }

  noteAnswer(address: string): void {
    this.#failures.delete(serverOf(address));
    this.#silent.delete(serverOf(address));
  }

  noteFailure(address: string, error: unknown): void {
    // A request that was given up unanswered has cost far more time than one that failed at once: two are enough.
    const isSilent = error instanceof DOMException && error.name === "AbortError";
    if (isSilent) this.#silent.add(serverOf(address));
    this.#failures.set(serverOf(address), this.failuresOf(address) + (isSilent ? mostFailures / 2 : 1));
  }

  /**
   * For a server that has answered in a run, once that has ended: it was asked for lost pictures, and may have those of
   * the next run. One that leaves requests unanswered would hold up each run anew.
   */
  forgive(address: string): void {
    if (!this.#silent.has(serverOf(address))) this.noteAnswer(address);
  }
}

/** The customer's server only tells where its files are: their storage may be away while it is there. */
export function serverOf(address: string): string {
  return /^(\w+:)?\/\/[^/?#]+(\/api\/files\/)?/.exec(address)?.[0] ?? "";
}
