import { mkdir, readFile, rename, writeFile } from "node:fs/promises";
import { dirname } from "node:path";

/** A state in one file: written whole beside it and swapped in, so that the last whole state is always there. */
export class StateFile<State> {
  #path: string;
  #read: () => State;
  #timer?: NodeJS.Timeout;
  #writing = Promise.resolve();

  constructor(path: string, read: () => State) {
    this.#path = path;
    this.#read = read;
  }

  async load(): Promise<State | undefined> {
    const text = await readFile(this.#path, "utf8").catch(() => undefined);
    return text && JSON.parse(text);
  }

  /** Writes the state within a second, however many changes come. */
  changed(): void {
    this.#timer ??= setTimeout(() => this.write(), 1000);
  }

  write(): Promise<void> {
    clearTimeout(this.#timer);
    this.#timer = undefined;
    this.#writing = this.#writing.then(async () => {
      await mkdir(dirname(this.#path), { recursive: true });
      await writeFile(`${this.#path}.new`, JSON.stringify(this.#read()));
      await rename(`${this.#path}.new`, this.#path);
    });
    return this.#writing;
  }
}
