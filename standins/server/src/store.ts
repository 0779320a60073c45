import { mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { writeFile } from "node:fs/promises";
import { join } from "node:path";
import type { Account, Recovery, Session } from "./accounts/records";
import { Files } from "./files";
import { Refusal } from "./refusal";
import type { WorldRecord } from "./world/records";

const VERSION = 1;

/** All that outlives the server, in one file. */
export interface SavedState {
  version: typeof VERSION;
  /** Counts the starts of the server. */
  epoch: number;
  accounts: Account[];
  sessions: Session[];
  recoveries: Recovery[];
  /** What is missing, the subjects of the world add. */
  world: Pick<WorldRecord, "players" | "structures"> & Partial<WorldRecord>;
}

const SAVE_EVERY_MS = 2000;
/** On the disk, and not only on the way to it. */
const SURELY = { mode: 0o600, flush: true };

export class Store {
  readonly state: SavedState;
  readonly files: Files;
  readonly #file: string | null;
  #timer: NodeJS.Timeout | null = null;
  #lastWrite: Promise<void> = Promise.resolve();
  #nextWrite: Promise<void> | null = null;
  /** Counts what was written, so that nothing older takes its place. */
  #writes = 0;
  #isFailing = false;

  /** What is done at the moment may be lost. */
  get isFailing(): boolean {
    return this.#isFailing;
  }

  /** Without a folder nothing is kept. */
  constructor(folder?: string) {
    this.#file = folder ? join(folder, "world.json") : null;
    if (folder) mkdirSync(folder, { recursive: true, mode: 0o700 });
    this.files = new Files(folder && join(folder, "files"));
    this.state = this.#read() ?? emptyState();
    this.state.epoch++;
  }

  /** Soon, and not for every change. */
  save(): void {
    if (!this.#file) return;
    this.#timer ??= setTimeout(() => void this.flush().catch(() => this.save()), SAVE_EVERY_MS);
  }

  /** Is over when everything up to now stands on the disk, and fails when it can't. */
  flush(): Promise<void> {
    if (this.#timer) clearTimeout(this.#timer);
    this.#timer = null;
    // Anyone who asks while one is being written waits for the next: it holds what all of them have changed.
    this.#nextWrite ??= this.#lastWrite.then(() => {
      this.#nextWrite = null;
      const write = this.#write();
      this.#lastWrite = write.catch(() => {});
      return write;
    });
    return this.#nextWrite;
  }

  /**
   * For what must not come back once its player has read that it is done. Whoever comes at the same time shares one
   * write. If it fails, nothing is undone: it is said, and tried again.
   */
  async confirm(): Promise<void> {
    try {
      await this.flush();
    } catch {
      this.save();
      throw notSaved();
    }
  }

  /** The same at once, while the world waits. */
  saveNow(): void {
    if (!this.#file) return;
    const aside = `${this.#file}.now`;
    try {
      writeFileSync(aside, JSON.stringify(this.state), SURELY);
      this.#replace(aside, ++this.#writes);
    } catch (error) {
      this.#complain(error);
      throw error;
    }
  }

  async #write(): Promise<void> {
    if (!this.#file) return;
    const aside = `${this.#file}.new`;
    const count = ++this.#writes;
    try {
      await writeFile(aside, JSON.stringify(this.state), SURELY);
      this.#replace(aside, count);
    } catch (error) {
      this.#complain(error);
      throw error;
    }
  }

  /** Written aside and then renamed: whatever happens, there is one whole file. */
  #replace(aside: string, count: number): void {
    if (this.#file && count === this.#writes) renameSync(aside, this.#file);
    if (this.#isFailing) console.error("The world is being saved again.");
    this.#isFailing = false;
  }

  #complain(error: unknown): void {
    if (!this.#isFailing) {
      console.error(`The world can't be saved; what happens from now on may be lost. ${error}`);
    }
    this.#isFailing = true;
  }

  #read(): SavedState | null {
    if (!this.#file) return null;
    try {
      const saved = JSON.parse(readFileSync(this.#file, "utf8")) as SavedState | null;
      if (saved?.version !== VERSION) throw new Error(`It is no world of version ${VERSION}.`);
      return saved;
    } catch (error) {
      const { code } = error as NodeJS.ErrnoException;
      if (code === "ENOENT") return null;
      // The system says what is wrong, such as another user's file. The world itself may be whole.
      if (code) throw error;
      throw new Error(
        `The saved world in ${this.#file} can't be read. Put a copy in its place, or move it away to start anew.`,
        { cause: error },
      );
    }
  }
}

export function notSaved(): Refusal {
  return new Refusal("SERVER_BUSY", "That can't be saved at the moment. Please try again later.", 500);
}

function emptyState(): SavedState {
  const world = { players: {}, structures: [] };
  return { version: VERSION, epoch: 0, accounts: [], sessions: [], recoveries: [], world };
}
