/*
 * Drives one voyage at a time through three commands: DESTINATION_PROPOSE, DESTINATION_READY and
 * ROOM_TRANSFER. The answer to a command moves the phase on, and `observe` sends the next command
 * once the game state shows what the step before brought about. It therefore has to be handed
 * fresh states for a voyage to progress or expire. The closure's `voyage` is the whole state, and
 * null means idle. Whatever finishes a voyage goes through `end`, which clears it and tells
 * `onTravel`.
 */
import type { GameState } from "@brindova/protocol/gameState";
import type { CommandResult } from "@brindova/protocol/messages";

/** Takes a lone captain through the steps by which a crew agrees on a destination. */

export type Destination = GameState["navigation"]["area"];
type Flotilla = GameState["flotillas"][number];
type Proposal = NonNullable<Flotilla["proposal"]>;

export type Enqueue = (kind: string, payload: object, done: (result: CommandResult) => void) => void;
export type OnTravel = (active: boolean, message?: string, arrived?: boolean) => void;

export interface SailingFlow {
  readonly active: boolean;
  start(game: GameState, destination: Destination): boolean;
  observe(game: GameState): void;
  cancel(): void;
}

interface Voyage {
  crewId: string;
  ownerId: string;
  destination: Destination;
  /**
   * Id of the proposal the crew already had at the start, so that `observe` doesn't take it for
   * the new one.
   */
  previousId?: string;
  expires: number;
  phase: "proposing" | "proposal" | "readying" | "ready" | "transferring";
  proposalId?: string;
}

const PATIENCE_MS = 30_000;

export function createSailingFlow(enqueue: Enqueue, onTravel: OnTravel): SailingFlow {
  let voyage: Voyage | null = null;

  const end = (message?: string, arrived = false) => {
    if (!voyage) return;
    // Cleared before the callback, so `onTravel` finds the flow idle and may start another voyage.
    voyage = null;
    onTravel(false, message, arrived);
  };
  // Without `next` a good answer ends the voyage as arrived, which is how ROOM_TRANSFER finishes.
  const send = (kind: string, payload: object, next?: Voyage["phase"]) => {
    const sailing = voyage;
    enqueue(kind, payload, ({ status }) => {
      // An answer may come after its voyage was cancelled or replaced. Comparing the object itself
      // keeps it from moving a newer one.
      if (voyage !== sailing || !sailing) return;
      if (status === "error") end();
      else if (next) sailing.phase = next;
      else end("Destination reached · long-press the map to sail.", true);
    });
  };
  // A missing proposal counts as stale too, since its intent is then undefined.
  const isStale = (proposal: Proposal | undefined, now: number) =>
    proposal?.intent !== "TRANSFER" ||
    proposal.destination !== voyage?.destination ||
    proposal.expiresAt <= now;

  return {
    get active() {
      return voyage !== null;
    },
    start(game, destination) {
      const { you, encounter, now } = game;
      const crew = loneCrew(game, you.flotillaId, you.id);
      if (voyage || !you.tutorial.complete || encounter || !crew) return false;
      voyage = {
        crewId: crew.id,
        ownerId: you.id,
        destination,
        previousId: crew.proposal?.id,
        expires: now + PATIENCE_MS,
        phase: "proposing",
      };
      onTravel(true);
      send("DESTINATION_PROPOSE", { destination }, "proposal");
      return true;
    },
    observe(game) {
      if (!voyage) return;
      const { you, now } = game;
      const crew = loneCrew(game, voyage.crewId, voyage.ownerId);
      if (you.id !== voyage.ownerId || you.flotillaId !== voyage.crewId || !crew) {
        return end("Your crew changed. Choose the destination again with your current crew.");
      }
      // Measured on the game's `now`, as `expires` is: a voyage started at 1,000 ends with the
      // first state at 31,000 or later.
      if (now >= voyage.expires) {
        return end("The sailing request expired. Choose your destination again.");
      }
      const { proposal } = crew;
      if (voyage.phase === "proposal") {
        if (!proposal || proposal.id === voyage.previousId) return;
        if (isStale(proposal, now)) return end("The destination changed. Choose again.");
        voyage.proposalId = proposal.id;
        // Set before sending, so further states can't send DESTINATION_READY again while the
        // answer is out.
        voyage.phase = "readying";
        return send("DESTINATION_READY", { proposal_id: proposal.id }, "ready");
      }
      if (voyage.phase !== "ready") return;
      if (!proposal || proposal.id !== voyage.proposalId || isStale(proposal, now)) {
        return end("The destination changed. Choose again.");
      }
      if (!proposal.ready.includes(voyage.ownerId)) return;
      voyage.phase = "transferring";
      send("ROOM_TRANSFER", {});
    },
    cancel: () => end("Sailing paused. Reconnect, then choose your destination again."),
  };
}

/** The crew, when nobody but this captain belongs to it. */
function loneCrew({ flotillas }: GameState, crewId: string, ownerId: string): Flotilla | undefined {
  const crew = flotillas.find(({ id }) => id === crewId);
  const [member] = crew?.members ?? [];
  const isLone = crew?.members.length === 1 && member.accountId === ownerId && member.connected;
  return isLone && crew.captainId === ownerId ? crew : undefined;
}
