import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";

/** What an expedition earned, told so that everybody reads it, also whose line was cut at that moment. */

interface News {
  /** Of the letter, for whoever is away. */
  subject: string;
  news: string;
}

/** Whoever still walks about with less of its time left has read the most of it. */
const READ_MS = 6000;

/** What was told to those who were there to the end, until their pages have shown it. `step` is the last one that they took. */
const toldIn = unsaved((_: World) => new Map<LivePlayer, News & { until: number; step: number }>());

export function tellNews(
  world: World,
  player: LivePlayer,
  { shownMs, ...told }: News & { shownMs: number },
): void {
  if (world.players.has(player.account.id)) {
    world.tell(player, told.news, shownMs);
    toldIn(world).set(player, { ...told, until: Date.now() + shownMs, step: player.acknowledgedInput });
  } else tellOrWrite(world, player, told.subject, told.news);
}

/** Whose line was cut has a page that takes no steps, though the server may not know yet. They hear it when they are back. */
export function tellMissedNews(world: World): void {
  for (const [player, told] of toldIn(world)) {
    const { account, acknowledgedInput } = player;
    const isHere = world.players.get(account.id) === player;
    const leftMs = told.until - Date.now();
    const isAwake = acknowledgedInput > told.step && leftMs < READ_MS;
    told.step = acknowledgedInput;
    if (isHere && !isAwake) continue;
    toldIn(world).delete(player);
    // A line that comes back later than the news was shown brings only what is shown now.
    const back = isAwake && leftMs > 0 ? undefined : world.playerWith(account.id);
    if (back) tellOrWrite(world, back, told.subject, told.news);
  }
}
