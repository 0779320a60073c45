/*
 * Holds the entries of the two feature lists as data, which FeatureList filters and renders. Gates
 * come in at three places: "complete" may name one to set the badge, "onlyWhile" may hide an
 * entry, and "text" receives them all to choose its words. These work independently, so an entry
 * can have a fixed badge and still change its sentence. An entry with an id can be linked to, and
 * the others are keyed by their position among those shown.
 */
import { type FeatureEntry, GuideLink, PENDING } from "./FeatureList";

/** What can be done in Brindova. */
export const EXPLORE: readonly FeatureEntry[] = [
  { complete: true, text: () => "Walk through meadows, forests, foothills and along quiet shores." },
  { complete: true, text: () => "Build a House of your own, and craft at pavilions that are open to all." },
  {
    complete: true,
    text: () => "Friends are mutual, your presence can stay private, and you decide who may write to you.",
  },
  {
    complete: true,
    text: () => "Chop trees, gather stone, hold the right tool, and raise buildings stage by stage.",
  },
  {
    complete: true,
    onlyWhile: { gate: "worldMap", open: true },
    // Shown only while the worldMap gate is open. Its counterpart in the second list has the
    // opposite condition, so exactly one of the two appears.
    text: () => "Six regions, with a mini-map beside you and a map of the whole world.",
  },
  { complete: true, text: () => "Take a skiff from the beach to three isles far out." },
  {
    complete: true,
    text: () => "Find your way through the Driftline Labyrinth. Hungry critters take a Swat, or some bait.",
  },
  {
    complete: "nibblerHollow",
    // The gate named above sets only the badge: the entry is listed while it is closed too.
    text: () => "Follow the trail to Nibbler Hollow, if you feel like a scuffle.",
  },
  {
    complete: true,
    // A fragment, because the sentence contains a link. The target becomes
    // /docs/#starter-island-roaming-dragons, so it has to match an id in the guide.
    text: () => (
      <>
        Track ten dragons that roam the starting island. ·{" "}
        <GuideLink to="starter-island-roaming-dragons">Dragon guide</GuideLink>
      </>
    ),
  },
  {
    complete: true,
    text: () => "Find World Gateways on foot, then travel between those you know in an instant.",
  },
  {
    complete: true,
    text: () => (
      <>
        Open a Home Portal anywhere for five minutes, for yourself or for everybody near. ·{" "}
        <GuideLink to="personal-home-portal">Home Portal guide</GuideLink>
      </>
    ),
  },
  {
    complete: "cameraFollow",
    text: () => "A camera that follows you and turns around you, and a mini-map that glides along.",
  },
  { complete: true, text: () => "Rest in your House, furnish it, and keep your things in its Cabinet." },
  { complete: true, text: () => "Rise through levels, mind your health and stamina, and wear better gear." },
  {
    complete: true,
    text: () =>
      "Grow six crops in better and better beds, store the harvest, and keep hungry critters off the garden.",
  },
  {
    complete: "buildingManagement",
    // The same gate also changes the wording of the entry about House exteriors further down.
    text: () =>
      "Hold a building to manage it where it stands, take it down by hand, and lay paths to walk on.",
  },
  {
    id: "house-contribution-refits",
    complete: true,
    // Two gates, each choosing its own sentence, which makes four possible texts. With both closed
    // it goes on after "Glow." with "Public release pending." and then the line about a compatible
    // release. The explicit spaces are needed because JSX drops the blanks around a line break.
    text: ({ contributionFittings, specialistWorks }) => (
      <>
        Refit what your House contributes: Grove, Gale or Glow.{" "}
        {contributionFittings ? "You find it under “Contribution fittings” at your House." : PENDING}{" "}
        {specialistWorks
          ? "In the Observatory, breadth and depth works make more of it."
          : "Breadth and depth works for the Observatory follow with a compatible release."}{" "}
        <GuideLink to="house-exterior-and-vertical-rooms">Building management guide</GuideLink>
      </>
    ),
  },
  {
    id: "tide-sluices",
    complete: true,
    // The gate replaces only the middle sentence: where to find the sluice, or that the release is
    // pending. The guide link stays in both cases.
    text: ({ tideSluices }) => (
      <>
        Lead the water at the Tide Sluice beside the Observatory’s arrival terrace.{" "}
        {tideSluices ? "Sail to the Observatory landing to find it." : PENDING} ·{" "}
        <GuideLink to="tide-sluices">Tide sluices guide</GuideLink>
      </>
    ),
  },
  {
    id: "driftline-breaker",
    complete: true,
    // Follows the same pattern as the sluices, with its own gate, so either can open without the
    // other.
    text: ({ driftlineBreaker }) => (
      <>
        Drive off the Driftline Breaker with four to sixteen explorers.{" "}
        {driftlineBreaker ? "Its muster bell stands in the clearing south of Radiroziz Evez." : PENDING} ·{" "}
        <GuideLink to="driftline-breaker">Driftline Breaker guide</GuideLink>
      </>
    ),
  },
  {
    id: "stone-supports",
    complete: true,
    // The gate is called stoneCrossings, while the id and the guide chapter are called
    // stone-supports; links use the latter.
    text: ({ stoneCrossings }) => (
      <>
        Brace the broken crossings at the Observatory.{" "}
        {stoneCrossings ? "The Stone works lie east of its arrival terrace." : PENDING} ·{" "}
        <GuideLink to="stone-supports">Stone crossings guide</GuideLink>
      </>
    ),
  },
  {
    complete: true,
    // A plain string, as there is no link in it. With the gate open it begins "Hold your House to
    // give it another exterior", otherwise "Choose your House in Build to give it another
    // exterior".
    text: ({ buildingManagement }) =>
      `${buildingManagement ? "Hold your House" : "Choose your House in Build"} to give it another exterior for free. Add storeys above and cellars below.`,
  },
  {
    complete: true,
    text: () => "Run workshop machines, trade, take on work orders, and help a city grow over the years.",
  },
  { complete: true, text: () => "Publish your own reviewed designs in the Studio’s catalogue." },
  { complete: true, text: () => "Saw planks, fire kiln glass, and build the quicker Coastal Launch." },
  { complete: false, text: () => "Raise the public pavilions to higher levels together." },
  {
    complete: "regionalMaterials",
    text: () => "Make plot covers, waymarks and lookout surveys from the materials of marsh and cliffs.",
  },
  {
    complete: true,
    text: () => (
      <>
        Every region has its own materials, and now and then a harvest holds a gemstone. ·{" "}
        <GuideLink to="resource-chart-rare-harvests">Resources chart</GuideLink>
      </>
    ),
  },
  { complete: true, text: () => "Download the signed alpha for Android." },
  { complete: true, text: () => "An account, a home that stays, and everybody in one live world." },
  {
    complete: true,
    text: () => "Choose what you are good at: Wayfinder, Shipwright or Tideseeker.",
  },
  {
    complete: true,
    text: () =>
      "Go out in Groups of 2 to 16, with a finder, a chat, common waypoints and arrows to one another.",
  },
  {
    complete: "observatory",
    // Badge and sentence hang on the same gate here, so they change together: an open gate invites
    // to complete the expedition, a closed one only to follow the journey.
    text: ({ observatory }) =>
      observatory
        ? "Complete the Drowned Observatory, alone or together."
        : "Follow the journey from the first shore to the Drowned Observatory.",
  },
  {
    complete: true,
    onlyWhile: { gate: "starterTips", open: true },
    // Has no counterpart in the second list, so while starterTips is closed nothing is said about
    // tips at all.
    text: () => "Tips for the first steps, a recap when you return, and your own pace: all optional.",
  },
];

