/*
 * Plays a random community of builders against a server world and checks that no goods get lost on
 * the way. step picks one connected player and sends them into #live, #plan or #work, and requests
 * to the server go out through #tell. #fortunes turns all goods into raw material per account, and
 * #requireFair compares such a count from before an action with one from after it. The methods
 * share the world, the account ids and the log. A restart replaces the world object, so people are
 * remembered by id. A broken rule throws with the last lines of the log.
 */
import {
  communityHallWorkPoint,
  lookoutNeighbourSites,
  projectWorkPoint,
} from "@brindova/content/home-projects/sites";
import { resolveProjectSlot, slotRotation } from "@brindova/content/home-projects/slots";
import { PROJECT_JOB_MODES, PROJECT_RIGHTS } from "@brindova/content/home-projects/vocabulary";
import { structureCentre } from "@brindova/content/machines";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { hasSuppliesIn } from "@brindova/server/subjects/projects/project";
import type { SharedProject } from "@brindova/server/subjects/projects/records";
import { goodsIn, goodsOfProject, isPaint } from "@brindova/server/testing/goods";
import { act, ask, emptyWorld, erase, join, pass, restarted, seen } from "@brindova/server/testing/worlds";
import { machinesIn } from "@brindova/server/world/buildings";
import type { LivePlayer } from "@brindova/server/world/players";
import { PUBLIC_HALL } from "@brindova/server/world/publicHall";
import type { World } from "@brindova/server/world/World";
import { vi } from "vitest";
import { Chance, connect, connected, repack } from "./lives";

const DAY_MS = 86_400_000;
const SIDES = [0, 90, 180, 270] as const;
/**
 * Filler for packs. It has no entry in WORTH, so adding or removing it changes nobody's fortune.
 */
const SPYGLASS = { itemId: "SPYGLASS", qty: 1 } as const;

/** What goes with each action, beside the project. */
const FIELDS = {
  grant: ["account_id", "rights"],
  accept: ["grant_id"],
  decline: ["grant_id"],
  renew: ["grant_id"],
  revoke: ["grant_id"],
  propose: ["site"],
  approve_proposal: ["proposal_id"],
  dismiss_proposal: ["proposal_id"],
  deposit: ["slot", "item_id", "qty"],
  configure: ["slot", "finish"],
  stage: ["slot", "component_id"],
  withdraw: ["allocation_id"],
  request_job: ["slot", "mode"],
  claim_job: ["slot", "job_id"],
  leave_job: ["slot", "job_id"],
  cancel_job: ["slot", "job_id"],
  quote_job: ["slot", "claim_id", "structure_id", "machine_id"],
  prepare: ["slot", "claim_id", "quote_id", "structure_id", "machine_id"],
  fit: ["slot", "orientation"],
  finish: [],
  cancel: [],
  reopen: [],
} as const;

type Action = keyof typeof FIELDS;
const ACTIONS = Object.keys(FIELDS) as Action[];

/** How much raw material it takes. A part counts the same, whoever has made it since. */
const WORTH: Readonly<Record<string, number>> = {
  BRICK: 1,
  SHORESTONE: 1,
  TIMBER: 1,
  LENSPANE: 1,
  REEDFIBER: 1,
  SEACLAY: 1,
  REEDBINDING: 3,
  FOOTING: 4,
  FRAME: 5,
  LENS_ASSEMBLY: 3,
};

/**
 * Neighbours put up buildings together, at random. They come and go, stay away for weeks and delete their accounts, and the
 * server starts anew. After every step all goods are where they belong, and everybody is shown what is theirs.
 */
export class Neighbours {
  readonly log: string[] = [];
  /** What they have put up. */
  readonly built: SharedProject[] = [];
  #world: World = emptyWorld();
  readonly #chance: Chance;
  #people: string[] = [];

