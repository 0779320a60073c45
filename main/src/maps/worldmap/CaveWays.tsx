/*
 * Offers the given caves as buttons, each with its name, recommended level and distance from the
 * player. A press hands the cave's position to the caller, which decides how to set out.
 */
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { tilesAway } from "./MapPin";
import { levelText } from "./pins";

interface CaveWaysProps {
  caves: readonly SeaCaveEntrance[];
  player: Point;
  /**
   * Gets the bare position, not the whole entrance.
   */
  onSetOut(way: Point): void;
}

/** Each of them leads to the mouth of a cave. */
export function CaveWays({ caves, player, onSetOut }: CaveWaysProps) {
  const { t } = useI18n();
  // The heading goes too, as it would introduce an empty list.
  if (caves.length === 0) return null;
  return (
    <>
      <p className="map-pin-caves-head">{t("map.walkToCave", {}, "Walk to a sea-cave near you:")}</p>
      <div className="map-pin-caves">
        {caves.map((cave) => (
          <HudButton key={cave.id} onPress={() => onSetOut({ x: cave.x, y: cave.y })}>
            <span>
              <b>{cave.name}</b>
              <small>
                {levelText(cave.recommendedLevel)} · {tilesAway(player, cave)}
              </small>
            </span>
          </HudButton>
        ))}
      </div>
    </>
  );
}
