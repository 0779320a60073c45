/*
 * Each test plays the HOME_PROJECT command, or a neighbouring one, against a world held in memory
 * and then checks what the players are shown, what the records hold and who owns which parts. Most
 * begin with one helper that opens a project for mara, puts tom beside it and returns shortcuts
 * which read ids and revisions from a player's current view. The steps inside a test build on each
 * other, so their order matters. Tests about expiry fake the date alone, move it forward and then
 * let the world run on.
 */
import { randomUUID } from "node:crypto";
import {
  communityHallWorkPoint,
  lookoutCentre,
  projectSlotTarget,
} from "@brindova/content/home-projects/sites";
import { projectSlotInputs, slotRotation } from "@brindova/content/home-projects/slots";
import type { ProjectRight } from "@brindova/content/home-projects/vocabulary";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { houseBoundPlacementError } from "@brindova/rules/game/house-bound";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { newSite } from "@brindova/rules/play/sites";
import { expect, test, vi } from "vitest";
import { act, emptyWorld, erase, join, pass, restarted, seen, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { PUBLIC_HALL } from "../../world/publicHall";
import type { World } from "../../world/World";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf } from "../parts/parts";

/**
 * Requests are put together from plain objects, so the shortcuts cast them to this type. The
 * compiler therefore does not notice a missing or misspelt field in them; only the outcome of the
 * command does.
 */
type Request = CommandPayloads["HOME_PROJECT"];
const DAY_MS = 24 * 60 * 60_000;

type ProjectTemplate = "CHART_HOUSE" | "COMMUNITY_HALL" | "HOME_LOOKOUT";

/** A building is planned beside its owner, and a neighbour stands there too. */
function planned(template_id: ProjectTemplate = "CHART_HOUSE") {
  // The tests count on both players owning parts and materials from the start: they stage, deposit
  // and fit without gathering anything first.
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const tom = join(world, "tom");
  // The site must be chosen before the players are moved, because the search runs outward from
  // where mara stands at that moment. Afterwards both are put at the project, since requireAtSite
  // turns away whoever is out of reach.
  const site = freeSite(world, mara, template_id);
  const { x, y } = projectSlotTarget("", site, template_id);
  for (const { record } of [mara, tom]) record.position = { x, y };
  const opened = act(world, mara, "HOME_PROJECT", { action: "open", site, template_id });
  expect(opened.message).toMatch(/^Project opened/);
  // What a player can see differs from person to person: this is undefined for somebody without
  // rights, invitation or supplies there, unless the project hangs on the board before them.
  // Several tests use that to check visibility.
  const of = (player: LivePlayer) => seen(world, player).you.homeProjects?.[0];
  const order = (player: LivePlayer, request: object) => {
    // Id and revision are read afresh before each command, so a chain of orders doesn't go stale.
    // The request is spread last and may override them, as the cancel with revision 1 does. A
    // player who sees no project can't use this; such a case needs act with values saved earlier.
    const { id: project_id, revision } = of(player)!;
    return act(world, player, "HOME_PROJECT", { project_id, revision, ...request } as Request);
  };
  // An invitation takes two commands from two people. Until the second one rightsIn gives the
  // helper nothing, and the id to accept is found only in the helper's own view, so the grant has
  // to come first.
  const invite = (helper: LivePlayer, rights: ProjectRight[]) => {
    order(mara, { action: "grant", account_id: helper.account.id, rights });
    return order(helper, { action: "accept", grant_id: of(helper)!.invite! });
  };
  // Deposits exactly what the frame asks for, one item kind after another. Each result is checked
  // here, so that a failed deposit shows up at once and not as a puzzling refusal of a later job.
  const supplyFrame = (giver: LivePlayer) => {
    for (const { itemId: item_id, qty } of projectSlotInputs("frame")) {
      expect(order(giver, { action: "deposit", slot: "frame", item_id, qty }).status).toBe("ok");
    }
  };
  // The owner offers the job before anybody can claim it, and the maker reads its id from their
  // own view. Index 1 is the frame only among the places of a Chart House, so this does not suit
  // the other plans.
  const claimFrame = (maker: LivePlayer) => {
    order(mara, { action: "request_job", slot: "frame", mode: "customer" });
    return order(maker, { action: "claim_job", slot: "frame", job_id: of(maker)!.slots[1].job!.id });
  };
  /** At the public bench, and back again. */
  const prepareFrame = (maker: LivePlayer) => {
    const bench = world.structures.find(
      ({ templateId, ownerName }) => templateId === "WORKSHOP" && ownerName === "Craft Quarter",
    )!;
    // The maker has to leave the site for the bench, so the old position is kept and put back at
    // the end; fitting is done at the project again. The bench position is counted in cells, two
    // in from its corner, and multiplied by TILE_SIZE to get a position.
    const { position } = maker.record;
    maker.record.position = { x: (bench.x + 2) * TILE_SIZE, y: (bench.y + 2) * TILE_SIZE };
    const { claimId: claim_id } = of(maker)!.slots[1].job!;
    const at = { slot: "frame", claim_id, structure_id: bench.id, machine_id: "MACHINE_WORKBENCH" };
    expect(order(maker, { action: "quote_job", ...at }).status).toBe("ok");
    // The quote exists only once quote_job has been answered, so its id is read between the two
    // commands. Both carry the same claim, bench and machine.
    const quote_id = of(maker)!.slots[1].job!.quote!.id;
    expect(order(maker, { action: "prepare", quote_id, ...at }).status).toBe("ok");
    maker.record.position = position;
  };
  return { world, mara, tom, of, order, invite, supplyFrame, claimFrame, prepareFrame };
}

