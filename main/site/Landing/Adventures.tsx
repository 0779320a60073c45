/*
 * Renders the section about expeditions: the Observatory with its picture, then two cards for the
 * next ones. The observatory gate switches both the badge and the paragraph under the picture,
 * while the cards show the same badge whatever the gates say. The picture component is exported,
 * since the section for makers uses it too.
 */
import { assetUrl } from "../../src/page/assets";
import { SiteIcon, type SiteIconName, SiteStatusBadge } from "../SiteIcon";
import type { Gates } from "./gates";

/**
 * Icon, name and text, in the order in which the cards take them apart. The name is also the React
 * key, so no two rows may share one.
 */
const HORIZONS: readonly (readonly [SiteIconName, string, string])[] = [
  ["reveal", "Lantern Shoal", "Find three lantern creatures on a reef, and lead them to safety."],
  ["anchor", "Hanging Garden", "Grow vines from cliff to cliff, and let an old garden bloom again."],
];

export function Adventures({ gates }: { gates: Gates }) {
  return (
    <section id="adventures" className="site-section adventures" aria-labelledby="adventures-heading">
      <p className="site-marker">02</p>
      <h2 id="adventures-heading">Adventures for an evening</h2>
      <div className="site-lead">
        <SiteStatusBadge />
        <p>Expeditions to places that the sea has kept. All of them will be free.</p>
      </div>
      <figure className="observatory-figure">
        <Picture name="observatory" width={1536} height={1024} alt={OBSERVATORY_TEXT} />
        <figcaption>
          <SiteStatusBadge complete={gates.observatory} />
          <h3>The Drowned Observatory</h3>
          <p>
            {gates.observatory
              ? "Follow the brass pipes through flooded halls and bring the great lens back to life, alone or with up to fifteen others."
              : "Flooded halls, brass pipes and a great lens that has gone dark. The expedition is coming, and still being verified."}
          </p>
          <small>Adventure illustration</small>
        </figcaption>
      </figure>
      <div className="horizons">
        <h3>The next horizons</h3>
        <p>You can sail to two more expeditions already, while we finish them.</p>
        <SiteStatusBadge />
        <ul className="site-cards">
          {HORIZONS.map(([icon, name, text]) => (
            <li key={name}>
              <SiteIcon name={icon} />
              <h4>{name}</h4>
              <p>{text}</p>
              <SiteStatusBadge />
            </li>
          ))}
        </ul>
      </div>
    </section>
  );
}

/**
 * Declared below its use, which works because the component reads it when it renders, after the
 * whole module has run.
 */
const OBSERVATORY_TEXT =
  "A domed observatory stands half under water between cliffs, its lens glowing over the evening sea.";

/**
 * The name becomes part of two file paths, so a new one needs both a full and a small image.
 */
interface PictureProps {
  name: "observatory" | "makers";
  width: number;
  height: number;
  alt: string;
}

/** An illustration, in a smaller copy for narrow screens. */
export function Picture({ name, width, height, alt }: PictureProps) {
  // For "makers" a screen up to 600px wide gets makers-small.webp and a wider one makers.webp.
  // Width and height give the browser the proportions before the lazy image arrives, so that the
  // text below doesn't jump.
  return (
    <picture>
      <source media="(max-width: 600px)" srcSet={assetUrl(`/site/${name}-small.webp`)} />
      <img src={assetUrl(`/site/${name}.webp`)} width={width} height={height} loading="lazy" alt={alt} />
    </picture>
  );
}
