/*
 * Draws the small picture of a project part, or of the whole building for "house", and falls back
 * to the item art of REEDBINDING when pieceArt yields nothing.
 */
import { PAINT_FINISHES, type PaintFinish } from "@brindova/content/crafting/joinery";
import type { ProjectSlotId } from "@brindova/content/home-projects/slots";
import { useI18n } from "../i18n";
import { finishName } from "../inventory/crafting/joinery/plans";
import { ItemArt } from "../ui/ItemArt";
import { pieceArt } from "./labels";
import "./projects.css";

/** The picture of a part, with the colour that it is painted in. */
export function ProjectArtwork({ piece, finish }: { piece: ProjectSlotId | "house"; finish?: PaintFinish }) {
  const { t } = useI18n();
  const picture = pieceArt(piece);
  // Without a finish this stays undefined, and neither the colour swatch nor the title appears.
  const paint = finish && PAINT_FINISHES[finish];
  return (
    <span className="project-art" title={finish && finishName(t, finish)}>
      {picture ? <img src={picture} alt="" draggable={false} /> : <ItemArt itemId="REEDBINDING" size={32} />}
      {paint && <i style={{ background: paint.color }} />}
    </span>
  );
}