function freeSite(world: World, { account, record }: LivePlayer, templateId: ProjectTemplate) {
  const corner = {
    x: Math.floor(record.position.x / TILE_SIZE),
    y: Math.floor(record.position.y / TILE_SIZE),
  };
  // Tries 900 cells row by row, from 15 below the player's cell to 14 above it on both axes. Step
  // 0 gives offsets -15 and -15, step 31 gives -14 and -14, and step 899 gives 14 and 14. The
  // first cell without a refusal wins.
  for (let step = 0; step < 900; step++) {
    const site = {
      x: corner.x + (step % 30) - 15,
      y: corner.y + Math.floor(step / 30) - 15,
      rotation: 0 as const,
    };
    const building = newSite({ id: "plan", templateId, ...site }, "Wayfinder");
    // The candidate is only measured against the rules and is not put into the world. The second
    // rule is asked only when the first returns null or undefined, so one objection is enough to
    // move on.
    const refusal =
      houseBoundPlacementError(world.homeOf(account.id), record.position, building) ??
      openLandPlacementError(world.structures, building);
    if (!refusal) return site;
  }
  // Throwing here keeps a crowded world from looking like a fault in the project commands.
  throw new Error("There is no room.");
}

test("two players supply, prepare and fit a Chart House, and it stands", () => {
  const { world, mara, tom, of, order, claimFrame, prepareFrame } = planned();
  // The spy must be in place before the grant, or the notice that the grant sends to tom would be
  // missed.
  tom.send = vi.fn();
  order(mara, { action: "grant", account_id: tom.account.id, rights: ["VIEW", "WORK"] });
  expect(tom.send).toHaveBeenCalledWith(expect.objectContaining({ type: "friend_event", kind: "project" }));
  // These are saved before the block, because afterwards tom sees no project and nothing could be
  // read from his view. That is also why the late acceptance goes through act and not through
  // order.
  const { id: project_id, revision, invite: grant_id } = of(tom)!;
  tom.record.blocked = [mara.account.id];
  expect(of(tom), "nobody asks who has blocked them").toBeUndefined();
  const late = { action: "accept", grant_id: grant_id!, project_id, revision } as const;
  expect(act(world, tom, "HOME_PROJECT", late).code).toBe("NOT_FOUND");
  tom.record.blocked = [];
  // With the block lifted, the open invitation lets tom reach the project again, so he is told
  // FORBIDDEN and not NOT_FOUND. He has not accepted yet, and rightsIn therefore gives him
  // nothing.
  expect(order(tom, { action: "finish" }).code).toBe("FORBIDDEN");
  order(tom, { action: "accept", grant_id: of(tom)!.invite! });
  expect(of(tom)?.rights).toEqual(["VIEW", "WORK"]);

  for (const slot of ["foundation", "lens"] as const) {
    const place = of(mara)!.slots.find(({ id }) => id === slot)!;
    expect(order(mara, { action: "stage", slot, component_id: place.parts[0].id }).status).toBe("ok");
  }
  // Foundation and lens were staged as finished parts, while the frame is made from materials. One
  // more than needed is refused, and the exact amount is accepted right after it.
  for (const { itemId: item_id, qty } of projectSlotInputs("frame")) {
    expect(order(mara, { action: "deposit", slot: "frame", item_id, qty: qty + 1 }).status).toBe("error");
    expect(order(mara, { action: "deposit", slot: "frame", item_id, qty }).status).toBe("ok");
  }
  claimFrame(tom);
  prepareFrame(tom);
  expect(tom.record.practices.joinery.accomplishments).toContain("accepted-component-job");

  const fit = (slot: "foundation" | "frame" | "lens") =>
    order(tom, { action: "fit", slot, orientation: slotRotation(slot, of(tom)!.site) });
  // The lens rests on the other two, so it is refused while they are missing. The loop below then
  // fits all three from the ground up.
  expect(fit("lens").message).toBe("Fit the earlier supports first.");
  for (const slot of ["foundation", "frame", "lens"] as const) expect(fit(slot).status).toBe("ok");
  // The id has to be read before finishing, since the project then vanishes from the owner's view.
  // The building that stands afterwards carries the same id.
  const { id } = of(mara)!;
  expect(order(mara, { action: "finish" }).status).toBe("ok");
  expect(of(mara)).toBeUndefined();
  expect(world.structure(id)).toMatchObject({ templateId: "CHART_HOUSE", complete: true });
  expect(world.structure(id)?.parts).toHaveLength(3);
  // Tom made the frame and fitted all three parts, yet he is listed once for each kind of work and
  // not once for each part.
  const credited = world.structure(id)?.credits?.map(({ accountId, kind }) => `${accountId} ${kind}`);
  expect(credited).toEqual([`${tom.account.id} maker`, `${tom.account.id} installer`]);
});

