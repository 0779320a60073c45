import { randomUUID } from "node:crypto";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { GREENHOUSE_COMPONENTS } from "@brindova/content/cultivation";
import type { ItemId } from "@brindova/content/items/ids";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { bagOf } from "@brindova/rules/inventory/fixtures";
import { siteCenter } from "@brindova/rules/play/sites";
import { newStewardship } from "@brindova/rules/play/trade/maker";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, erase, join, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { becomeFriends } from "../friends/friendships";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { isInTrust } from "./trust";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

function sharedWorkshop() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  const workshop = world.rebuild(raise(world, mara, "WORKSHOP")!, { machines: [] });
  for (const { record } of [mara, kai]) record.position = siteCenter(workshop);
  return { world, mara, kai, workshop };
}

function takeDown(world: World, player: LivePlayer, { id }: PlacedStructure) {
  const { message } = act(world, player, "BUILD_DISMANTLE", { structure_id: id });
  stand(world, player, 7000, id);
  return message;
}

test("a tap gives what one carries to friends, to one's Group and to nobody else", () => {
  const world = emptyWorld();
  const [owner, friend, mate, stranger] = ["owner", "friend", "mate", "stranger"].map((name) =>
    join(world, name),
  );
  becomeFriends(world, owner, friend);
  joinCrew(world, mate, owner);
  const house = raise(world, owner, "CABIN")!;
  const unpaid = { complete: false, workMs: 0, paid: { Vurozore: 0, Vudadorov: 0 }, paidStone: 0 };
  const answers = [owner, friend, mate, stranger].map((player) => {
    world.rebuild(world.structure(house.id)!, unpaid);
    player.record.position = siteCenter(house);
    player.record.bag = bagOf({ 0: ["VUROZORE", 5] });
    const { message } = act(world, player, "INTERACT_START", { target_id: `construct:${house.id}` });
    return countBagItem(player.record.bag, "VUROZORE") > 0 && message;
  });
  expect(answers).toEqual([false, false, false, "House · it belongs to owner."]);
});

test("a Workshop that others helped to finish isn't its owner's alone to take down", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  act(world, kai, "MACHINE_BUILD", { structure_id: workshop.id, machine_id: "MACHINE_WORKBENCH" });
  expect(takeDown(world, mara, workshop)).toBe("Protected by Public Trust.");
  expect(world.structure(workshop.id)).toBeDefined();
});

const fitted = (...accountIds: string[]) => ({
  credits: accountIds.map((accountId) => ({ accountId, kind: "installer" }) as const),
});
const HALL = { templateId: "COMMUNITY_HALL", communityHall: { tier: 1, projectId: "" } } as const;

test.each<[string, Partial<PlacedStructure>, boolean]>([
  ["a Hall that a neighbour helped to fit", { ...HALL, ...fitted("mara", "kai") }, true],
  ["a Hall that its planner fitted alone", { ...HALL, ...fitted("mara") }, false],
  ["a Lookout Walk that a neighbour fitted", { lookout: { hallId: "hall" }, ...fitted("kai") }, true],
  ["a Lookout of one's own House", { lookout: {}, ...fitted("kai") }, false],
  ["a pavilion at its last level", { templateId: "WORKSHOP", tier: 5 }, true],
  ["a pavilion to which others only gave", { templateId: "WORKSHOP", makers: { kai: { units: 1 } } }, false],
  ["a Greenhouse with another's bed", { templateId: "GREENHOUSE", makers: { kai: { units: 1 } } }, true],
])("whether nobody may take it down: %s", (_, building, isProtected) => {
  expect(isInTrust({ ownerId: "mara", ...building } as PlacedStructure)).toBe(isProtected);
});

test("what others helped to build in an older world stays protected, as long as they have an account", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  const price = upgradeCostItems(nextUpgrade("WORKSHOP", 2)!);
  const levelPool = { paid: { ...price, VUROZORE: price.VUROZORE! - 1 }, by: [mara.account.id] };
  world.rebuild(workshop, { tier: 2, makers: { [kai.account.id]: { units: 1 } }, levelPool });
  const contributions = [{ item_id: "VUROZORE" as ItemId, qty: 1 }];
  act(world, mara, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: workshop.id, contributions });
  expect(world.structure(workshop.id)?.tier).toBe(3);
  expect(takeDown(world, mara, workshop)).toBe("Protected by Public Trust.");
  erase(world, mara);
  takeDown(world, kai, workshop);
  expect(world.structure(workshop.id), "nobody else is left whose it is").toBeUndefined();
});

test("what was bought for a Greenhouse stays bound when it goes on to whoever helped", () => {
  const { world, mara, kai } = sharedWorkshop();
  const parts = [{ id: "frame", item: "FRAME", variant: "bowed" }] as const;
  const makers = { [kai.account.id]: { units: 1 } };
  const greenhouse = world.rebuild(raise(world, mara, "GREENHOUSE")!, { parts, makers });
  mara.record.boundFitted = { FRAME: 1 };
  erase(world, mara);
  kai.record.position = siteCenter(greenhouse);
  takeDown(world, kai, greenhouse);
  expect([world.structure(greenhouse.id), kai.record.stewardship.boundCounts]).toEqual([
    undefined,
    { FRAME: 1 },
  ]);
});

test("beds and panes for a Greenhouse's next grade come back to whoever takes it down before", () => {
  const { world, mara } = sharedWorkshop();
  const greenhouse = raise(world, mara, "GREENHOUSE")!;
  mara.record.position = siteCenter(greenhouse);
  const bed = { id: randomUUID(), technique: "reed", inputs: {} } as const;
  mara.record.garden = { ...mara.record.garden, beds: [bed] };
  mara.record.bag = bagOf({ 0: ["LENSPANE", 1] });
  mara.record.houseStorage = { slots: [] };
  const boundCounts = { LENSPANE: 1 };
  mara.record.stewardship = { ...newStewardship(), boundCounts };
  const panes = () => countBagItem(mara.record.bag, "LENSPANE");
  for (const gift of [{ choice: "bed", item_id: bed.id }, { choice: "lenspane" }]) {
    act(world, mara, "CULTIVATION", { structure_id: greenhouse.id, action: "upgrade", ...gift });
  }
  expect([mara.record.garden.beds, panes()]).toEqual([[], 0]);
  takeDown(world, mara, greenhouse);
  expect([mara.record.garden.beds, panes()]).toEqual([[bed], GREENHOUSE_COMPONENTS.LENSPANE + 1]);
  expect(mara.record.stewardship.boundCounts, "she had bought one").toEqual(boundCounts);
});

test("gifts to what is never finished come back as they were, and earn nothing a second time", () => {
  const { world, mara, kai, workshop } = sharedWorkshop();
  const wood = () => countBagItem(kai.record.bag, "VUROZORE");
  const contributions = [{ item_id: "VUROZORE" as ItemId, qty: 9 }];
  const give = ({ id }: PlacedStructure) =>
    act(world, kai, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: id, contributions });
  kai.record.bag = bagOf({ 0: ["VUROZORE", 9] });
  kai.record.stewardship = { ...newStewardship(), boundCounts: { VUROZORE: 9 } };
  give(workshop);
  const { makerCredit } = kai.record.stewardship;
  expect([wood(), makerCredit]).toEqual([0, 9]);
  takeDown(world, mara, workshop);
  expect([world.structure(workshop.id), wood()]).toEqual([undefined, 9]);
  expect(kai.record.stewardship.boundCounts).toEqual({ VUROZORE: 9 });
  world.add(workshop);
  give(workshop);
  expect([wood(), kai.record.stewardship.makerCredit]).toEqual([0, makerCredit]);
});
