/*
 * Moves six accounts at random through one test world and throws, with the latest log lines, as
 * soon as one of its rules is broken. A step notes the state of all who are present, lets one of
 * them do a deed that suits their whereabouts, passes some time and compares. Exploring and coming
 * home use some of the same deeds towards an aim. A deed may replace the world and with it the
 * player objects, so whoever must be found again later is known by account id.
 */
import { randomUUID } from "node:crypto";
import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { cellAt } from "@brindova/content/world-geography/tiles";
import { DRIFTLINE_ANCHOR, type Point, pointDistance } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { clearOfAdventureSite } from "@brindova/rules/game/adventure-sites";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "@brindova/server/refusal";
import { memberOf } from "@brindova/server/subjects/caves/runs";
import {
  beginExpedition,
  type ExpeditionKind,
  expeditionOf,
  freeSpot,
  REWARD,
} from "@brindova/server/subjects/expeditions/expedition";
import { settle } from "@brindova/server/subjects/formation/plots";
import { raise } from "@brindova/server/subjects/headStart";
import { goodsOfPlayer } from "@brindova/server/testing/goods";
import { act, ask, emptyWorld, join, pass, restarted, seen } from "@brindova/server/testing/worlds";
import { comeBack } from "@brindova/server/world/aside";
import { areApart } from "@brindova/server/world/blocks";
import { movePlayer } from "@brindova/server/world/movement";
import { type LivePlayer, outdoorPoint } from "@brindova/server/world/players";
import { vi } from "vitest";
import { Chance, connect, connected } from "./lives";

const MONTH_MS = 30 * 86_400_000;
const COMPASS = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };
/**
 * Eight headings in radians, an eighth of a turn apart: the entry for 2 is half of pi, a quarter
 * turn.
 */
const DIRECTIONS = [0, 1, 2, 3, 4, 5, 6, 7].map((eighth) => (eighth * Math.PI) / 4);
/** From there one walks home. */
const NEAR_HOME = 17_000;
/**
 * Names of #deeds that disturb an exploration. comeBack stands here twice and is drawn 2 times in
 * 7.
 */
const MISHAPS = ["cut", "comeBack", "comeBack", "restart", "months", "leave", "invite"];
/** What leaves little time in the Observatory, or goes on with what somebody has begun. */
const URGENT = /^(?:bypass|release|coupling|socket|instrument|plant|mooring)/;
/** How far somebody may be set aside. */
const NEARBY = 700;

/**
 * Six people travel at random, alone and together: two have a House, two have none, and two live on the home islands. Lines
 * are cut, the server starts anew, months pass, Houses are closed and people blocked. After every step all can walk, nobody
 * was taken anywhere without a yes or stays where they aren't welcome, and their goods are there.
 */
export class Journeys {
  /** The latest steps, for whoever looks for a fault. */
  readonly log: string[] = [];
  /** How many commands were carried out. */
  done = 0;
  readonly #chance: Chance;
  #world = emptyWorld();
  readonly #travellers: string[];
  /** Who has said yes to go somewhere, and has not been taken along since. */
  readonly #willing = new Set<string>();

