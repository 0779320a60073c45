import { randomUUID } from "node:crypto";
import { CRAFT_QUARTER_BUILDINGS, PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import { type ResourceNode, resourceNodesAround } from "@brindova/content/resource-nodes";
import { regenerateVitals } from "@brindova/content/stats/vitals";
import { planeDistance } from "@brindova/rules/game/tiles";
import { legacyResourceCounts } from "@brindova/rules/inventory/index";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import type { GroundGoods } from "@brindova/rules/play/ground";
import type { Outcome } from "@brindova/rules/play/player";
import type { ResourceNodeRecord } from "@brindova/rules/play/regrowth";
import type { Account } from "../accounts/records";
import type { Store } from "../store";
import { goodsOf, type LivePlayer, livePlayer, newPlayerRecord } from "./players";
import { Portals } from "./portals";
import type { GroundItem, PlacedStructure, WorldRecord } from "./records";

export const TICK_MS = 100;
const SECOND_MS = 1000;

/** The one room that all players share. */
export const ROOM_ID = "b5d52f4e-9b7c-4f0e-8a25-6d1f0c9e7a11";

/** The world and everybody in it. One thread changes it, so nothing here waits. */
export class World {
  readonly record: WorldRecord;
  readonly epoch: number;
  readonly players = new Map<string, LivePlayer>();
  readonly portals = new Portals();
  /** Counts up as long as the server runs. */
  tick = 0;
  readonly #store: Store;
  #structures: readonly PlacedStructure[];
  #sinceRecovery = 0;

  constructor(store: Store) {
    this.#store = store;
    this.record = store.state.world;
    this.epoch = store.state.epoch;
    this.#structures = this.#allStructures();
  }

  /** What everybody has built, and the public quarter. A new list whenever it changes. */
  get structures(): readonly PlacedStructure[] {
    return this.#structures;
  }

  enter(account: Account): LivePlayer {
    const { players } = this.record;
    // What a world saved by an older server lacks is filled in.
    const known = players[account.id];
    players[account.id] = Object.assign(known ?? {}, { ...newPlayerRecord(account), ...known });
    const player = this.players.get(account.id) ?? livePlayer(account, players[account.id]);
    this.players.set(account.id, player);
    this.changed();
    return player;
  }

  leave(accountId: string): void {
    this.players.delete(accountId);
  }

  forget(accountId: string): void {
    this.leave(accountId);
    delete this.record.players[accountId];
    this.record.structures = this.record.structures.filter(({ ownerId }) => ownerId !== accountId);
    this.structuresChanged();
  }

  changed(): void {
    this.#store.save();
  }

  structuresChanged(): void {
    this.#structures = this.#allStructures();
    this.changed();
  }

  structure(id: string): PlacedStructure | undefined {
    return this.#structures.find((structure) => structure.id === id);
  }

  homeOf(accountId: string): PlacedStructure | undefined {
    return this.record.structures.find(
      ({ templateId, ownerId, complete }) => templateId === "CABIN" && complete && ownerId === accountId,
    );
  }

  /** What somebody owns and has finished. */
  builtBy(accountId: string): PlacedStructure[] {
    return this.record.structures.filter(({ ownerId, complete }) => complete && ownerId === accountId);
  }

  hasBuilt(templateId: string): boolean {
    return this.#structures.some((structure) => structure.templateId === templateId && structure.complete);
  }

  node(id: string, { x, y }: { x: number; y: number }): ResourceNode | undefined {
    return resourceNodesAround(x, y, 1).find((node) => node.id === id);
  }

  nodeRecord(nodeId: string): ResourceNodeRecord | undefined {
    return this.record.nodes.find(({ _id }) => _id === nodeId);
  }

  keepNodeRecord(nodeId: string, record: ResourceNodeRecord | undefined): void {
    this.record.nodes = this.record.nodes.filter(({ _id }) => _id !== nodeId);
    if (record) this.record.nodes.push(record);
    this.changed();
  }

  layOnGround(goods: GroundGoods, { x, y }: { x: number; y: number }): GroundItem {
    const item: GroundItem = { id: randomUUID(), ...goods, x: Math.round(x), y: Math.round(y) };
    this.record.groundItems.push(item);
    this.changed();
    return item;
  }

  goodsOf(player: LivePlayer) {
    return goodsOf(player, this.homeOf(player.account.id) !== undefined);
  }

  /** Takes over what a rule answered, and gives the words that the player reads. */
  apply(player: LivePlayer, outcome: Outcome | undefined): string | undefined {
    if (outcome?.changes) {
      Object.assign(player.record, outcome.changes);
      player.record.stateVersion++;
      this.changed();
    }
    return outcome?.notice?.text;
  }

  tell(player: LivePlayer, text: string, forMs = 4000): void {
    player.notice = { text, until: Date.now() + forMs };
  }

  countsOf(player: LivePlayer) {
    return legacyResourceCounts(player.record.bag);
  }

  advance(ms: number): void {
    this.tick++;
    for (const player of this.players.values()) this.#advanceWork(player, ms);
    this.#sinceRecovery += ms;
    if (this.#sinceRecovery < SECOND_MS) return;
    this.#sinceRecovery -= SECOND_MS;
    for (const player of this.players.values()) recover(player);
  }

  #advanceWork(player: LivePlayer, ms: number): void {
    const { work, record } = player;
    if (!work) return;
    const isAway = planeDistance(record.position, work.place) > work.reach;
    if (isAway || work.advance(ms)) {
      player.work = null;
      record.stateVersion++;
    }
  }

  #allStructures(): readonly PlacedStructure[] {
    return [...PUBLIC_STRUCTURES, ...this.record.structures];
  }
}

const PUBLIC_STRUCTURES: readonly PlacedStructure[] = CRAFT_QUARTER_BUILDINGS.map(
  ({ id, templateId, x, y, rotation, version }) => ({
    ...{ id, templateId, x, y, rotation, version, ownerId: PUBLIC_OWNER_ID, ownerName: "Craft Quarter" },
    ...{ paid: { Vurozore: 0, Vudadorov: 0 }, paidStone: 0, workMs: 0, buildTimeMs: 0, complete: true },
    required: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 },
  }),
);

/** Free for everybody. */
export function isPublic({ ownerId }: Pick<PlacedStructure, "ownerId">): boolean {
  return ownerId === PUBLIC_OWNER_ID;
}

/** A second of rest. Who has just run gets no breath back yet. */
function recover(player: LivePlayer): void {
  const { record, account } = player;
  const { charStats, bag, knowledge, surface } = record;
  const now = Date.now();
  const { stats, changed } = regenerateVitals(charStats, account.specialization, bag, {
    ...{ ticks: 1, now, inSanctuary: Boolean(surface), knowledge },
  });
  if (!changed) return;
  const isSpent = now - player.lastSprintAt < getLocomotionTuning().sprintRegenCooldownMs;
  record.charStats = isSpent ? { ...stats, stamina: charStats.stamina } : stats;
}
