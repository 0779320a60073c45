/*
 * Turns finished Chapterhouses into marks for the world map, each bearing the name and tag of the
 * guild that its ownerId leads to.
 */
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { markOf } from "../../world/landmarks";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

const houses = unsaved((structures: readonly PlacedStructure[]) =>
  structures.filter(({ templateId, complete }) => templateId === "GUILD_CHAPTERHOUSE" && complete),
);

/** Every guild's Chapterhouse stands on the world map. */
export function hallLandmarks({ structures, record, nameOf }: World): WorldLandmark[] {
  return houses(structures).flatMap((house) => {
    const guild = record.guilds[house.ownerId];
    // flatMap lets an empty array vanish, so a house whose owner isn't among the guilds gets no
    // mark.
    if (!guild) return [];
    const { id: guildId, name: ownerName, tag: guildTag } = guild;
    return { ...markOf(nameOf, house), templateId: "GUILD_CHAPTERHOUSE", ownerName, guildId, guildTag };
  });
}
