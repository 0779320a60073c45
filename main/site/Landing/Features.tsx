/*
 * Lays out two lists of features side by side, what can be explored and what lies further ahead,
 * under a legend for the two badges. The gates are handed through to both lists, which use them to
 * choose entries, badges and wording.
 */
import { SiteIcon, SiteStatusBadge } from "../SiteIcon";
import { FeatureList } from "./FeatureList";
import { EXPLORE, FURTHER } from "./featureLists";
import type { Gates } from "./gates";

export function Features({ gates }: { gates: Gates }) {
  // The gates are read here only for the note on the Observatory; everything else that depends on
  // them happens in FeatureList.
  return (
    <section id="features" className="site-section features" aria-labelledby="features-heading">
      <p className="site-marker">04</p>
      <h2 id="features-heading">Game features</h2>
      <p className="features-legend">
        <SiteStatusBadge complete /> can be played now. <SiteStatusBadge /> is being made or checked.
      </p>
      <div className="features-columns">
        <div>
          <h3>Explore Brindova</h3>
          <FeatureList entries={EXPLORE} gates={gates} />
          <p className="site-note">
            Everything in detail:{" "}
            <a href="/docs/">
              Game Guide <SiteIcon name="arrow" />
            </a>{" "}
            {gates.observatory ? "The Observatory is available." : "The Observatory is still being verified."}
          </p>
        </div>
        <div>
          <h3>Further ahead</h3>
          <FeatureList entries={FURTHER} gates={gates} />
        </div>
      </div>
    </section>
  );
}
