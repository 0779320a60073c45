import { mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";

/** What is too large for the saved world: pictures, one file each. Names are the server's own, never a player's. */
export class Files {
  readonly #folder: string | null;
  readonly #inMemory = new Map<string, Buffer>();

  /** Without a folder nothing outlives the server. */
  constructor(folder?: string) {
    this.#folder = folder ?? null;
    if (folder) mkdirSync(folder, { recursive: true, mode: 0o700 });
  }

  write(name: string, bytes: Uint8Array): void {
    if (this.#folder) writeFileSync(join(this.#folder, name), bytes, { mode: 0o600, flush: true });
    else this.#inMemory.set(name, Buffer.from(bytes));
  }

  read(name: string): Buffer | undefined {
    if (!this.#folder) return this.#inMemory.get(name);
    try {
      return readFileSync(join(this.#folder, name));
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === "ENOENT") return undefined;
      throw error;
    }
  }

  remove(name: string): void {
    if (this.#folder) rmSync(join(this.#folder, name), { force: true });
    else this.#inMemory.delete(name);
  }
}
