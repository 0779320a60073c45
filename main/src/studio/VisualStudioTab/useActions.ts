import { useState } from "react";
import { messageOf } from "../messageOf";

export interface Actions {
  busy: boolean;
  /** What the last action had to say. */
  notice: string;
  /** Runs something that waits. A text that it answers becomes the notice, and so does its failure. */
  run(action: () => Promise<unknown>): void;
  tell(notice: string): void;
}

export function useActions(): Actions {
  const [busy, setBusy] = useState(false);
  const [notice, tell] = useState("");
  const run = async (action: () => Promise<unknown>) => {
    setBusy(true);
    tell("");
    try {
      const news = await action();
      if (typeof news === "string") tell(news);
    } catch (error) {
      tell(messageOf(error, "The Studio could not complete that action."));
    }
    setBusy(false);
  };
  return { busy, notice, run: (action) => void run(action), tell };
}
