/*
 * A form with one field that turns a typed tile ID into a pin for its caller, or warns that there
 * is no such tile.
 */
import { parseWorldTileId } from "@brindova/content/world-geography/tiles";
import { type FormEvent, useId, useState } from "react";
import { useI18n } from "../../i18n";
import { StatusLine } from "../../ui/StatusLine";
import type { MapPin } from "./MapPin";
import { tilePin } from "./pins";

/** Finds a tile by the name that pins show. */
export function TileIdLookup({ onPick }: { onPick(pin: MapPin): void }) {
  const { t } = useI18n();
  const id = useId();
  // Set anew at each submit, so the warning stays while the player corrects the text.
  const [isWrong, setWrong] = useState(false);
  const find = (event: FormEvent<HTMLFormElement>) => {
    // Otherwise the browser would send the form and load the page again.
    event.preventDefault();
    // The input keeps its own value, which is read by its name "tile"; spaces around a pasted ID
    // do not matter.
    const tile = parseWorldTileId(String(new FormData(event.currentTarget).get("tile")).trim());
    setWrong(!tile);
    if (tile) onPick(tilePin(tile));
  };
  return (
    <form className="field tile-lookup" onSubmit={find}>
      <label htmlFor={id}>{t("map.tileId", {}, "Tile ID")}</label>
      <div>
        <input
          id={id}
          name="tile"
          placeholder="34-39"
          autoComplete="off"
          maxLength={15}
          aria-invalid={isWrong || undefined}
        />
        <button type="submit" className="hud-button" data-hud-activation="">
          {t("map.findTile", {}, "Find tile")}
        </button>
      </div>
      <StatusLine tone="warning">
        {isWrong && t("map.wrongTile", {}, "Enter a tile ID within the World Map.")}
      </StatusLine>
    </form>
  );
}