/** What is being made. */
export const FURTHER: readonly FeatureEntry[] = [
  {
    complete: false,
    onlyWhile: { gate: "worldMap", open: false },
    // Takes the place of the map entry in the first list until worldMap opens, and then disappears
    // from here.
    text: () => "Zoom and pan over the world map without a seam, with views into the distance.",
  },
  {
    complete: false,
    // The gate changes only the beginning: "More destinations" when it is open, "Puzzles inside
    // the Observatory, more destinations" when it is closed. Both have to run on into the same
    // rest.
    text: ({ observatory }) =>
      `${observatory ? "More" : "Puzzles inside the Observatory, more"} destinations, and buildings with more depth.`,
  },
  {
    complete: true,
    text: () =>
      "Homes with five levels, ports for contributions outside, and a safe way to take things down.",
  },
  {
    id: "companion-compass-trails",
    complete: true,
    // The sentence stays the same, and only the remark after it depends on compassTrails.
    text: ({ compassTrails }) => (
      <>
        Find company by what you feel like doing and how quickly, and follow a compass trail to a public
        place.
        <Pending unless={compassTrails} />
      </>
    ),
  },
  {
    id: "lasting-lookouts",
    complete: true,
    // Reads the same gate as the compass trails above, so both entries lose their remark at once.
    text: ({ compassTrails }) => (
      <>
        Raise a light that can be seen from afar: a public Lookout Walk, or a Home Lookout.
        <Pending unless={compassTrails} />
      </>
    ),
  },
  { complete: false, text: () => "More to do as a group, and towns that belong to many." },
  { complete: false, text: () => "Further specializations, and new ways in which they help one another." },
  {
    complete: false,
    text: () => "More free expeditions, more to process and craft, and works for the whole world.",
  },
  {
    complete: false,
    text: () => "Cosmetic designs that makers may sell, and adventures that players write.",
  },
];

/**
 * Adds the pending remark behind a sentence until the given gate is open.
 */
function Pending({ unless }: { unless: boolean }) {
  // The blank inside the small element separates the remark from the sentence before it, because
  // JSX drops the line break between the two.
  return unless ? null : <small> {PENDING}</small>;
}
