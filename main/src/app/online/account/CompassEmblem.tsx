/** The compass that turns while something is looked for. */
export function CompassEmblem() {
  // The parts share the centre 48,48: north runs from y 18 down to 48, south from 78 up to it. The
  // drawing is hidden from screen readers, so the words must stand beside it.
  return (
    <svg className="compass-emblem" viewBox="0 0 96 96" aria-hidden="true">
      <circle cx="48" cy="48" r="44" className="compass-ring" />
      <circle cx="48" cy="48" r="34" className="compass-face" />
      <path d="M48 6v8M48 82v8M6 48h8M82 48h8M22 22l4 4M70 70l4 4M74 22l-4 4M26 70l-4 4" />
      <g className="compass-needle">
        <path className="compass-north" d="M48 18l8 30H40z" />
        <path className="compass-south" d="M48 78l8-30H40z" />
        <circle cx="48" cy="48" r="3.5" />
      </g>
    </svg>
  );
}
