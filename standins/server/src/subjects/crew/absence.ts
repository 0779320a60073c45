import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { changeCrew } from "./crews";

/** A leader's page may only have lost its connection. */
const PATIENCE_MS = 30_000;

/** Since when the leaders are away whose crews play on, by the crews' ids. */
const awaySince = unsaved((_: World) => new Map<string, number>());

/** Only a leader can invite and set off, so in their absence the eldest who is here leads on. */
export function passOnLead(world: World): void {
  const now = Date.now();
  const away = awaySince(world);
  for (const [crewId, crew] of Object.entries(world.record.crews)) {
    const here = crew.members.flatMap(({ accountId }) => world.players.get(accountId) ?? []);
    const [heir] = here;
    if (!heir || world.players.has(crew.captainId)) {
      away.delete(crewId);
      continue;
    }
    const since = away.get(crewId) ?? now;
    away.set(crewId, since);
    if (now - since < PATIENCE_MS) continue;
    changeCrew(world, { crewId }, { ...crew, captainId: heir.account.id });
    for (const mate of here) {
      const leads = mate === heir ? "You lead" : `${heir.account.characterName} leads`;
      world.tell(mate, `Your leader is away. ${leads} the Group now.`, 8000);
    }
  }
}
