import { assetUrl } from "../page/assets";

interface CharacterPortraitProps {
  id: string;
  /** The row of the sheet: south, east, north, west. */
  facing?: number;
  /** The column of the sheet, 0 to 5. */
  pose?: number;
  className?: string;
}

export function CharacterPortrait({ id, facing = 0, pose = 0, className = "" }: CharacterPortraitProps) {
  return (
    <span
      aria-hidden="true"
      className={`character-portrait ${className}`.trimEnd()}
      style={{
        backgroundImage: `url("${assetUrl(`/characters/${encodeURIComponent(id)}-v1.png`)}")`,
        backgroundPosition: `${pose * 20}% ${(facing * 100) / 3}%`,
      }}
    />
  );
}