  /**
   * The neighbours come first, since the hall is raised for one of those connected. It starts at
   * tier 1, from which #plan can ask for an upgrade.
   */
  constructor(seed: number) {
    this.#chance = new Chance(seed);
    for (let count = 0; count < 5; count++) this.#settle();
    const hall = raise(this.#world, this.#chance.one(this.#here), "COMMUNITY_HALL")!;
    this.#world.rebuild(hall, { communityHall: { tier: 1, projectId: hall.id } });
  }

  #settle(): void {
    // The log gets a line before each deletion while the list of people shrinks by one, so no name
    // comes twice: the first five are neighbour0 to neighbour4, and a deletion with 30 lines in
    // the log gives neighbour34.
    const player = join(this.#world, `neighbour${this.log.length + this.#people.length}`);
    HEAD_START.welcome?.(this.#world, player);
    player.record.position = communityHallWorkPoint(PUBLIC_HALL);
    ask(this.#world, player, "POST /v1/hall/board", { action: "enrol", hall_id: PUBLIC_HALL.id });
    this.#people.push(player.account.id);
  }

  /**
   * A player with projects spends 10 steps in 100 on #live, 9 on a new plan (0.9 x 0.1) and 81 on
   * work. One who is shown no project plans instead of working.
   */
  step(): void {
    if (this.#here.length === 0) connect(this.#world, this.#people[0]);
    const player = this.#chance.one(this.#here);
    const projects = this.#projectsOf(player);
    if (this.#chance.next() < 0.1) this.#live(player);
    else if (projects.length === 0 || this.#chance.next() < 0.1) this.#plan(player);
    else this.#work(player, this.#chance.one(projects));
  }

  /** A month after all have left no Hall waits for anybody, and whoever comes back can have what they gave. */
  return(): void {
    // Everybody must be gone before the clock moves, or it wouldn't be a month of absence.
    // CHART_HOUSE matches neither HALL nor WALK, so such a project may still be open afterwards.
    for (const id of this.#people) this.#world.leave(id);
    this.#wait(31);
    const isWaiting = this.#world.record.projects.some(
      ({ status, templateId }) => status === "open" && /HALL|WALK/.test(templateId),
    );
    if (isWaiting) this.#fail("a Hall waits");
    for (const id of this.#people) {
      const player = connect(this.#world, id);
      // The projects are read anew before every withdrawal, since #order sends the revision that
      // the project was shown with. A refused withdrawal throws, so the loop can't spin on it.
      const withGift = () =>
        this.#projectsOf(player).find(({ slots }) => slots.some(({ own }) => own.length > 0));
      for (let project = withGift(); project; project = withGift()) {
        const [{ id: allocation_id }] = project.slots.flatMap(({ own }) => own);
        if (!this.#order(player, project, "withdraw", { allocation_id })) this.#fail("a gift is kept");
      }
    }
  }

  #live(player: LivePlayer): void {
    const { account, record } = player;
    const deeds: Readonly<Record<string, () => void>> = {
      leaves: () => this.#world.leave(account.id),
      "wakes somebody": () => void connect(this.#world, this.#chance.one(this.#people)),
      waits: () => this.#wait(this.#chance.one([1, 8, 31])),
      "sees a new start": () => {
        this.#world = restarted(this.#world);
        for (const id of this.#people) if (this.#chance.next() < 0.8) connect(this.#world, id);
      },
      "fills the pack": () => repack(player, (slot) => slot ?? SPYGLASS),
      "empties the pack": () => repack(player, (slot) => (slot?.itemId === "SPYGLASS" ? null : slot)),
      collects: () => {
        const [claim] = record.pendingClaims;
        if (claim) act(this.#world, player, "PENDING_CLAIM_COLLECT", { claim_id: claim.id });
      },
      "loses a building": () => this.#world.remove(this.#world.ownedBy(account.id).slice(-1)),
      "deletes the account": () => {
        erase(this.#world, player);
        this.#people = this.#people.filter((id) => id !== account.id);
        this.#settle();
      },
    };
    const deed = this.#chance.one(Object.keys(deeds));
    // Written before the deed: #settle counts on the extra line for a new name, and a failure
    // found afterwards shows the deed.
    this.log.push(`${account.username} ${deed}`);
    const before = this.#fortunes();
    deeds[deed]();
    // What somebody gave who is gone stays with the owner of the building, and comes back with it.
    const isGone = !this.#people.includes(account.id) || deed === "loses a building";
    // After a deletion or a lost building, those who remain may have more than before but not
    // less: from 12 to 15 passes, from 12 to 11 fails. After other deeds the two must be equal.
    this.#requireFair(before, (now, then) => (isGone ? now >= then : now === then));
  }

  #wait(days: number): void {
    vi.setSystemTime(Date.now() + days * DAY_MS);
    // What ends in the first second may let something else end in the next.
    pass(this.#world, 2000);
  }

  #plan(player: LivePlayer): void {
    const hall = this.#chance.one(this.#world.structures.filter(({ communityHall }) => communityHall));
    const near = this.#world.homeOf(player.account.id) ?? hall;
    const [x, y] = [near.x, near.y].map((at) => at + this.#chance.below(30) - 15);
    const site = { x, y, rotation: this.#chance.one(SIDES) };
    const wish = this.#chance.one([
      { template_id: "CHART_HOUSE", site },
      { template_id: "COMMUNITY_HALL", site },
      hall.communityHall?.tier === 1
        ? { template_id: "COMMUNITY_HALL", site, upgrade_hall_id: hall.id }
        : { template_id: "LOOKOUT_WALK", site: lookoutNeighbourSites(hall)[0], lookout_hall_id: hall.id },
    ]);
    player.record.position = communityHallWorkPoint(hall);
    this.#tell(player, { action: "open", ...wish });
  }

  #work(player: LivePlayer, project: HomeProject): void {
    // An invitation comes first; without one the id of the first grant takes its place. One
    // grant_id thus serves accept and decline as well as renew and revoke.
    const { site, slots, grants, proposals, invite = grants[0]?.id } = project;
    // Unfitted slots are tried in order with a chance of 0.7 each: the first is taken in 70 of 100
    // cases, the second in 21 (0.3 x 0.7). If none is taken, any slot will do, even a fitted one.
    const slot = slots.find(({ fitted }) => !fitted && this.#chance.next() < 0.7) ?? this.#chance.one(slots);
    const { recipe } = resolveProjectSlot(slot.id, slot.finish);
    const { itemId, qty } = this.#chance.one(recipe.inputs);
    const isBench = (one: Parameters<typeof machinesIn>[0]) =>
      machinesIn(one).some((machine) => machine === recipe.requiredMachine);
    const bench = this.#world.structures.find(isBench)!;
    // One order in five is drawn from all 22 actions, whether or not it suits the state of the
    // project. A refusal is fine as long as nobody's goods change.
    const action = this.#chance.next() < 0.8 ? this.#nextOf(project, slot) : this.#chance.one(ACTIONS);
    const isAtBench = action === "quote_job" || action === "prepare";
    player.record.position = isAtBench ? structureCentre(bench) : projectWorkPoint(site, project.templateId);
    const whole = this.#world.record.projects.find(({ id }) => id === project.id)!;
    const before = this.#fortunes();
    const isDone = this.#order(player, project, action, {
      account_id: this.#chance.one(this.#here).account.id,
      rights: PROJECT_RIGHTS,
      grant_id: invite,
      site: { ...site, rotation: this.#chance.one(SIDES) },
      proposal_id: proposals[0]?.id,
      slot: slot.id,
      item_id: itemId,
      qty: 1 + this.#chance.below(qty),
      finish: this.#chance.one([null, "moss"]),
      component_id: slot.parts[0]?.id,
      allocation_id: slot.own[0]?.id,
      mode: this.#chance.one(PROJECT_JOB_MODES),
      job_id: slot.job?.id,
      claim_id: slot.job?.claimId,
      quote_id: slot.job?.quote?.id,
      structure_id: bench.id,
      machine_id: recipe.requiredMachine,
      orientation: slotRotation(slot.id, site),
    });
    const building = this.#world.structure(whole.upgradeHallId ?? whole.id);
    // The owner is read from the building, which for an upgrade is the hall that stood there
    // before. The entry must be made before #requireFair counts, because #fortunes finds the goods
    // in a finished building through this list.
    if (isDone && action === "finish") this.built.push({ ...whole, ownerId: building!.ownerId });
    // A part belongs to one, whoever gave what it is made of.
    if (isDone && action === "prepare") {
      // The sum runs over all accounts. If one gave material worth 3 and another worth 2 for a
      // FRAME, their counts may become 5 and 0, and the sum stays 5.
      if (sumOf(this.#fortunes()) !== sumOf(before)) this.#fail("a part is made of something else");
    } else this.#requireFair(before);
  }

  /** What brings a building on. */
  #nextOf({ invite, status, owner, grants, slots }: HomeProject, { ready, job }: HomeProjectSlot): Action {
    // The order of the checks matters, as the first that holds decides. A job that isn't this
    // player's is claimed; their own gets a quote first and is prepared once it has one. Only an
    // owner asks for jobs here.
    if (invite) return "accept";
    if (status !== "open") return "reopen";
    if (owner && grants.length < 2 && this.#chance.next() < 0.5) return "grant";
    if (slots.every(({ fitted }) => fitted)) return "finish";
    if (ready) return "fit";
    if (job?.mine) return job.quote ? "prepare" : "quote_job";
    if (job) return "claim_job";
    return this.#chance.one(owner ? ["deposit", "stage", "request_job"] : ["deposit", "stage"]);
  }

  #order(player: LivePlayer, { id, revision }: HomeProject, action: Action, known: object): boolean {
    // Everything known is offered, and FIELDS picks what the action takes. Undefined values are
    // dropped, so a withdraw on a slot without own goods goes out with no allocation_id. Null
    // stays, because it is a choice of finish.
    const fields = Object.entries(known).filter(([name, value]) => {
      return value !== undefined && (FIELDS[action] as readonly string[]).includes(name);
    });
    return this.#tell(player, { action, project_id: id, revision, ...Object.fromEntries(fields) });
  }

  #tell(player: LivePlayer, request: object): boolean {
    const answer = act(this.#world, player, "HOME_PROJECT", request as CommandPayloads["HOME_PROJECT"]);
    const { status, code, message = "" } = answer;
    this.log.push(`${player.account.username} ${JSON.stringify(request)}: ${status} ${message}`);
    if (code === "SERVER_BUSY") this.#fail("a command failed");
    return status === "ok";
  }

  /** As the page shows them. */
  #projectsOf(player: LivePlayer): readonly HomeProject[] {
    const shown = seen(this.#world, player).you.homeProjects ?? [];
    const { id } = player.account;
    const isTheirs = (project: SharedProject) =>
      (project.ownerId === id && project.status === "open") || hasSuppliesIn(project, id);
    // A player must be shown their own open projects, and also projects that hold supplies of
    // theirs, whatever the status. As this runs each time the page is read, a project that
    // vanishes is noticed at the next step that falls to that player.
    const hidden = this.#world.record.projects.filter(
      (one) => isTheirs(one) && !shown.some((other) => other.id === one.id),
    );
    if (hidden.length > 0) this.#fail(`${player.account.username} can't see a project`);
    return shown;
  }

  /** How much raw material everybody has, is owed and has given, by account. */
  #fortunes(): ReadonlyMap<string, number> {
    const fortunes = new Map<string, number>();
    const goods = goodsIn({ ...this.#world.record, structures: [] });
    // What became a building still counts for those who gave it. Once it is gone, others than its owner have it back.
    const built = this.built.flatMap((project) => {
      // Say the owner gave 4 and another 3. While the building stands, 7 are counted here; once it
      // is gone only the 4, and the other's 3 must turn up in goodsIn, or they are missing from
      // the balance.
      const isStanding = this.#world.structure(project.upgradeHallId ?? project.id) !== undefined;
      return goodsOfProject(project).filter(({ owner }) => isStanding || owner === project.ownerId);
    });
    for (const { owner, what, qty } of [...goods, ...built]) {
      if (owner) fortunes.set(owner, (fortunes.get(owner) ?? 0) + worthOf(what) * qty);
    }
    return fortunes;
  }

  #requireFair(
    before: ReadonlyMap<string, number>,
    isFair = (now: number, then: number) => now === then,
  ): void {
    const after = this.#fortunes();
    for (const id of this.#people) {
      // Nothing counted now means 0. An account that had no entry before is compared with itself,
      // so a newcomer passes whatever they bring.
      const [now = 0, then = now] = [after.get(id), before.get(id)];
      if (!isFair(now, then))
        this.#fail(`${this.#world.playerWith(id)?.account.username} had ${then} and has ${now}`);
    }
  }

  get #here(): LivePlayer[] {
    return connected(this.#world, this.#people);
  }

  #fail(why: string): never {
    throw new Error(`${why}, after:\n${this.log.slice(-20).join("\n")}`);
  }
}

/** Paint takes one more. */
const worthOf = (what: string) => (isPaint(what) ? 1 : (WORTH[what] ?? 0));

const sumOf = (fortunes: ReadonlyMap<string, number>) =>
  [...fortunes.values()].reduce((sum, one) => sum + one, 0);
