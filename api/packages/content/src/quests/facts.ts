import { STARTER_ISLAND_DRAGONS } from "../dragons/roster";
import { deepFreeze } from "../table";

export interface NpcFactKeys {
  met: string;
  /** How well the player and the creature know each other, a number. */
  stage: string;
}

export function npcFactKeys(id: string): NpcFactKeys {
  return { met: `npc.${id}.met`, stage: `npc.${id}.stage` };
}

/** The friendly dragon has facts of its own. */
export const STARTER_DRAGON_FACTS = deepFreeze({
  dragonMet: "dragon.tideglow_met",
  dragonBefriended: "dragon.tideglow_befriended",
});

const ROAMING_DRAGONS = STARTER_ISLAND_DRAGONS.slice(1);

/** `brinecrestMet`, `brinecrestStage` and so on, of the dragons that roam. */
export const DRAGON_NPC_FACT_KEYS: Readonly<Record<string, string>> = deepFreeze(
  Object.fromEntries(
    ROAMING_DRAGONS.flatMap(({ id, slug }) => {
      const { met, stage } = npcFactKeys(id);
      return [
        [`${slug}Met`, met],
        [`${slug}Stage`, stage],
      ];
    }),
  ),
);

/** The facts that credit the steps of stories. */
export const QUEST_FACT_KEYS = deepFreeze({
  shorelineObserved: "shoreline.observed",
  houseBuilt: "maker.house_built",
  workshopBuilt: "maker.workshop_built",
  machineReady: "maker.machine_ready",
  usefulWork: "maker.useful_work",
  labyrinthCleared: "labyrinth.cleared",
  observatoryPrepared: "observatory.prepared",
  observatoryLaunched: "observatory.launched",
  observatoryEntered: "observatory.entered",
  observatoryCompleted: "observatory.completed",
  ...STARTER_DRAGON_FACTS,
  ...DRAGON_NPC_FACT_KEYS,
});
