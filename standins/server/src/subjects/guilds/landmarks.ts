import { regionAt } from "@brindova/content/world-geography/coast";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

const houses = unsaved((structures: readonly PlacedStructure[]) =>
  structures.filter(({ templateId, complete }) => templateId === "GUILD_CHAPTERHOUSE" && complete),
);

/** Every guild's Chapterhouse stands on the world map. */
export function hallLandmarks({ structures, record }: World): WorldLandmark[] {
  return houses(structures).flatMap(({ id, ownerId, tier = 1, ...site }) => {
    const guild = record.guilds[ownerId];
    if (!guild) return [];
    const { x, y } = siteCenter(site);
    const hall = { id, templateId: "GUILD_CHAPTERHOUSE", ownerId, tier: tier as 1 | 2 | 3 } as const;
    const { name: ownerName, tag: guildTag } = guild;
    return { ...hall, ownerName, guildId: ownerId, guildTag, x, y, regionId: regionAt(x, y) };
  });
}
