import type { GameState } from "@brindova/protocol/gameState";
import { builtStructures, ownStructures } from "../hudState";

/** How far a newcomer has come. */

export const MILESTONE_TOASTS: ReadonlyMap<number, string> = new Map([
  [2, "Milestone Complete: House site staked! Deliver Wood & Stone to finish your House."],
  [3, "Your House is built · stand beside it and mount a free starter heart in Build."],
  [4, "Heart mounted · finish your Lantern and explore the relay inside your House."],
  [5, "Compass installed · your coastal skiff is ready for the Observatory."],
  [6, "Workshop pavilion built · walk up to a machine bay to build your Workbench."],
  [7, "Workbench ready · stand beside it to craft tools."],
]);

export function onboardingStage(game: GameState): number {
  const { openWorld, homeBuilt, tutorial, assembly } = game.you;
  if (!openWorld) return 0;
  if (!homeBuilt) return ownStructures(game).some(({ complete }) => complete === false) ? 2 : 1;
  if (!tutorial.complete) return assembly ? 4 : 3;
  const workshop = builtStructures(game).find(({ templateId }) => templateId === "WORKSHOP");
  if (!workshop) return 5;
  return workshop.machines?.includes("MACHINE_WORKBENCH") ? 7 : 6;
}

interface HintCase {
  applies(game: GameState): boolean;
  hints: readonly [string, string, string];
}

const TUTORIAL_HINTS: readonly HintCase[] = [
  {
    applies: ({ you }) => Boolean(you.openWorld) && !you.homeBuilt,
    hints: [
      "Pick up Wood and Stone with empty hands.",
      "Open Build, choose House, and use the preview to place it.",
      "Return with materials and finish each building stage. You earn tools later.",
    ],
  },
  {
    applies: ({ you }) => you.assembly !== null && you.tutorial.relay,
    hints: [
      "Operate the crossing apparatus and recover the Wayfinder Compass.",
      "Install it at the House pedestal; the saved milestone survives reconnects.",
      "Then meet at the physical coastal skiff; every Group member chooses Ready.",
    ],
  },
  {
    applies: ({ you }) => you.assembly !== null,
    hints: [
      "Finish a Lantern beside your House, then step inside.",
      "Tap the coastal relay to attune its free solo apparatus.",
      "Your mounted heart and the relay open the Compass crossing.",
    ],
  },
  {
    applies: () => true,
    hints: [
      "Stand beside your completed House and open Build.",
      "Mount one free Grove, Gale or Glow starter heart on your actual House.",
      "Each installed heart supplies its owner’s independent contribution.",
    ],
  },
];

export function tutorialHints(game: GameState): readonly string[] {
  return TUTORIAL_HINTS.find(({ applies }) => applies(game))?.hints ?? [];
}