test.each(["COMMUNITY_HALL", "HOME_LOOKOUT"] as const)(
  "a %s is fitted part by part, and a helper may put it up",
  (plan) => {
    const { world, mara, tom, of, order, invite } = planned(plan);
    mara.record.parts = partsOf(mara).map((part) => ({ ...part, makerId: mara.account.id }));
    // Some places take a binding and not a part with an id, so both are counted together. Bag and
    // storage are added up because it doesn't matter to which of them a binding returns.
    const stock = () => {
      const { bag, houseStorage } = mara.record;
      return (
        partsOf(mara).length + countBagItem(bag, "REEDBINDING") + countBagItem(houseStorage, "REEDBINDING")
      );
    };
    const before = stock();
    const { id, slots, site } = of(mara)!;
    invite(tom, ["VIEW", "SUPPLY", "WORK"]);
    // With a bound count this high, the footing that tom gives counts as bought. The snapshot
    // below is taken after this change, so that the end of the test can show that neither his
    // parts nor that count differ.
    tom.record.stewardship = { ...tom.record.stewardship, boundCounts: { FOOTING: 9999 } };
    const had = [partsOf(tom).length, tom.record.stewardship.boundCounts];
    for (const { id: slot } of slots) {
      const giver = slot === slots[0].id ? tom : mara;
      const [part] = of(giver)!.slots.find((one) => one.id === slot)!.parts;
      // A place for which the giver is shown no part is staged without component_id; the key is
      // left out altogether.
      const staged = order(giver, { action: "stage", slot, ...(part && { component_id: part.id }) });
      expect(staged.status, `${slot}: ${staged.message}`).toBe("ok");
      const fitted = order(mara, { action: "fit", slot, orientation: slotRotation(slot, site) });
      expect(fitted.status, `${slot}: ${fitted.message}`).toBe("ok");
    }
    // Finishing is up to the owner until this order, which lets helpers do it too.
    order(mara, { action: "authorize" });
    expect(order(tom, { action: "finish" }).message).toBe("It stands! Thank you, all who helped.");
    expect(world.structure(id)).toMatchObject({ templateId: plan, complete: true });
    const lasting = plan === "HOME_LOOKOUT" ? ["lasting-place"] : [];
    const { accomplishments } = mara.record.practices.joinery;
    expect(accomplishments).toEqual(["accepted-component-job", ...lasting]);

    act(world, mara, "BUILD_DISMANTLE", { structure_id: id });
    stand(world, mara, 6100, id);
    expect([world.structure(id), stock()]).toEqual([undefined, before]);
    expect([partsOf(tom).length, tom.record.stewardship.boundCounts], "as he had bought it").toEqual(had);
  },
);

