/*
 * Renders two sections that introduce the game: life in the world with three numbered steps, and
 * the three callings to choose from. Both take no props and draw their cards from constant lists
 * in this file, so a card is added or reworded in the list alone. The badges are fixed as complete
 * and don't follow the gates.
 */
import { SiteIcon, type SiteIconName, SiteStatusBadge } from "../SiteIcon";

/**
 * Icon, title and text. The order of the rows is the order of the steps, and gives them their
 * numbers.
 */
const STEPS: readonly (readonly [SiteIconName, string, string])[] = [
  ["home", "Build a home", "Gather wood and stone, choose your spot, and raise a House that is yours."],
  [
    "anchor",
    "Find a craft",
    "Saw, forge, farm, bake, sail or design. Whatever you make is of use to somebody.",
  ],
  [
    "reveal",
    "Help a community grow",
    "Share a Group’s work, join a Guild, and leave something to the next ones.",
  ],
];

export function World() {
  // The marker puts a written 0 before the index plus one, so the three steps read 01, 02 and 03;
  // a tenth would read 010. The title is the key of each card, so titles must differ.
  return (
    <section id="world" className="site-section site-paper world" aria-labelledby="world-heading">
      <p className="site-marker">01</p>
      <h2 id="world-heading">
        A home of your own. <br />
        Neighbours who know it.
      </h2>
      <div className="world-text">
        <SiteStatusBadge complete />
        <p>
          You wash ashore with empty hands. An hour later a lamp burns in your own window, there is something
          on the field, and somebody waves from the path.
        </p>
        <p>
          Nothing here runs away. Play ten minutes or a whole evening, alone or with others: your House stands
          where you left it.
        </p>
      </div>
      <ol className="site-cards">
        {STEPS.map(([icon, title, text], index) => (
          <li key={title}>
            <span className="site-marker">0{index + 1}</span>
            <SiteIcon name={icon} />
            <h3>{title}</h3>
            <p>{text}</p>
            <SiteStatusBadge complete />
          </li>
        ))}
      </ol>
    </section>
  );
}

/**
 * Icon, name and benefit, with the name as the key. The heading below says "Three callings" in
 * fixed words, so a fourth row needs a new heading as well.
 */
const SPECIALIZATIONS: readonly (readonly [SiteIconName, string, string])[] = [
  ["gust", "Wayfinder", "Travels faster, on foot and through the surf."],
  ["anchor", "Shipwright", "Builds faster, and with less wood and stone."],
  ["reveal", "Tideseeker", "Gathers more, and carries more of it home."],
];

export function Specializations() {
  // An unordered list without numbers, since the callings are a choice and not a sequence. One
  // badge above the cards speaks for all of them.
  return (
    <section className="site-section site-paper specializations" aria-labelledby="specializations-heading">
      <p className="site-eyebrow">Choose what you are good at</p>
      <h2 id="specializations-heading">
        Three callings. <br />
        One crew.
      </h2>
      <div className="world-text">
        <SiteStatusBadge complete />
        <p>Everybody can do everything. Your calling makes one part of it easier.</p>
      </div>
      <ul className="site-cards">
        {SPECIALIZATIONS.map(([icon, name, benefit]) => (
          <li key={name}>
            <SiteIcon name={icon} />
            <h3>{name}</h3>
            <p>{benefit}</p>
          </li>
        ))}
      </ul>
      <p className="site-note">In a mixed Group, all members share the bonuses.</p>
    </section>
  );
}
