import { type GuildProfession, MACHINE_PROFESSIONS } from "@brindova/content/guilds";
import type { GuildArtisan } from "@brindova/protocol/rest/guilds";

/** What an artisan has machines for. A machine in several workshops counts once, and two machines of a craft twice. */
export function workshopLevels({ workshops }: Pick<GuildArtisan, "workshops">): GuildProfession[] {
  const machines = new Set(workshops.flatMap((workshop) => workshop.machines));
  return [...machines].flatMap((machine) => MACHINE_PROFESSIONS[machine] ?? []);
}