test("a Hall outlives the account of whoever planned it, as long as somebody is left who gave to it", () => {
  const { world, mara, tom, of, order, invite } = planned("COMMUNITY_HALL");
  const kai = join(world, "kai");
  kai.record.position = tom.record.position;
  for (const helper of [tom, kai]) invite(helper, ["SUPPLY", "WORK"]);
  kai.record.stewardship = { ...kai.record.stewardship, boundCounts: { FOOTING: 9999 } };
  const { id, slots, site } = of(mara)!;
  for (const { id: slot } of slots) {
    // Kai fits one part, tom all the others and mara none. This uneven share decides who inherits
    // the Hall below.
    const fitter = slot === slots[0].id ? kai : tom;
    const [part] = of(fitter)!.slots.find((one) => one.id === slot)!.parts;
    order(fitter, { action: "stage", slot, ...(part && { component_id: part.id }) });
    order(fitter, { action: "fit", slot, orientation: slotRotation(slot, site) });
  }
  expect(order(mara, { action: "finish" }).status).toBe("ok");
  const ownerWithout = (player: LivePlayer) => {
    erase(world, player);
    return world.structure(id)?.ownerId;
  };
  // The accounts are erased one after another, in the order of the list: without mara the Hall
  // belongs to tom, and without tom as well it belongs to kai.
  expect([mara, tom].map(ownerWithout), "whoever fitted most comes first").toEqual([
    tom.account.id,
    kai.account.id,
  ]);
  expect(kai.record.boundFitted, "what was bought stays so").toMatchObject({ FOOTING: 1 });
  expect(ownerWithout(kai)).toBeUndefined();
});

test("a helper has their part back when the building goes with its owner's account", () => {
  const { world, mara, tom, of, order, invite } = planned("HOME_LOOKOUT");
  invite(tom, ["SUPPLY"]);
  const had = partsOf(tom).length;
  const { id, slots, site } = of(mara)!;
  for (const { id: slot } of slots) {
    // Tom gives only the first part, though mara fits them all. What he gets back thus depends on
    // who gave a part, not on who fitted it.
    const giver = slot === slots[0].id ? tom : mara;
    const [part] = of(giver)!.slots.find((one) => one.id === slot)!.parts;
    order(giver, { action: "stage", slot, component_id: part.id });
    order(mara, { action: "fit", slot, orientation: slotRotation(slot, site) });
  }
  order(mara, { action: "finish" });
  expect([world.structure(id)?.complete, partsOf(tom).length]).toEqual([true, had - 1]);
  erase(world, mara);
  expect([world.structure(id), partsOf(tom).length]).toEqual([undefined, had]);
});

test("what a helper had bought is bound to the planner who gets it when the helper's account is deleted", () => {
  const { world, mara, tom, of, order, invite } = planned();
  invite(tom, ["SUPPLY"]);
  tom.record.stewardship = { ...tom.record.stewardship, boundCounts: { FOOTING: 9999 } };
  const [{ id: slot, parts }] = of(tom)!.slots;
  order(tom, { action: "stage", slot, component_id: parts[0].id });
  erase(world, tom);
  // Tom's account is gone by now, so the part he staged goes to mara on cancelling. It arrives as
  // bought, which raises her own count from nothing to 1.
  order(mara, { action: "cancel" });
  expect(mara.record.stewardship.boundCounts).toEqual({ FOOTING: 1 });
});

