type Write = () => Promise<boolean>;

/** What people take for answered though the storage lacks it: a text that it refused, a signature nobody confirmed. */
export class Unwritten {
  readonly #writes = new Map<string, Write>();

  /** One of each element. `write` tells people when it fails, and gives false. */
  hold = (elementId: string, write: Write): void => void this.#writes.set(elementId, write);

  drop = (elementId: string): void => void this.#writes.delete(elementId);

  /** Writes what is held, and tells whether all of it is stored now. */
  async write(): Promise<boolean> {
    let isWhole = true;
    for (const [elementId, write] of [...this.#writes]) {
      if (await write()) this.drop(elementId);
      else isWhole = false;
    }
    return isWhole;
  }
}
