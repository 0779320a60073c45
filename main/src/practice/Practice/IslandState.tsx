/*
 * Copies chosen values from the snapshot, the zoom and the movement controls into data attributes
 * on one hidden element. It keeps no state and reports nothing back, so the attributes are as
 * fresh as the last render. Attribute names and text forms are what outside readers depend on, and
 * renaming one breaks them.
 */
import type { LocomotionControls } from "../../scene/sceneModel";
import type { PracticeSnapshot } from "../types";

interface IslandStateProps {
  snapshot: PracticeSnapshot;
  characterId: string;
  zoom: number;
  /**
   * When absent, the attributes fall back to height 0, "jog", "stand", "idle" and no auto-run.
   */
  locomotion?: LocomotionControls;
}

/** The sample's state for whoever inspects the page: browser checks read it. */
export function IslandState({ snapshot, characterId, zoom, locomotion }: IslandStateProps) {
  const { position, inventory, bag, characterStats: stats, homeLocation, nearbySite } = snapshot;
  // The first unfinished structure in list order; with two sites open the second is not reported.
  // It is separate from nearbySite, so a position can be given while the percentage is empty.
  const site = snapshot.structures.find(({ complete }) => !complete);
  const worn = bag.equipment;
  // Absent values become empty strings, so the attribute still exists. Items are joined as in
  // "VUROZORE:3,SHORESTONE:2". Sprinting is tested before walking and wins if both are active. The
  // rest bonus is compared with the clock during rendering, so its running out shows with the next
  // render.
  return (
    <span
      id="island-state"
      hidden
      aria-hidden="true"
      data-character={characterId}
      data-x={position.x}
      data-y={position.y}
      data-near={snapshot.nearbySalvage !== null || snapshot.nearCabin}
      data-lit={snapshot.homeBuilt}
      data-home-built={snapshot.homeBuilt}
      data-home-x={homeLocation?.x ?? ""}
      data-home-y={homeLocation?.y ?? ""}
      data-vurozore={inventory.Vurozore}
      data-stone={inventory.Shorestone}
      data-vudadorov={inventory.Vudadorov}
      data-items={snapshot.items.map(({ itemId, qty }) => `${itemId}:${qty}`).join(",")}
      data-ground-items={snapshot.groundItems.length}
      data-carry-used={snapshot.carryUsed}
      data-carry-capacity={snapshot.carryCapacity}
      data-equipped-mainhand={worn.mainhand?.itemId ?? ""}
      data-equipped-offhand={worn.offhand?.itemId ?? ""}
      data-equipped-pack={worn.pack?.itemId ?? ""}
      data-selected-hotbar={bag.selectedHotbar}
      data-structures={snapshot.structures.length}
      data-salvage-nearby={snapshot.nearbySalvage !== null}
      data-site-nearby={nearbySite !== null}
      data-site-percent={nearbySite?.percent ?? ""}
      data-site-x={site?.x ?? ""}
      data-site-y={site?.y ?? ""}
      data-specialization="Shipwright"
      data-spec-picked="true"
      data-surface={snapshot.cabin ? "cabin" : "coast"}
      data-zoom={zoom}
      data-hp={stats.hp}
      data-max-hp={stats.maxHp}
      data-stamina={stats.stamina}
      data-max-stamina={stats.maxStamina}
      data-level={stats.level}
      data-xp={stats.xp}
      data-coins={stats.coins}
      data-sanctuary={stats.inSanctuary}
      data-well-rested={stats.wellRestedUntil > Date.now()}
      data-storage-used={snapshot.houseStorage.slots.filter(Boolean).length}
      data-farm-plots={snapshot.farmPlots.length}
      data-farm-critters={snapshot.farmCritters.length}
      data-learned-scrolls={snapshot.knowledge.learnedScrollIds.length}
      data-loco-z={locomotion?.zM ?? 0}
      data-gait={locomotion?.sprintActive ? "sprint" : locomotion?.walkActive ? "walk" : "jog"}
      data-stance={locomotion?.crouchActive ? "crouch" : "stand"}
      data-pose={locomotion?.pose ?? "idle"}
      data-auto-run={locomotion?.autoRunActive ?? false}
    />
  );
}