test("whoever plants a bed at a lookout gets it back with the building", () => {
  const { world, mara, tom } = planned();
  const lookout = raise(world, mara, "HOME_LOOKOUT")!;
  world.rebuild(lookout, { lookout: {} });
  mara.record.position = lookoutCentre(lookout);
  const bed = { id: randomUUID(), technique: "reed", inputs: {} } as const;
  mara.record.garden = { ...mara.record.garden, beds: [bed] };
  const planting = { structure_id: lookout.id, bed_id: bed.id };
  expect(act(world, mara, "LOOKOUT_PLANTER", planting).status).toBe("ok");
  expect(act(world, mara, "LOOKOUT_PLANTER", planting).status).toBe("error");
  expect(mara.record.garden).toMatchObject({ beds: [], expertise: ["lasting-place"] });
  const shown = seen(world, mara).worldStructures?.find(({ id }) => id === lookout.id);
  expect(shown?.lookout).toEqual({ planted: "reed" });
  // Removing the building returns the bed to mara's garden, which is also what makes it available
  // for the second planting below.
  world.remove([world.structure(lookout.id)!]);
  expect(mara.record.garden.beds).toEqual([bed]);

  // What neighbours have built, any of them may plant.
  const walk = world.rebuild(raise(world, tom, "LOOKOUT_WALK")!, { lookout: {} });
  mara.record.position = lookoutCentre(walk);
  expect(act(world, mara, "LOOKOUT_PLANTER", { ...planting, structure_id: walk.id }).status).toBe("ok");
  world.remove([world.structure(walk.id)!]);
  // Tom put up the walk but mara planted there, so the bed goes back to her and he gets nothing.
  expect([mara, tom].map(({ record }) => record.garden.beds)).toEqual([[bed], []]);
});

test("a project hangs on a Hall's board for whoever stands before it", () => {
  const { mara, tom, of, order } = planned();
  const post = { action: "pin_board", hall_id: PUBLIC_HALL.id, preset_label: "coastal-build" };
  expect(order(mara, post).status).toBe("error");
  mara.record.position = communityHallWorkPoint(PUBLIC_HALL);
  expect(order(mara, post).status).toBe("ok");
  // Tom still stands at the site. Being near the project is not enough: mayView asks for rights,
  // supplies or a place before the Hall where it hangs.
  expect(of(tom)).toBeUndefined();
  tom.record.position = communityHallWorkPoint(PUBLIC_HALL);
  expect(of(tom)).toMatchObject({ hallId: PUBLIC_HALL.id, presetLabel: "coastal-build", rights: ["VIEW"] });
  order(tom, { action: "quiet", quiet: true });
  expect(of(tom)?.quiet).toBe(true);
  expect(order(tom, { action: "unpin_board" }).code).toBe("FORBIDDEN");
  expect(order(mara, { action: "unpin_board" }).status).toBe("ok");
  expect(of(tom)).toBeUndefined();
});

test("however many projects hang on its board, a Hall can still be used", () => {
  const { world, tom } = planned();
  const [project] = world.record.projects;
  const post = () => ({ ...project, id: randomUUID(), hallId: PUBLIC_HALL.id });
  world.record.projects = Array.from({ length: 100 }, post);
  tom.record.position = communityHallWorkPoint(world.structure(PUBLIC_HALL.id)!);
  expect(seen(world, tom).targets.map(({ id }) => id)).toContain(`community-hall-board:${PUBLIC_HALL.id}`);
});

test("materials are taken back until somebody works with them", () => {
  const { mara, tom, of, order, invite } = planned();
  invite(tom, ["VIEW", "SUPPLY"]);
  const [{ itemId: item_id, qty }] = projectSlotInputs("frame");
  const owned = () =>
    [...tom.record.bag.slots, ...tom.record.houseStorage.slots]
      .filter((slot) => slot?.itemId === item_id)
      .reduce((sum, slot) => sum + slot!.qty, 0);
  const before = owned();
  expect(order(tom, { action: "deposit", slot: "frame", item_id, qty }).status).toBe("ok");
  expect(owned()).toBe(before - qty);
  const [gift] = of(tom)!.slots[1].own;
  expect(of(mara)!.slots[1]).toMatchObject({ own: [], supplied: [{ itemId: item_id, qty }] });
  // Even the owner can't withdraw what tom gave. She sees the total under supplied, while the
  // single gift with its id is listed only in the view of its giver.
  expect(order(mara, { action: "withdraw", allocation_id: gift.id }).status).toBe("error");
  expect(order(tom, { action: "withdraw", allocation_id: gift.id }).status).toBe("ok");
  expect(order(tom, { action: "withdraw", allocation_id: gift.id }).status).toBe("error");
  expect(owned()).toBe(before);
  expect(of(mara)!.slots[1].supplied).toEqual([]);
});

test("a block ends an invitation also for whoever still has supplies there", () => {
  const { mara, tom, of, order, invite, supplyFrame } = planned();
  invite(tom, ["VIEW", "SUPPLY"]);
  supplyFrame(tom);
  // This second grant opens a new invitation for somebody who already helps. His supplies keep the
  // project visible to him after the block, so accepting has to check the block by itself and
  // can't rely on mayView.
  order(mara, { action: "grant", account_id: tom.account.id, rights: ["VIEW", "WORK"] });
  const { invite: grant_id } = of(tom)!;
  mara.record.blocked = [tom.account.id];
  expect(order(tom, { action: "accept", grant_id }).code).toBe("NOT_FOUND");
});

