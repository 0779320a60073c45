import type { CSSProperties } from "react";
import { GAME_ICONS, type IconName, type IconShape } from "./icons";

interface GameIconProps {
  name: string;
  className?: string;
  style?: CSSProperties;
}

/** They point along the line that one reads, and turn with it. */
const ALONG_THE_LINE = ["back", "next"];

/** A pictogram without a text of its own; an unknown name keeps the room of one. */
export function GameIcon({ name, className = "", style }: GameIconProps) {
  const shapes: readonly IconShape[] = Object.hasOwn(GAME_ICONS, name) ? GAME_ICONS[name as IconName] : [];
  return (
    <svg
      className={`game-icon ${ALONG_THE_LINE.includes(name) ? "icon-along " : ""}${className}`.trimEnd()}
      style={style}
      width="24"
      height="24"
      viewBox="0 0 24 24"
      aria-hidden="true"
      focusable="false"
    >
      {shapes.map(({ path, accent }) => (
        <path key={path} d={path} className={accent} />
      ))}
    </svg>
  );
}
