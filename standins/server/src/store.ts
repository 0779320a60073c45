import { mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Account, Recovery, Session } from "./accounts/records";
import { Files } from "./files";
import type { WorldRecord } from "./world/records";

/** All that outlives the server, in one file. It is written aside and then renamed, so a crash leaves the last one. */

export interface SavedState {
  version: 1;
  /** Counts the starts of the server. */
  epoch: number;
  accounts: Account[];
  sessions: Session[];
  recoveries: Recovery[];
  /** What is missing, the subjects of the world add. */
  world: Pick<WorldRecord, "players" | "structures"> & Partial<WorldRecord>;
}

const SAVE_EVERY_MS = 2000;

export class Store {
  readonly state: SavedState;
  readonly files: Files;
  readonly #file: string | null;
  #timer: NodeJS.Timeout | null = null;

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
    this.#timer ??= setTimeout(() => this.flush(), SAVE_EVERY_MS);
  }

  flush(): void {
    if (this.#timer) clearTimeout(this.#timer);
    this.#timer = null;
    if (!this.#file) return;
    const aside = `${this.#file}.new`;
    writeFileSync(aside, JSON.stringify(this.state), { mode: 0o600 });
    renameSync(aside, this.#file);
  }

  #read(): SavedState | null {
    if (!this.#file) return null;
    try {
      return JSON.parse(readFileSync(this.#file, "utf8")) as SavedState;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === "ENOENT") return null;
      throw new Error(`The saved world in ${this.#file} can't be read. Move it away to start anew.`, {
        cause: error,
      });
    }
  }
}

function emptyState(): SavedState {
  const world = { players: {}, structures: [] };
  return { version: 1, epoch: 0, accounts: [], sessions: [], recoveries: [], world };
}