test("what was given comes back, and an older view changes nothing", () => {
  const { mara, of, order } = planned();
  const before = partsOf(mara).length;
  const [foundation] = of(mara)!.slots;
  order(mara, { action: "stage", slot: "foundation", component_id: foundation.parts[0].id });
  expect(partsOf(mara)).toHaveLength(before - 1);
  // The stale revision overrides the current one that order fills in. The same cancel without it
  // goes through directly afterwards.
  expect(order(mara, { action: "cancel", revision: 1 }).code).toBe("STALE_VERSION");
  order(mara, { action: "cancel" });
  expect(partsOf(mara)).toHaveLength(before);
  expect(of(mara)?.status).toBe("cancelled");
  expect(order(mara, { action: "reopen" }).status).toBe("ok");
  expect(of(mara)?.slots.every(({ ready }) => !ready)).toBe(true);
});

test.each(["their week is over", "they are no longer wanted"])(
  "a helper takes back what they gave when %s, also from whoever took the job and stays away",
  (end) => {
    vi.useFakeTimers({ toFake: ["Date"] });
    const { world, mara, tom, of, order, invite, supplyFrame, claimFrame } = planned();
    const kai = join(world, "kai");
    kai.record.position = tom.record.position;
    for (const helper of [tom, kai]) invite(helper, ["SUPPLY", "SUGGEST", "WORK"]);
    order(tom, { action: "propose", site: { ...of(tom)!.site, rotation: 90 } });
    supplyFrame(tom);
    claimFrame(kai);
    const [gift] = of(tom)!.slots[1].own;
    const withdraw = () => order(tom, { action: "withdraw", allocation_id: gift.id });
    expect(withdraw().message).toBe("Somebody prepares this part already.");
    // Only the second ending matches, as "their" does not begin with "they". The first grant is
    // tom's, because he was invited before kai.
    if (end.startsWith("they")) order(mara, { action: "revoke", grant_id: of(mara)!.grants[0].id });
    // This is exactly the span of JOB_MS. isHeld wants expiresAt to be later than now, so a claim
    // that ends at this very moment no longer holds.
    vi.setSystemTime(Date.now() + 7 * DAY_MS);
    pass(world, 1000);
    // Kai gave nothing and so loses sight of the project. Tom keeps VIEW through his supplies
    // alone, which is what lets him withdraw them.
    expect(of(kai)).toBeUndefined();
    expect(of(mara)).toMatchObject({ grants: [], proposals: [] });
    expect(of(tom)?.rights).toEqual(["VIEW"]);
    expect(withdraw().status).toBe("ok");
    vi.useRealTimers();
  },
);

test("a part goes back to whoever gave most of what it is made of", () => {
  const { mara, tom, order, invite, supplyFrame, claimFrame, prepareFrame } = planned();
  invite(tom, ["SUPPLY"]);
  supplyFrame(tom);
  claimFrame(mara);
  prepareFrame(mara);
  // Counted after the frame was made, while it belongs to the project and to neither player. On
  // cancelling it goes to tom, who gave the materials, and not to mara, who made it.
  const before = [mara, tom].map((player) => partsOf(player).length);
  order(mara, { action: "cancel" });
  expect([mara, tom].map((player) => partsOf(player).length)).toEqual([before[0], before[1] + 1]);
});

test("a plan that was given up hides none that is under way, and makes way for the next", () => {
  const { world, mara, of, order } = planned();
  const [project] = world.record.projects;
  const old = Array.from({ length: 40 }, () => ({
    ...project,
    id: randomUUID(),
    status: "cancelled" as const,
  }));
  // The 40 cancelled plans are put in front on purpose: the open one must still be shown first.
  // After the cancel there are 41, and opening a new plan leaves just that one.
  world.record.projects = [...old, project];
  expect(of(mara)?.status).toBe("open");
  order(mara, { action: "cancel" });
  act(world, mara, "HOME_PROJECT", { action: "open", site: project.site });
  expect(world.record.projects).toHaveLength(1);
});

