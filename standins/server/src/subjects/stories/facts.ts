import { MODULE_KINDS } from "@brindova/content/cabin";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import type { ItemId } from "@brindova/content/items/ids";
import { QUEST_FACT_KEYS as FACTS, npcFactKeys } from "@brindova/content/quests/facts";
import type { QuestFacts } from "@brindova/content/quests/types";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { bondWith } from "../dragons/bonds";

declare module "../../world/records" {
  interface PlayerRecord {
    /** What the player has done for good, by fact key. */
    deeds: string[];
    /** The player has stood at the tide line and looked. */
    shoreObserved: boolean;
  }
}

/** Facts that nothing else in the record tells. Each subject reports its own. */
type Deed =
  | "usefulWork"
  | "labyrinthCleared"
  | "observatoryPrepared"
  | "observatoryLaunched"
  | "observatoryEntered"
  | "observatoryCompleted";

/** Remembers for the stories that a player has done something. */
export function rememberDeed(world: World, { record }: LivePlayer, deed: Deed): void {
  const fact = FACTS[deed];
  if (record.deeds.includes(fact)) return;
  record.deeds = [...record.deeds, fact];
  world.changed();
}

/** A fitting holds something up as soon as whoever ordered it has it. */
export function rememberOrder(world: World, maker: LivePlayer, itemId: ItemId): void {
  if (MODULE_KINDS.some((kind) => kind === itemId)) rememberDeed(world, maker, "usefulWork");
}

/** What a player's stories are credited by. The public workshops of this world always stand and have their machines. */
export function factsOf(world: World, { record, account }: LivePlayer): Record<string, boolean> & QuestFacts {
  const friendship = bondWith(record, STARTER_DRAGON.id).stage;
  return {
    ...Object.fromEntries(record.deeds.map((fact) => [fact, true])),
    [FACTS.shorelineObserved]: record.shoreObserved,
    [FACTS.houseBuilt]: world.homeOf(account.id) !== undefined,
    [FACTS.workshopBuilt]: true,
    [FACTS.machineReady]: true,
    [FACTS.dragonMet]: friendship >= 1,
    [FACTS.dragonBefriended]: friendship >= 2,
    ...Object.fromEntries(
      STARTER_ISLAND_DRAGONS.slice(1).flatMap(({ id }) => {
        const { stage } = bondWith(record, id);
        const { met, stage: stageKey } = npcFactKeys(id);
        return [
          [met, stage > 0],
          [stageKey, stage],
        ];
      }),
    ),
  };
}
