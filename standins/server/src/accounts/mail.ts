import { appendFile } from "node:fs/promises";
import { join } from "node:path";

export interface Mail {
  /** The address that links in a mail lead to. */
  playPage(): string;
  send(to: string, text: string): Promise<void>;
}

/** There is no post office here: mails go to a file beside the saved world, or nowhere. */
export function mailInto(folder: string | undefined, playPage: () => string): Mail {
  return {
    playPage,
    async send(to, text) {
      if (!folder) return;
      const line = `${new Date().toISOString()} to ${to}: ${text}\n`;
      await appendFile(join(folder, "mail.txt"), line, { mode: 0o600 });
    },
  };
}