  constructor(seed: number) {
    this.#chance = new Chance(seed);
    // The index keeps the names apart: house0, house1, bare2, and so on to island5.
    this.#travellers = ["house", "house", "bare", "bare", "island", "island"].map((kind, index) => {
      const player = join(this.#world, `${kind}${index}`);
      Object.assign(player.record, { tutorial: COMPASS, homePrivacy: "public" });
      if (kind === "house") raise(this.#world, player, "CABIN");
      if (kind === "island") settle(this.#world, player);
      ask(this.#world, player, "POST /v1/social/preferences", { shareLocation: true });
      return player.account.id;
    });
    // Code that calls Math.random now draws from the same seeded row as the deeds, so its luck
    // follows the seed too. The travellers have joined before this, and randomUUID is not covered.
    // testMonths restores it at the end.
    vi.spyOn(Math, "random").mockImplementation(this.#chance.next);
  }

  step(): void {
    // With nobody in the world there would be no one to draw, and one() would throw.
    if (this.#here.length === 0) this.#comeBack();
    const player = this.#chance.one(this.#here);
    // Kept by account id, because a new start makes new player objects.
    const before = new Map(this.#here.map((one) => [one.account.id, this.#stateOf(one)]));
    const name = this.#chance.one(this.#ideasOf(player));
    this.log.push(`${player.account.username}: ${name}`);
    this.#deeds[name](player);
    // Between 200 and 1699 milliseconds.
    pass(this.#world, 200 + this.#chance.below(1500));
    for (const one of this.#here) {
      // Whoever acted may go anywhere by their own deed and isn't compared, nor is anyone who has
      // just come in. After a new start the objects differ, so then the one who acted is compared
      // as well.
      const known = one === player ? undefined : before.get(one.account.id);
      // This has to come before #requireFree, which really moves the player.
      if (known) this.#compare(one, known, this.#stateOf(one));
      if (!one.record.skiff) this.#requireFree(one);
      this.#requireWelcome(one);
      seen(this.#world, one);
    }
  }

  /** By what the page offers. */
  comeHome(): void {
    for (const player of this.#here) {
      const { account, record } = player;
      if (record.island) continue;
      // Each condition is read when its turn comes, so someone whom one way out leads into a later
      // case of this list is still brought on from there.
      if (record.surface) this.#use(player, "cabin-exit");
      if (memberOf(player)) this.#tell(player, "MAZE_LEAVE", {});
      if (record.skiff) this.#use(player, "skiff-home");
      if (expeditionOf(this.#world, player)) this.#tell(player, "EXPEDITION_LEAVE", {});
      const house = this.#world.homeOf(account.id);
      // Without a House, the anchor counts as home.
      const home = house ? structureDoor(house).door : DRIFTLINE_ANCHOR;
      // A function, because it must read the record anew after each portal and walk. Being in a
      // room or a House counts as away at any distance.
      const isAway = () => record.room || record.surface || pointDistance(record.position, home) > NEAR_HOME;
      // Up to nine portals. When one fails, 20 steps in a random direction give the next another
      // spot to open on.
      for (let tries = 0; tries < 9 && isAway(); tries++) {
        this.#deeds.portal(player);
        if (isAway()) this.#walk(player, this.#chance.one(DIRECTIONS), 20);
      }
      // No portal opens for a swimmer far out, who comes ashore first.
      const isAshore = isWalkableAt(record.position.x, record.position.y);
      if (isAway() && isAshore) this.#fail(player, "can't come home");
    }
  }

  /** Those of the open land work through an isle, whatever happens to them meanwhile. In the end each has its reward once. */
  explore(kind: ExpeditionKind): void {
    // Each call brings back one who is missing, so this ends when all six are there.
    while (this.#here.length < this.#travellers.length) this.#comeBack();
    this.comeHome();
    const crew = this.#here.filter(({ record }) => !record.island);
    // Crowns are noted before the journey and by id, since the player objects may be replaced on
    // the way.
    const had = crew.map(({ account, record }) => ({ id: account.id, crowns: record.charStats.coins }));
    beginExpedition(this.#world, crew, kind);
    // Read only after the expedition has begun. This room tells who is still there, and under it
    // the encounter is found in the record.
    const place = crew[0].room;
    // Nine steps in ten do some work and the tenth is a mishap. If nobody is left in the room,
    // someone who is away comes back first. More than 3000 steps count as an isle without an end.
    for (let step = 0; !this.#world.record.expeditions[place].encounter.closed; step++) {
      const there = this.#here.filter(({ room }) => room === place);
      if (there.length === 0) this.#comeBack();
      else if (step > 3000) this.#fail(there[0], `finds no end of the ${kind}`);
      else if (this.#chance.next() < 0.9) this.#work(this.#chance.one(there));
      else this.#deeds[this.#chance.one(MISHAPS)](this.#chance.one(there));
    }
    for (const { id, crowns } of had) {
      const player = this.#world.playerWith(id)!;
      // It must match exactly, so a missing reward fails as well as a double one. If the reward
      // were 50, someone with 20 would need 70, and neither 20 nor 120 would pass.
      if (player.record.charStats.coins !== crowns + REWARD.coins) this.#fail(player, "has another reward");
    }
  }

  #work(player: LivePlayer): void {
    const { targets, encounter } = seen(this.#world, player);
    const urgent = targets.filter(({ id }) => URGENT.test(id));
    // Half of the time only the urgent targets are drawn from, if there are such. Otherwise it is
    // all targets, the urgent ones included, so none is left out for good.
    const { id, x, y } = this.#chance.one(this.#chance.next() < 0.5 && urgent.length > 0 ? urgent : targets);
    const place = freeSpot(this.#world, expeditionOf(this.#world, player)!, cellAt({ x, y }));
    // Where the encounter doesn't leave the spot clear, the try is given up. It uses up a step of
    // the exploration, but no time passes.
    if (!clearOfAdventureSite(place, encounter!)) return;
    player.record.position = place;
    const power = id === "instrument" ? ({ power: "Wakeglass", use_relay: true } as const) : {};
    this.#tell(player, "INTERACT_START", { target_id: id, ...power });
    pass(this.#world, 3100);
  }

  /**
   * A name that is repeated is drawn more often, and each must be a key of #deeds. In a boat there
   * are 18 entries, the 11 usual ones with 3 of sail and 4 of land, so land comes up 4 times in
   * 18.
   */
  #ideasOf(player: LivePlayer): readonly string[] {
    const { record } = player;
    const always = [
      ...["invite", "invite", "leave", "visit", "cut", "comeBack", "comeBack", "restart", "months"],
      ...["block", "openHouse"],
    ];
    if (memberOf(player)) return always;
    if (record.skiff) return [...always, "sail", "sail", "sail", "land", "land", "land", "land"];
    if (record.island) return [...always, "moor", "moor", "unmoor"];
    if (record.surface) return [...always, "goOut", "yes"];
    const ashore = ["board", "board", "yes", "yes", "cave", "gateway", "portal", "enter", "build"];
    return expeditionOf(this.#world, player) ? always : [...always, ...ashore];
  }

  readonly #deeds: Readonly<Record<string, (player: LivePlayer) => void>> = {
    invite: (player) => {
      const mate = this.#chance.one(this.#here);
      this.#tell(player, "DOCK_INVITE", { account_id: mate.account.id });
      const [invite] = seen(this.#world, mate).invites;
      // The mate may be the player themself, or the invitation may be refused, so there can be
      // none to accept.
      if (invite) this.#tell(mate, "DOCK_ACCEPT", { invite_id: invite.id });
    },
    leave: (player) => this.#tell(player, "FLOTILLA_LEAVE", {}),
    visit: (player) => {
      // ask throws its refusals, while act returns them as a status. Here a refusal is an ordinary
      // answer and is only logged; any other error ends the run.
      try {
        ask(this.#world, player, "POST /v1/world/visit", { account_id: this.#chance.one(this.#travellers) });
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        this.log.push(`  ${error}`);
      }
    },
    block: (player) => {
      const others = this.#travellers.filter((id) => id !== player.account.id);
      // One at a time: a block lasts, and in the end nobody would meet anybody.
      player.record.blocked = [];
      ask(this.#world, player, "POST /v1/blocks", { account_id: this.#chance.one(others) });
    },
    openHouse: (player) => {
      // Public is drawn half of the time, the other two a quarter each.
      const access = this.#chance.one(["private", "friends", "public", "public"]);
      ask(this.#world, player, "POST /v1/guilds/home-privacy", { actionId: randomUUID(), access });
    },
    yes: (player) => {
      const { flotillas, you } = seen(this.#world, player);
      const plan = flotillas.find(({ id }) => id === you.flotillaId)?.proposal;
      if (!plan) return;
      // Noted before the command is sent, so that the yes is known by the time anyone is moved. It
      // stays until #compare uses it up.
      this.#willing.add(player.account.id);
      this.#tell(player, "DESTINATION_READY", { proposal_id: plan.id });
    },

    board: (player) => {
      const boat = seen(this.#world, player).targets.find(({ id }) => id === "coastal-skiff");
      // The player is put beside the boat, at the place the page gives for it.
      if (boat) this.#use(player, boat.id, boat);
    },
    sail: (player) => {
      const { x, y } = this.#chance.one(Object.values(ANCHORAGES));
      this.#tell(player, "AUTOPILOT_SET", { target_x: x, target_y: y });
      pass(this.#world, 8000);
    },
    land: (player) => {
      const places = Object.entries(ANCHORAGES) as [keyof typeof ANCHORAGES, Point][];
      // An anchorage nearer than 300 is proposed. Out at sea there is none, and HARBOUR is
      // proposed instead.
      const here = places.find(([, place]) => planeDistance(player.record.position, place) < 300);
      this.#tell(player, "DESTINATION_PROPOSE", { destination: here?.[0] ?? "HARBOUR" });
      // All who are present are asked, but yes does nothing for those whose flotilla has no
      // proposal. The transfer must come last, after the proposal and the answers to it.
      for (const mate of this.#here) this.#deeds.yes(mate);
      this.#tell(player, "ROOM_TRANSFER", {});
    },
    cave: (player) => {
      const { id, x, y } = this.#chance.one(SEA_CAVE_ENTRANCES);
      this.#use(player, `tunnel-entrance:${id}`, { x: x + 100, y });
    },
    gateway: (player) => {
      const { id, arrivalX: x, arrivalY: y } = this.#chance.one(WORLD_WAYGATES);
      this.#use(player, `waygate:${id}`, { x, y });
      // The list is read after the first command was sent, and may not be empty then, since one()
      // throws on an empty list.
      this.#tell(player, "WAYGATE_TRAVEL", { target_waygate_id: this.#chance.one(player.record.waygates) });
    },
    portal: (player) => {
      this.#tell(player, "HOME_PORTAL_SUMMON", { access: "public" });
      const { targets } = seen(this.#world, player);
      // Other people's portals can be in view too, so the label must bear the player's own name,
      // and only the side on the field will do.
      const gate = targets.find(({ portal, label }) => portal?.side === "field" && isOf(player, label));
      if (gate) this.#use(player, gate.id, gate.portal!.approach);
    },
    enter: (player) => {
      const house = this.#world.structures.find(({ templateId }) => templateId === "CABIN");
      if (house) this.#use(player, `world-cabin:${house.id}`, structureDoor(house).door);
    },
    goOut: (player) => this.#use(player, "cabin-exit"),
    build: (player) => {
      const house = this.#world.homeOf(player.account.id);
      // A House with somebody inside is not pulled down. Without a House this compares with
      // undefined and may be true, but then it isn't looked at.
      const isVisited = this.#here.some(({ record }) => record.surface?.structureId === house?.id);
      if (house && !isVisited) this.#world.remove([house]);
      if (!house) raise(this.#world, player, "CABIN");
    },

    moor: (player) => {
      const { x, y } = this.#chance.one(HARBOUR_SHORE_LANDINGS);
      this.#tell(player, "AUTOPILOT_SET", { target_x: x, target_y: y });
      pass(this.#world, 8000);
    },
    unmoor: (player) => this.#tell(player, "SHORE_DOCK_RETRACT", {}),

    // Only the player in the world goes. The account can still be found by its id, which is how
    // #enter brings them back.
    cut: ({ account }) => this.#world.leave(account.id),
    comeBack: () => this.#comeBack(),
    restart: () => {
      // The ids must be gathered before the world is replaced, because #here looks into the
      // current one. About a fifth don't return at once, and wait for a comeBack.
      const here = this.#here.map(({ account }) => account.id);
      this.#world = restarted(this.#world);
      for (const id of here) if (this.#chance.next() < 0.8) this.#enter(id);
    },
    months: () => vi.setSystemTime(Date.now() + MONTH_MS),
  };

  get #here(): LivePlayer[] {
    return connected(this.#world, this.#travellers);
  }

  #comeBack(): void {
    const away = this.#travellers.filter((id) => !this.#world.players.has(id));
    if (away.length > 0) this.#enter(this.#chance.one(away));
  }

  #enter(accountId: string): void {
    // This is the imported comeBack, not the method of that name.
    comeBack(this.#world, connect(this.#world, accountId));
  }

  /**
   * A snapshot for #compare. Goods are one sum over all items, so a swap of one thing for another
   * isn't noticed. Crowns are left out, so spending them is no loss.
   */
  #stateOf(player: LivePlayer) {
    const goods = goodsOfPlayer(player.record).filter(({ what }) => what !== "Crowns");
    return {
      inWhat: this.#whatAround(player),
      place: { ...outdoorPoint(player) },
      goods: goods.reduce((sum, { qty }) => sum + qty, 0),
    };
  }

  #whatAround(player: LivePlayer): string {
    const { skiff, island } = player.record;
    if (memberOf(player)) return "labyrinth";
    if (expeditionOf(this.#world, player)) return "expedition";
    if (skiff) return "boat";
    return island ? "island" : "land";
  }

  #compare(player: LivePlayer, before: State, now: State): void {
    // Only a smaller sum is a fault, as goods may well be added meanwhile.
    if (now.goods < before.goods) this.#fail(player, "has lost something");
    // On the same ground 650 away still passes and 750 doesn't. The delete below both asks for a
    // yes and uses it up, so one yes covers one journey. It stands last in the condition, so no
    // yes is spent on someone who stayed where they were.
    const isElsewhere = before.inWhat !== now.inWhat || pointDistance(before.place, now.place) > NEARBY;
    // The creatures of a labyrinth drive people out, and so does a new start.
    if (isElsewhere && before.inWhat !== "labyrinth" && !this.#willing.delete(player.account.id)) {
      this.#fail(player, "was taken somewhere");
    }
  }

  #requireFree(player: LivePlayer): void {
    const canWalk = () => {
      const { x, y } = player.record.position;
      // The headings are tried one after another from wherever the last try ended, until the
      // player is more than 12 from the start. Standing against a wall on one side is therefore no
      // fault.
      return DIRECTIONS.some((angle) => {
        this.#walk(player, angle, 6);
        return planeDistance(player.record.position, { x, y }) > 12;
      });
    };
    if (canWalk()) return;
    // Once a second those are freed who stand where no ground is any more.
    pass(this.#world, 1000);
    if (!canWalk()) this.#fail(player, "can't walk");
  }

  #requireWelcome(player: LivePlayer): void {
    const isIntruder = () => {
      const { structureId = "" } = player.record.surface ?? {};
      const owner = this.#world.record.players[this.#world.structure(structureId)?.ownerId ?? ""];
      if (!owner || owner === player.record) return false;
      // Only closed Houses and blocks make an intruder. A House that is open to friends isn't
      // looked into further.
      return owner.homePrivacy === "private" || areApart(owner, player.record);
    };
    if (!isIntruder()) return;
    // Once a second they are sent out.
    pass(this.#world, 1000);
    if (isIntruder()) this.#fail(player, "stays in a closed House");
  }

  #walk(player: LivePlayer, angle: number, steps: number): void {
    // Whole numbers from -100 to 100: an eighth of a turn gives 71 and 71.
    const [dx, dy] = [Math.round(100 * Math.cos(angle)), Math.round(100 * Math.sin(angle))];
    const place = { room_id: player.room, room_epoch: this.#world.epoch };
    for (let step = 0; step < steps; step++) {
      // Read again for each input, so that the number follows the last one acknowledged.
      const seq = player.acknowledgedInput + 1;
      movePlayer(this.#world, player, { v: 1, type: "input", dx, dy, seq, ...place });
    }
  }

  #tell<Kind extends CommandKind>(player: LivePlayer, kind: Kind, payload: CommandPayloads[Kind]): void {
    const { status, message = "" } = act(this.#world, player, kind, payload);
    this.log.push(`  ${player.account.username} ${kind} ${JSON.stringify(payload)}: ${status} ${message}`);
    // A refusal is logged and play goes on. Only an ok counts towards what the test asks for.
    if (status === "ok") this.done++;
  }

  #use(player: LivePlayer, target_id: string, place: Readonly<Point> = player.record.position): void {
    // Puts the player there without walking. The point is copied, so the record doesn't share an
    // object with the content tables or the view.
    player.record.position = { x: place.x, y: place.y };
    this.#tell(player, "INTERACT_START", { target_id });
  }

  #fail({ account }: LivePlayer, what: string): never {
    throw new Error(`${account.username} ${what}, after:\n${this.log.slice(-30).join("\n")}`);
  }
}

type State = { inWhat: string; place: Point; goods: number };

/**
 * The label has a curved apostrophe, and with a straight one no portal would be found.
 */
function isOf({ account }: LivePlayer, label: string): boolean {
  return label.startsWith(`${account.characterName}’s`);
}
