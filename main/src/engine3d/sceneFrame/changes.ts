import type {
  CritterRenderRecord,
  LootRenderRecord,
  NodeRenderRecord,
  StructureRenderRecord,
} from "../renderState";

/**
 * Notices when a list differs from what it was, without making anything as long as it does not: it runs for every list
 * on every display frame.
 */
export class ListWatch<Item extends object> {
  readonly #isSame: (a: Item, b: Item) => boolean;
  /** Copies: a scene may change its records in place. */
  #kept: readonly Item[] = [];
  #revision = 0;
  #told = -1;

  constructor(isSame: (a: Item, b: Item) => boolean) {
    this.#isSame = isSame;
  }

  /** Rises with every change. */
  get revision(): number {
    return this.#revision;
  }

  get items(): readonly Item[] {
    return this.#kept;
  }

  /** Only the first ones count, up to the limit. */
  look(items: readonly Item[], limit: number): void {
    const count = Math.min(items.length, limit);
    if (this.#isUnchanged(items, count)) return;
    this.#kept = items.slice(0, count).map((item) => ({ ...item }));
    this.#revision++;
  }

  /** Whether there is something to tell, which then counts as told. */
  takeNews(): boolean {
    const isNews = this.#told !== this.#revision;
    this.#told = this.#revision;
    return isNews;
  }

  /** The same items mean something else now. */
  renew(): void {
    this.#revision++;
  }

  /** The same list has to be told again. */
  forget(): void {
    this.#told = -1;
  }

  #isUnchanged(items: readonly Item[], count: number): boolean {
    const kept = this.#kept;
    if (count !== kept.length) return false;
    for (let index = 0; index < count; index++) {
      if (!this.#isSame(items[index], kept[index])) return false;
    }
    return true;
  }
}

const { round } = Math;

export function isSameNode(a: NodeRenderRecord, b: NodeRenderRecord): boolean {
  return (
    a.id === b.id &&
    round(a.x) === round(b.x) &&
    round(a.y) === round(b.y) &&
    a.resource === b.resource &&
    a.sourceId === b.sourceId &&
    a.harvestable === b.harvestable &&
    a.stage === b.stage &&
    a.remaining === b.remaining
  );
}

export function isSameLoot(a: LootRenderRecord, b: LootRenderRecord): boolean {
  return (
    a.id === b.id &&
    round(a.x) === round(b.x) &&
    round(a.y) === round(b.y) &&
    a.kind === b.kind &&
    a.key === b.key
  );
}

export function isSameCritter(a: CritterRenderRecord, b: CritterRenderRecord): boolean {
  return a.id === b.id && a.kind === b.kind && round(a.x) === round(b.x) && round(a.y) === round(b.y);
}

export function isSameStructure(a: StructureRenderRecord, b: StructureRenderRecord): boolean {
  return (
    a.id === b.id &&
    a.templateId === b.templateId &&
    round(a.x) === round(b.x) &&
    round(a.y) === round(b.y) &&
    a.rotation === b.rotation &&
    a.complete === b.complete &&
    a.stage === b.stage &&
    a.tier === b.tier &&
    a.publicCraft === b.publicCraft &&
    a.name === b.name &&
    a.cropId === b.cropId &&
    a.cropStage === b.cropStage &&
    a.watered === b.watered &&
    a.cloche === b.cloche &&
    a.contribution === b.contribution &&
    a.contributionBranch === b.contributionBranch &&
    a.guildPalette === b.guildPalette &&
    a.regionalFitting === b.regionalFitting &&
    a.waygateDiscovered === b.waygateDiscovered &&
    a.waygateArchetype === b.waygateArchetype &&
    a.upperStoreys === b.upperStoreys &&
    a.basementDepth === b.basementDepth &&
    a.hasUnread === b.hasUnread &&
    a.lookoutPlanted === b.lookoutPlanted &&
    isSameRecord(a.machines, b.machines) &&
    isSameRecord(a.houseAppearance, b.houseAppearance) &&
    isSameRecord(a.cultivation, b.cultivation) &&
    isSameRecord(a.pavilion, b.pavilion) &&
    isSameRecord(a.wayboardFittings, b.wayboardFittings)
  );
}

function isSameRecord(a: unknown, b: unknown): boolean {
  return a === b || JSON.stringify(a) === JSON.stringify(b);
}
