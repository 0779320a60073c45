import { CRAFT_QUARTER_BUILDINGS, PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { Done } from "@brindova/rules/play/player";
import type { Account } from "../accounts/records";
import type { Files } from "../files";
import type { Store } from "../store";
import { teamOf } from "./crew";
import { GATES } from "./gates";
import { guarded } from "./guarded";
import { hearthFor } from "./guild";
import { journalled } from "./journal";
import { type Names, namesOf } from "./names";
import { type Offers, offersOf } from "./offers";
import { goodsOf, type LivePlayer, livePlayer, newPlayerRecord, takeAshore } from "./players";
import { PUBLIC_HALL } from "./publicHall";
import type { PlacedStructure, PlayerRecord, WorldRecord } from "./records";
import type { Ground, Subject } from "./subject";
import { unsaved } from "./unsaved";

export const TICK_MS = 100;
const SECOND_MS = 1000;
/** What a page must show that has only begun to load. */
export const LOADING_MS = 20_000;

/** One round of snapshots. What `unsaved` makes of it is made once for all players. */
export interface Moment {
  readonly world: World;
}

/** What an action has done, to what only the server keeps of a player too. */
export type Changes = Pick<Done, "notice"> & { changes?: Partial<PlayerRecord> };

/**
 * The players, what stands on the land, and the clock. All else is with the subjects. One thread changes the world, so
 * nothing here waits.
 */
export class World {
  readonly record: WorldRecord;
  readonly epoch: number;
  readonly offers: Offers;
  /** Who is here now, by account. */
  readonly players = new Map<string, LivePlayer>();
  moment: Moment = { world: this };
  /** A new function whenever somebody takes another name: what `unsaved` makes of it may hold names. */
  nameOf = this.#namesNow();
  /** Counts up as long as the server runs. */
  tick = 0;
  readonly #store: Store;
  #structures: readonly PlacedStructure[];
  /** The public buildings, with what players have added to them. */
  #quarter: readonly PlacedStructure[];
  #sinceSecond = 0;

  constructor(store: Store, subjects: readonly Subject[]) {
    this.#store = store;
    this.offers = offersOf(subjects);
    const { world, accounts, epoch } = store.state;
    this.epoch = epoch;
    // What a world saved by an older server lacks is filled in.
    this.record = Object.assign(world, ...subjects.map(({ newWorld }) => newWorld?.()), { ...world });
    for (const account of accounts) {
      const known = world.players[account.id];
      if (known) Object.assign(known, { ...newPlayerRecord(account, subjects, known.position), ...known });
    }
    const { quarter = {} } = this.record;
    this.#quarter = PUBLIC_STRUCTURES.map((station) => ({ ...station, ...quarter[station.id] }));
    this.#structures = [...this.town, ...this.record.structures];
    for (const { opened } of subjects) opened?.(this);
  }

  /** What everybody has built, the public quarter and the World Gateways. A new list whenever it changes. */
  get structures(): readonly PlacedStructure[] {
    return this.#structures;
  }

  /** What no player has built: the World Gateways and the public quarter. */
  get town(): readonly PlacedStructure[] {
    return [...GATES, ...this.#quarter];
  }

  enter(account: Account): LivePlayer {
    const player = this.playerOf(account);
    this.players.set(account.id, player);
    // What is not saved, such as a labyrinth, is gone after a new start, and for whoever lost the connection there.
    if (player.record.room && !this.groundOf(player)) {
      takeAshore(player);
      for (const { takenAshore } of this.offers.subjects) takenAshore?.(this, player);
    }
    return player;
  }

  /** Brings in somebody whom no page plays. Nothing where a player has the name. */
  admit(account: Account): LivePlayer | undefined {
    const { accounts } = this.#store.state;
    const wanted = account.username.toLowerCase();
    const known = accounts.find(({ username }) => username.toLowerCase() === wanted);
    if (known && known.id !== account.id) return undefined;
    if (!known) accounts.push(account);
    return this.enter(known ?? account);
  }

  /** What somebody walks on who is neither on land nor in a house. */
  groundOf(player: LivePlayer): Partial<Ground> | undefined {
    for (const { ground } of this.offers.subjects) {
      const found = ground?.(this, player);
      if (found) return found;
    }
    return undefined;
  }

  leave(accountId: string): void {
    this.players.delete(accountId);
  }

  /** Whoever owns the account, here or away. Asking for somebody does not bring them here. */
  playerOf(account: Account): LivePlayer {
    const here = this.players.get(account.id);
    if (here) return here;
    const known = this.record.players[account.id];
    if (known) return livePlayer(account, known);
    const { subjects } = this.offers;
    const newcomer = livePlayer(account, newPlayerRecord(account, subjects));
    this.record.players[account.id] = newcomer.record;
    for (const { welcome } of subjects) welcome?.(this, newcomer);
    this.changed();
    return newcomer;
  }

  /** The same by the account's id. */
  playerWith(accountId: string): LivePlayer | undefined {
    const { accounts } = this.#store.state;
    const account = this.players.get(accountId)?.account ?? accounts.find(({ id }) => id === accountId);
    return account && this.playerOf(account);
  }

  /** The same by the name with which somebody signs in, as players write it: with or without the @ before it. */
  playerNamed(name: string): LivePlayer | undefined {
    const wanted = name.trim().replace(/^@/, "").toLowerCase();
    const account = this.#store.state.accounts.find(({ username }) => username.toLowerCase() === wanted);
    return account && this.playerOf(account);
  }

  /** Somebody has another name, or none any more. */
  renamed(): void {
    this.nameOf = this.#namesNow();
    this.changed();
  }

  #namesNow(): Names {
    return namesOf(() => this.#store.state.accounts);
  }

  forget(accountId: string): void {
    this.leave(accountId);
    for (const { forget } of this.offers.subjects) forget?.(this, accountId);
    this.remove(this.ownedBy(accountId));
    delete this.record.players[accountId];
    this.renamed();
  }

  get files(): Files {
    return this.#store.files;
  }

  changed(): void {
    this.#store.save();
  }

  /** For an answer that waits until what it tells is kept, while the world goes on. Fails when it can't be saved. */
  confirm(): Promise<void> {
    return this.#store.confirm();
  }

  /** For what must outlive the answer that follows. */
  saveNow(): void {
    this.#store.saveNow();
  }

  /** New buildings and sites. */
  add(...structures: PlacedStructure[]): void {
    this.#build([...this.record.structures, ...structures]);
  }

  remove(structures: readonly PlacedStructure[]): void {
    const gone = new Set(structures.map(({ id }) => id));
    this.#build(this.record.structures.filter(({ id }) => !gone.has(id)));
    for (const { removed } of this.offers.subjects) {
      for (const structure of structures) removed?.(this, structure);
    }
  }

  /** Puts a changed record in the place of a building's old one: nobody changes one in place. */
  rebuild(structure: PlacedStructure, changes: Partial<PlacedStructure>): PlacedStructure {
    const next = { ...structure, ...changes };
    const renewed = (other: PlacedStructure) => (other.id === structure.id ? next : other);
    if (isPublic(structure)) {
      const { quarter = {} } = this.record;
      this.record.quarter = { ...quarter, [structure.id]: { ...quarter[structure.id], ...changes } };
      this.#quarter = this.#quarter.map(renewed);
    }
    this.#build(this.record.structures.map(renewed));
    return next;
  }

  /** From now on the building is in use. It goes behind all others: the House that was finished first stays the home. */
  finish(site: PlacedStructure): PlacedStructure {
    const building = { ...site, complete: true };
    this.#build([...this.record.structures.filter(({ id }) => id !== site.id), building]);
    for (const { finished } of this.offers.subjects) finished?.(this, building);
    return building;
  }

  structure(id: string): PlacedStructure | undefined {
    return byId(this.#structures).get(id);
  }

  homeOf(accountId: string): PlacedStructure | undefined {
    return this.ownedBy(accountId).find(({ templateId, complete }) => templateId === "CABIN" && complete);
  }

  /** Buildings and sites. */
  ownedBy(accountId: string): readonly PlacedStructure[] {
    return byOwner(this.#structures).get(accountId) ?? [];
  }

  /** What somebody owns and has finished. */
  builtBy(accountId: string): PlacedStructure[] {
    return this.ownedBy(accountId).filter(({ complete }) => complete);
  }

  goodsOf(player: LivePlayer) {
    const hasHome = this.homeOf(player.account.id) !== undefined;
    const team = teamOf(this, player.record);
    return { ...goodsOf(player, hasHome), team, hearth: hearthFor(this.record, player.record) };
  }

  /** Takes over what a rule answered, and gives the words that the player reads. */
  apply(player: LivePlayer, outcome: Changes | undefined): string | undefined {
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

  advance(ms: number): void {
    this.tick++;
    for (const player of this.players.values()) this.#advanceWork(player, ms);
    for (const { everyTick } of this.offers.subjects) {
      if (everyTick) guarded("A tick", () => everyTick(this, ms));
    }
    this.#sinceSecond += ms;
    if (this.#sinceSecond < SECOND_MS) return;
    this.#sinceSecond -= SECOND_MS;
    for (const { everySecond } of this.offers.subjects) {
      if (everySecond) guarded("A second", () => everySecond(this));
    }
  }

  #advanceWork(player: LivePlayer, ms: number): void {
    const { work, record } = player;
    if (!work) return;
    const isAway = planeDistance(record.position, work.place) > work.reach;
    const advance = () =>
      journalled(player, work.power === "SALVAGE" ? "gathering" : "building", () => work.advance(ms));
    if (isAway || guarded("Work", advance) !== false) {
      player.work = null;
      record.stateVersion++;
    }
  }

  #build(structures: PlacedStructure[]): void {
    this.record.structures = structures;
    this.#structures = [...this.town, ...structures];
    this.changed();
  }
}

type Structures = readonly PlacedStructure[];

const byId = unsaved((structures: Structures) => new Map(structures.map((one) => [one.id, one])));
const byOwner = unsaved((structures: Structures) => {
  const owners = new Map<string, PlacedStructure[]>();
  for (const structure of structures) {
    const owned = owners.get(structure.ownerId);
    if (owned) owned.push(structure);
    else owners.set(structure.ownerId, [structure]);
  }
  return owners;
});

const PUBLIC_STRUCTURES: readonly PlacedStructure[] = [...CRAFT_QUARTER_BUILDINGS, PUBLIC_HALL].map(
  ({ id, templateId, x, y, rotation, version, ...more }) => ({
    id,
    templateId,
    x,
    y,
    rotation,
    version,
    ownerId: PUBLIC_OWNER_ID,
    ownerName: "Craft Quarter",
    paid: { Vurozore: 0, Vudadorov: 0 },
    paidStone: 0,
    workMs: 0,
    buildTimeMs: 0,
    complete: true,
    required: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 },
    ...("communityHall" in more && { communityHall: more.communityHall }),
  }),
);

/** Free for everybody. */
export function isPublic({ ownerId }: Pick<PlacedStructure, "ownerId">): boolean {
  return ownerId === PUBLIC_OWNER_ID;
}
