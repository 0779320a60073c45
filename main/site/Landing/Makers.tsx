/*
 * Presents the tools for creators: a picture, a short description, and a list that shows which of
 * them are ready. Nothing here depends on the gates, so a change of state is made by hand in the
 * list.
 */
import { SiteIcon, SiteStatusBadge } from "../SiteIcon";
import { Picture } from "./Adventures";

const MAKERS_TEXT =
  "A design study on a workbench: a brass lantern and a painted flowerbox, with swatches of colour beside them.";

/**
 * Without "as const" each row would be an array of string or boolean, and the second value would
 * no longer be a plain boolean for the badge. The names serve as keys and must differ.
 */
const STATES = [
  ["Appearance editor", true],
  ["Worldwide design publishing", true],
  ["Creator sales & adventure tools", false],
] as const;

export function Makers() {
  return (
    <section id="makers" className="site-section site-paper makers" aria-labelledby="makers-heading">
      <figure>
        <Picture name="makers" width={1024} height={1024} alt={MAKERS_TEXT} />
        <figcaption>Lantern and flowerbox design study</figcaption>
      </figure>
      <div>
        <h2 id="makers-heading">Draw it. See it in somebody’s window.</h2>
        <p>
          In the appearance studio you colour and paint the things of this world, and look at them by day and
          by night before anybody else does.
        </p>
        <p>Once a design is reviewed, it joins the worldwide catalogue, with your name on it.</p>
        <ul className="makers-states">
          {STATES.map(([name, complete]) => (
            <li key={name}>
              {name} <SiteStatusBadge complete={complete} />
            </li>
          ))}
        </ul>
        <a className="site-link" href="/docs/#expeditions-observatory-and-creator-studio">
          How to use the Studio <SiteIcon name="arrow" />
        </a>
      </div>
    </section>
  );
}