test("a plan for a Hall on which nobody works makes way after a month, and all supplies go back", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, tom] = ["mara", "tom"].map((name) => join(world, name));
  const { id } = raise(world, mara, "COMMUNITY_HALL")!;
  const hall = world.rebuild(world.structure(id)!, { communityHall: { tier: 1, projectId: id } });
  for (const { record } of [mara, tom]) record.position = communityHallWorkPoint(hall);
  const site = { x: hall.x, y: hall.y, rotation: 0 } as const;
  const plan = { action: "open", template_id: "COMMUNITY_HALL", site, upgrade_hall_id: id } as const;
  const before = partsOf(tom).length;
  act(world, tom, "HOME_PROJECT", plan);
  const { id: project_id, revision, slots } = seen(world, tom).you.homeProjects![0];
  const part = { slot: slots[0].id, component_id: slots[0].parts[0].id };
  expect(act(world, tom, "HOME_PROJECT", { action: "stage", project_id, revision, ...part }).status).toBe(
    "ok",
  );
  // Mara owns the Hall and tom planned the work, yet her plan is refused: a Hall has one such
  // project at a time, whoever opened it.
  expect(act(world, mara, "HOME_PROJECT", plan).message).toBe("This Hall has such a project already.");
  // Tom is away when his plan runs out, so his part has to reach his record without him being
  // there.
  world.leave(tom.account.id);
  vi.setSystemTime(Date.now() + 30 * DAY_MS);
  pass(world, 1000);
  expect(partsOf(tom)).toHaveLength(before);
  expect(act(world, mara, "HOME_PROJECT", plan).status).toBe("ok");
  expect(world.record.projects.map(({ status }) => status)).toEqual(["cancelled", "open"]);
  vi.useRealTimers();
});

test("whoever planned something or gave to it reads once of all that ended while nobody was there", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const { world, tom, of, order, invite } = planned();
  invite(tom, ["SUPPLY", "WORK"]);
  const before = partsOf(tom).length;
  const [{ id: slot, parts }] = of(tom)!.slots;
  order(tom, { action: "stage", slot, component_id: parts[0].id });
  order(tom, { action: "fit", slot, orientation: slotRotation(slot, of(tom)!.site) });
  const [chartHouse] = world.record.projects;
  // The second project has no places, so nothing in it comes from tom. Mara therefore reads of
  // both plans in one letter, and he reads only of the one he gave to.
  const hall = { ...chartHouse, id: randomUUID(), templateId: "COMMUNITY_HALL", places: [] } as const;
  world.record.projects = [chartHouse, hall];
  vi.setSystemTime(Date.now() + 90 * DAY_MS);
  const later = restarted(world);
  pass(later, 2000);
  // The world is restarted and run a second time after the plans ended, to show that the letters
  // are not written again.
  const last = restarted(later);
  pass(last, 2000);
  const why = (plans: string) => `Nobody has worked on this for 30 days: ${plans}.`;
  const end = "Project cancelled. All supplies went back.";
  expect(last.record.mail.map(({ recipientName, body }) => `${recipientName}: ${body}`).sort()).toEqual([
    `mara: ${why("Chart House project and Community Hall project")} ${end}`,
    `tom: ${why("Chart House project")} ${end}`,
  ]);
  expect(partsOf(last.playerWith(tom.account.id)!)).toHaveLength(before);
  vi.useRealTimers();
});

test("nobody builds on the ground of a project, nor shuts the way to it, before it is given up", () => {
  const { world, mara, tom, of, order } = planned();
  const { site } = of(mara)!;
  const door = projectSlotTarget("", site);
  // The spot before the door is a position, so it is divided by TILE_SIZE and rounded down to get
  // its cell. The site is given in cells already.
  const before = { x: Math.floor(door.x / TILE_SIZE), y: Math.floor(door.y / TILE_SIZE) };
  const build = ({ x: cell_x, y: cell_y }: { x: number; y: number }) => {
    const place = { island_id: randomUUID(), cell_x, cell_y, rotation: 0, world: true } as const;
    return act(world, tom, "BUILD_PLACE", { template_id: "LANTERN", ...place });
  };
  for (const cell of [site, before]) {
    expect(build(cell).message).toBe("Another project is planned on that spot.");
  }
  order(mara, { action: "cancel" });
  for (const cell of [site, before]) expect(build(cell).status).toBe("ok");
});
