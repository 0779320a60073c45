/*
 * Plays one owner through trade, orders, a city, a contribution and a conversation, so that their
 * name turns up in many places another player reads. Then the name changes, and every appearance
 * has to follow. Names are looked up by account and remembered, so each change is followed by
 * world.renamed().
 */
import { randomUUID } from "node:crypto";
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import { structureDoor } from "@brindova/rules/game/collision";
import { expect, test } from "vitest";
import { HEAD_START, raise } from "../subjects/headStart";
import { SUBJECTS } from "../subjects/index";
import { act, ask, emptyWorld, join, seen } from "../testing/worlds";

const TALK = "/v1/social/conversation";

test("whoever takes another name is called by it wherever others read of them", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  mara.account.characterName = "Early";
  world.renamed();
  const workshop = raise(world, mara, "WORKSHOP")!;
  // Passing the message along shows the refusal's own words when a step fails.
  const done = (answer: { status: string; message?: string }) =>
    expect(answer.status, answer.message).toBe("ok");
  const market = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MARKET_STORE")!;
  mara.record.position = structureCentre(market);
  const index = mara.record.bag.slots.findIndex((stack) => stack?.itemId === "VUROZORE");
  done(act(world, mara, "MARKET_LIST", { from: { area: "bag", index }, qty: 1, unit_price: 5 }));
  done(act(world, mara, "WORK_ORDER_POST", { recipe_id: "craft-frame", qty: 1, reward_coins: 99 }));
  done(act(world, mara, "CITY_FOUND", { name: "Driftmouth" }));
  const [{ id: city_id }] = world.record.cities;
  done(act(world, mara, "CITY_TREASURY_DONATE", { city_id, coins: 100 }));
  const contract = { city_id, item_id: "VUROZORE", qty: 4, unit_reward: 3 } as const;
  done(act(world, mara, "CITY_CONTRACT_POST", contract));
  mara.record.position = structureCentre(workshop);
  const contributions = [{ item_id: "VUROZORE", qty: 3 } as const];
  done(act(world, mara, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: workshop.id, contributions }));

  // Both stand at the same door, so kai is told of mara as somebody in sight.
  kai.record.position = structureDoor(world.homeOf(mara.account.id)!).door;
  mara.record.position = kai.record.position;
  for (const one of [mara, kai]) ask(world, one, `POST ${TALK}/consent`, { enabled: true });
  // Read after both consents, so that the message names the audience as it is by then.
  const { revision: audience_revision } = ask<ConversationView>(world, mara, `GET ${TALK}`).audience;
  ask(world, mara, `POST ${TALK}`, { intent_id: randomUUID(), audience_revision, text: "Hello" });
  const read = () => JSON.stringify([seen(world, kai), ask(world, kai, `GET ${TALK}`)]);
  // Counts appearances: a text with the name twice splits into three parts, less one is 2.
  const timesRead = (name: string) => read().split(name).length - 1;
  const before = timesRead("Early");
  // Without this floor the last check would also pass if the name showed nowhere, with 0 and 0.
  expect(before).toBeGreaterThan(14);
  mara.account.characterName = "Late";
  world.renamed();
  expect([timesRead("Early"), timesRead("Late")]).toEqual([0, before]);
});
