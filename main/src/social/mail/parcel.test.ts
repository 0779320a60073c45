/*
 * Checks the rules around sending mail: what may be mailed and how many of it, why a parcel is
 * refused, who is offered as a quick address, and which mailbox a letter opens. The tests that
 * need a game start from `plainGame()` and replace just the fields they are about. The refusal
 * test passes its values in directly.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { plainGame, uuid } from "@brindova/protocol/testing/snapshots";
import { newStewardship } from "@brindova/rules/play/trade/maker";
import { expect, test } from "vitest";
import { mailboxReach } from "../../harbour/shell/mail";
import { t } from "../../i18n";
import { mailableSlots, type ParcelAttachment, parcelRefusal, quickAddresses } from "./parcel";

/**
 * The merge is shallow: a given `bag` or `stewardship` replaces the whole object, so callers
 * spread `newStewardship()` to keep its other fields.
 */
function owning(you: Partial<GameState["you"]>): GameState["you"] {
  return { ...plainGame().you, ...you };
}

test("what was bought stays, and the cabinet is there only with a house", () => {
  const slots = [{ itemId: "TIMBER" as const, qty: 6 }, null, { itemId: "SHORESTONE" as const, qty: 2 }];
  const you = owning({
    bag: { slots, equipment: {}, selectedHotbar: 0 } as never,
    houseStorage: { slots: [{ itemId: "TIMBER", qty: 4 }] },
    stewardship: { ...newStewardship(), boundCounts: { TIMBER: 7, SHORESTONE: 2 } },
  });
  const offered = (homeBuilt: boolean) =>
    mailableSlots({ ...you, homeBuilt }).map(({ key, unboundMax }) => [key, unboundMax]);
  // The timber held is 6 + 4 = 10, of which 7 are bound, leaving 3; the cabinet's 4 count even
  // while its slots aren't offered. The empty slot is skipped without renumbering, hence `bag:2`,
  // and the fully bound stones stay listed with 0.
  expect(offered(false)).toEqual([
    ["bag:0", 3],
    ["bag:2", 0],
  ]);
  // The same 3 are offered again here, as each slot is capped by itself: min(4, 3) = 3.
  expect(offered(true)).toContainEqual(["storage:0", 3]);
});

test("a worn piece of one's own making doesn't free the bought one in the pack", () => {
  const hatchet = { itemId: "STONE_HATCHET" as const, qty: 1 };
  const worn = { baseItemId: "STONE_HATCHET", equipped: true } as never;
  const you = owning({
    bag: { slots: [hatchet], equipment: { mainhand: hatchet }, selectedHotbar: 0 } as never,
    stewardship: { ...newStewardship(), boundCounts: { STONE_HATCHET: 1 } },
    configuredCrafts: [worn],
  });
  // If the worn hatchet counted, 2 held less 1 bound would leave 1, and the bought one could be
  // mailed.
  expect(mailableSlots(you)).toMatchObject([{ unboundMax: 0 }]);
});

test("a parcel is refused before it is sent when it can't go", () => {
  const timber = { key: "bag:0", source: "bag", slotIndex: 0, itemId: "TIMBER", qty: 1, maxQty: 3 } as const;
  const refusal = (contents: ParcelAttachment[], coins: number, isGift: boolean, price: number) =>
    parcelRefusal(t, contents, coins, isGift, price);
  // The cases follow the order of the checks: contents, postage, then price. The same 999 is
  // refused as a COD price but passes as a gift, which skips the band.
  expect(refusal([], 9, true, 0)).toBe("Select at least 1 unbound item to attach.");
  expect(refusal([timber], 1, true, 0)).toBe("Need 2 Crowns for parcel postage.");
  expect(refusal([timber], 9, false, 999)).toMatch(/^Enter a COD price between \d+ and \d+ Crowns/);
  expect(refusal([timber], 9, true, 999)).toBeUndefined();
});

test("a name stands once among the quick addresses", () => {
  const game = plainGame();
  const friends = [
    { state: "pending", username: "stranger" },
    { state: "accepted", username: "tom", characterName: "" },
    { state: "accepted", username: "tom", characterName: "Tom" },
  ];
  // The pending friend is dropped. The first "tom" has an empty character name and falls back to
  // the username; the second replaces that label under the same key.
  expect(quickAddresses(friends, game)).toEqual([{ username: "tom", label: "Tom" }]);
});

test("a letter opens the nearest mailbox in reach, or leads to it", () => {
  const box = (count: number, x: number) => ({
    id: `mailbox:${uuid(count)}`,
    label: "Mailbox",
    x,
    y: 0,
    action: "MAIL",
  });
  const game = { ...plainGame(), targets: [box(1, 400), box(2, 160), box(3, -160)] };
  const you = { x: 0, y: 0 };
  // Boxes 2 and 3 are both 160 away, and the one listed first wins.
  expect(mailboxReach(game, you, "tom")).toEqual({ mode: "open", mailboxId: uuid(2) });
  // Too far off to open any box, so the nearest becomes the target: at x = -1, box 3 is 159 away
  // sideways and box 2 is 161.
  expect(mailboxReach(game, { x: -1, y: 900 }, "tom")).toMatchObject({ targetId: `mailbox:${uuid(3)}` });
  const aboard = { ...game, you: { ...game.you, skiff: { x: 0, y: 0 } as never } };
  expect(mailboxReach(aboard, you, "tom")).toEqual({
    mode: "walk",
    message: "Walk beside a Mailbox outside to send mail to @tom.",
  });
});
