import { assetUrl } from "../page/assets";

/** A building as it stands in the world, by its template. */
export function BuildingPicture({ templateId, size = 56 }: { templateId: string; size?: number }) {
  const source = assetUrl(`/game/buildings/${templateId}.webp`);
  return (
    <img
      src={source}
      alt=""
      width={size}
      height={size}
      loading="lazy"
      draggable={false}
      className="building-picture"
    />
  );
}
