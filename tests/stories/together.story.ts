/*
 * Puts two players into one expedition, one in a phone-sized page and one as a visitor without a
 * browser, and lets the second finish a target while the first has its card open. The card must
 * name the friend and still cover the spot where the button was, so that a late tap does not fall
 * through to the world.
 */
import { joinCrew } from "@brindova/server/subjects/crew/crews";
import { beginExpedition } from "@brindova/server/subjects/expeditions/expedition";
import { relocate } from "@brindova/server/world/players";
import { expect, test } from "vitest";
import { PHONE, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();
const VINE = "crossing-0";

test("the card of a thing that a friend finishes first says so, and takes the press that was meant for it", async () => {
  const town = await startTown({});
  const page = await open(town.url, PHONE);
  const [eva] = await Promise.all([town.visitor("eva_is_quick"), newcomer(page, "tom_reads")]);
  await drawRarely(page);
  const players = ["tom_reads", "eva_is_quick"].map(town.player);
  joinCrew(town.world(), players[0], players[1]);
  beginExpedition(town.world(), players, "HANGING_GARDEN");
  // The target reaches the visitor a little after the expedition begins, and the lookup below
  // relies on its being there.
  await expect.poll(() => eva.now.game.targets.map(({ id }) => id)).toContain(VINE);
  const { x, y } = eva.now.game.targets.find(({ id }) => id === VINE)!;
  relocate(players[1], { x, y });
  await town.bring(page, "tom_reads", { x: x - 40, y });

  await page.keyboard.press("f");
  const card = page.getByRole("region", { name: "Contextual interaction" });
  const button = card.getByRole("button", { name: "Interact", exact: true });
  // Measured before the friend acts, because the button may be gone afterwards.
  const { x: left, y: top, width, height } = (await button.boundingBox())!;
  await eva.command("INTERACT_START", { target_id: VINE });
  await card.getByText("eva_is_quick did this.").waitFor();
  // Asks what a finger would hit at the old centre of the button.
  const isCaught = await page.evaluate(
    ([x, y]) => Boolean(document.elementFromPoint(x, y)?.closest(".shelf")),
    [left + width / 2, top + height / 2] as const,
  );
  expect(isCaught).toBe(true);
  await card.waitFor({ state: "detached" });
});
