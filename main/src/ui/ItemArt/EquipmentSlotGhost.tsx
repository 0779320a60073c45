/**
 * Draws the outline of what a slot is meant for in the current text colour, looked up by slot
 * name; a slot without an entry, or one named like an inherited property such as toString, still
 * renders the empty 32 by 32 svg.
 */
const GHOSTS: Readonly<Record<string, string>> = {
  mainhand: "M12 38L31 15M27 8c7 0 12 5 13 12l-8-2-6-5zM8.5 39.5a3 3 0 1 0 6 0a3 3 0 1 0-6 0z",
  offhand: "M15 17h18l2 20H13zM18 17c0-11 12-11 12 0M24 22c4 5 3 9 0 9s-4-4 0-9M12 41h24",
  pack: "M11 41V21c0-8 5-12 13-12s13 4 13 12v20zM19 9c0-5 10-5 10 0M11 25h26M18 25v5M30 25v5",
};

/** What belongs into an equipment slot that holds nothing. */
export function EquipmentSlotGhost({ slot }: { slot: string }) {
  return (
    <svg
      className="inv-slot-ghost"
      width="32"
      height="32"
      viewBox="0 0 48 48"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.8"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      {Object.hasOwn(GHOSTS, slot) && <path d={GHOSTS[slot]} />}
    </svg>
  );
}
