import type { ReactionSummary } from "@brindova/protocol/rest/conversation";
import type { IconName } from "../../ui/icons";

/** One entry of a list of actions. Labels are distinct within a list. */
export interface ChatAction {
  label: string;
  icon: IconName;
  run(): void;
  /** Shown, but not to be chosen. */
  disabled?: boolean;
}

/** One line as a chat hands it to its timeline. */
export interface TimelineMessage {
  id: string;
  /** The author's account; lines of one author that follow each other are put together. */
  sender: string;
  name: string;
  at: string | number;
  text: string;
  own: boolean;
  /** A preset signal, which always stands alone. */
  signal?: boolean;
  removed?: boolean;
  /** Stands after the name. */
  detail?: string;
  /** What it answers; an empty text when that is gone. */
  reply?: { name: string; text: string };
  reactions?: readonly ReactionSummary[];
  /** A line with actions can be opened. */
  actions?: readonly ChatAction[];
}
