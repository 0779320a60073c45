/*
 * Holds the questions and answers of the landing page as data, with wording that follows the
 * gates. An entry is plain text where nothing depends on the release, and a function of Gates
 * where something does; nothing here fetches or stores a release. The badge and the answer are
 * decided separately, by complete and by answer, so an entry that should change as a whole has to
 * name the same gate in both. Three answers hand their lists to FeatureList, and the quest answer
 * picks its first paragraph through journalAnswer.
 */
import type { ReactNode } from "react";
import { SiteStatusBadge } from "../SiteIcon";
import { type FeatureEntry, FeatureList, GuideLink, PENDING } from "./FeatureList";
import type { GateName, Gates } from "./gates";

/**
 * One question with its answer. A gate name in complete ties the badge to the release, while a
 * plain true or false stays as it is until somebody edits the entry.
 */
export interface Question {
  /** Where links from elsewhere lead. */
  id?: string;
  /**
   * Code that shows the question has to handle both forms. The function is for a title that would
   * be wrong on one side of a gate, as with observatory-plan.
   */
  question: string | ((gates: Gates) => string);
  /** Without it, the question carries no badge. */
  complete?: boolean | GateName;
  /**
   * Needed where two states are too few: complete can say only yes or no, and the entry
   * optional-quests has three labels.
   */
  badgeLabel?(gates: Gates): string | undefined;
  /**
   * No answer below calls a hook, so each can be run as an ordinary function during another
   * component's render. One that did would tie the order of hooks to the order of questions.
   */
  answer(gates: Gates): ReactNode;
}

/** The last question is answered by the feedback form, which the page adds. */
export const QUESTIONS: readonly Question[] = [
  {
    id: "current-alpha",
    question: "What can I play now?",
    complete: true,
    // The badge is fixed, but the last sentence follows the observatory gate. That gate looks at a
    // proof and not at versions: protocol 54 with content 53 and no proof still reads as being
    // verified.
    answer: ({ observatory }) => (
      <>
        <p>
          A whole coast. You gather, build a House, farm, craft, trade, sail, explore sea caves and meet the
          people who live next to you. It costs nothing, and your first minute needs no account.
        </p>
        <p>
          It is an alpha: things still change, and now and then something breaks.{" "}
          {observatory
            ? "The Drowned Observatory is open to everybody who has earned the way there."
            : "The Drowned Observatory is still being verified."}
        </p>
      </>
    ),
  },
  {
    id: "farming-homestead",
    question: "Can I have a farm?",
    complete: true,
    // Reads no gate, so it says the same with a null release as with a full one. The number of
    // crops is part of the text and has to be kept up by hand.
    answer: () => (
      <p>
        Yes. Lay out plots beside your House and sow any of six crops. Silos keep the harvest, a barn mills
        and bakes it. Hungry critters like your garden too, so put up fences and a scarecrow. Nothing is eaten
        while you are away.
      </p>
    ),
  },
  {
    id: "scrolls-knowledge",
    question: "What are scrolls for?",
    complete: true,
    answer: () => (
      <p>
        You study a scroll once and know it for good: a recipe, a knack, or a chart. Your folio lists what you
        have learned, and at a Drafting Table you can copy it for a friend.
      </p>
    ),
  },
  {
    id: "driftline-labyrinth",
    question: "What waits in the Driftline Labyrinth?",
    complete: true,
    answer: () => (
      <p>
        A maze that is dug anew for every visit. Your map shows only what you have seen. Release three seals,
        open the vault, and carry the strongbox back to the stairs. If it goes wrong you wake outside, with
        everything you had.
      </p>
    ),
  },
  {
    id: "nibbler-hollow",
    question: "Can I fight a creature on the coast?",
    complete: "nibblerHollow",
    // Two gates, but no contradiction between the paragraphs: driftlineBreaker asks for protocol
    // 54 and content 53, well above the 24 and 25 of nibblerHollow, so the second paragraph cannot
    // follow the words about a plan. With protocol 30 and content 30 the reader gets the first
    // paragraph alone.
    answer: ({ nibblerHollow, driftlineBreaker }) => (
      <>
        <p>
          {nibblerHollow
            ? "Yes, at Nibbler Hollow, a short walk south of the first beach, just east of the craft quarter. Watch the creature crouch, then swat. If you would rather not, walk around it."
            : "That is planned. Meanwhile your Swat works on the critters of the labyrinth."}
        </p>
        {driftlineBreaker && (
          <p>
            With at least four explorers you can also face the Driftline Breaker: ring its muster bell in the
            clearing south of Radiroziz Evez.
          </p>
        )}
      </>
    ),
  },
  {
    id: "observatory-plan",
    // Title, badge and closing paragraph all hang on the observatory gate and change together.
    // Moving one of them to another gate would let the title speak of a plan while the answer
    // calls the expedition available.
    question: ({ observatory }) =>
      observatory ? "What happens inside the Observatory?" : "What is planned inside the Observatory?",
    complete: "observatory",
    answer: ({ observatory }) => (
      <>
        <p>
          The tide has taken an old observatory. You follow its brass pipes, read its diagrams and bring power
          back to one hall after another.
        </p>
        <p>
          Go alone or with up to fifteen others. What your Houses contribute decides which ways you can open.
        </p>
        <p>
          {observatory
            ? "The expedition is available now."
            : "It is being verified, and stays marked as Coming until a release has proved the whole earned journey."}
        </p>
      </>
    ),
  },
  {
    id: "character-choice",
    question: "Can I choose my character and name?",
    complete: "characterChoice",
    // Only the first paragraph depends on the gate, which opens at protocol 5. With a null release
    // the protocol counts as 0, so the reader is told to wait for the next release.
    answer: ({ characterChoice }) => (
      <>
        <p>
          {characterChoice
            ? "Yes: twelve characters, four outfits, and a name of your own."
            : "Choosing among twelve characters and a name of your own comes with the next release."}
        </p>
        <p>Looks are free and change nothing in play. You can change your mind as often as you like.</p>
      </>
    ),
  },
  {
    id: "friend-invitations",
    question: "How do I add friends, or invite somebody new?",
    complete: "friendInvitations",
    // The notice stands in front of the instructions instead of replacing them, so the steps are
    // shown either way. Once the gate is open the expression is false, and React renders nothing
    // for it.
    answer: ({ friendInvitations }) => (
      <>
        {!friendInvitations && (
          <p>Private friend links and their welcome gifts come with the next verified release.</p>
        )}
        <p>
          Open Friends on your personal dock and type a username; you are friends once the other accepts. For
          somebody who doesn’t play yet, make a private link and send it yourself.
        </p>
      </>
    ),
  },
  {
    id: "social-safety",
    question: "What is planned for privacy and Group Chat?",
    complete: false,
    // With complete set to false no release can change the badge. The answer therefore separates
    // what is still to come from what can be done today, and both halves need an edit when the
    // plan is carried out.
    answer: () => (
      <p>
        Finer choices about who sees and reaches you, also within a Group. Today you can already block, mute,
        report and appear invisible.
      </p>
    ),
  },
  {
    id: "world-map",
    question: "How large is the world?",
    complete: "worldMap",
    // The worldMap gate, open from protocol 7, decides the badge of the question and the second
    // paragraph. The last paragraph is independent of it: it has an id and a badge of its own, and
    // that badge is complete in either case.
    answer: ({ worldMap }) => (
      <>
        <p>
          Six regions in one continuous world, from a mild meadow to pale shoals far out. You explore it on
          foot.
        </p>
        <p>
          {worldMap
            ? "The world map shows all of it: houses, gates, caves, cities and the people you know."
            : "A map of the whole world is coming."}
        </p>
        <p id="compact-world-update">
          <SiteStatusBadge complete /> The regions have moved closer together, so that the next shore is a
          short trip. {PENDING}
        </p>
      </>
    ),
  },
  {
    id: "persistent-guilds",
    question: "Are there guilds that last?",
    complete: true,
    answer: () => (
      <p>
        Yes. A Guild begins with three people, has a hall of its own, and is still there when everybody has
        signed out. <GuideLink to="guilds-charters-harmony-and-wings">Read the Guild guide</GuideLink>
      </p>
    ),
  },
  {
    id: "world-play",
    question: "What is there to do, and can I play alone?",
    complete: false,
    answer: () => (
      <p>
        You can do nearly everything alone and at your own pace. More small works, places and surprises for
        one person or many are on their way.
      </p>
    ),
  },
  {
    id: "optional-quests",
    question: "Do I have to follow quests?",
    complete: "journalVerified",
    // The full proof is asked first and wins whatever the protocol is. Without it protocol 17
    // gives “Journal available” and protocol 16 gives “Coming”. The proofs for first use and for
    // returning players do not touch the label, only the answer.
    badgeLabel: ({ journalVerified, journalOpened }) =>
      journalVerified ? "Available" : journalOpened ? "Journal available" : "Coming",
    // Takes the gates whole because journalAnswer weighs four of them. The other three paragraphs
    // have to stay true beside each text it can return.
    answer: (gates) => (
      <>
        <p>{journalAnswer(gates)}</p>
        <p>No. Nothing else in the game depends on a story.</p>
        <p>Accept one, several or none, and set any of them aside whenever you like.</p>
        <p>What you did before you accepted a story counts.</p>
      </>
    ),
  },
  {
    id: "market-search",
    question: "How do I find something at the Market?",
    complete: true,
    answer: () => (
      <p>
        Search by its name, or by what you need it for, such as “carry more”. Prices stay within a fair band.
      </p>
    ),
  },
  {
    id: "sawmill-crafting",
    question: "How do I make planks and tool handles?",
    complete: true,
    // The levels are typed into the sentence, not read from the rules of the game, so a change of
    // those rules does not reach this answer by itself.
    answer: () => (
      <p>
        Take Wood to a Sawmill. There is a public one near Radiroziz Evez, so you need not build your own
        first. Planks need level 5, handles level 6.
      </p>
    ),
  },
  {
    id: "regional-crafting",
    question: "What are Marsh and Cliff materials good for?",
    complete: "regionalMaterials",
    // Here the gate moves the badge alone. At content 23 and at content 24 the sentence is the
    // same, so it must describe the use of the materials without claiming that they are available.
    answer: () => (
      <p>Covers that protect your plots, waymarks for your own map, and surveys for your lookouts.</p>
    ),
  },
  {
    id: "craft-quarter",
    question: "Where can I craft without a workshop of my own?",
    complete: true,
    // The question is about the public machines, hence the fixed badge. The saving is a separate
    // matter that opens with content 43, whatever the protocol, and it changes only the last
    // paragraph.
    answer: ({ craftExpertise }) => (
      <>
        <p>South of the first beach stands the craft quarter: sawmill, forge, kiln, boathouse and more.</p>
        <p>Its machines are open to everybody, at any hour.</p>
        <p>
          {craftExpertise
            ? "The more you make of one craft, the less material it takes you."
            : "Savings for those who practise one craft follow with a compatible update."}
        </p>
      </>
    ),
  },
  {
    id: "swimming-and-sailing",
    question: "Can I swim, and how do I get a boat?",
    complete: true,
    answer: () => (
      <p>
        Walk into the water and you swim. A skiff of your own costs nothing: build a House, mount a heart on
        it and put up a Harbor Lantern, then attune the relay inside and take the Compass to its pedestal.
        From then on the skiff lies at the shore near your House.
      </p>
    ),
  },
  {
    id: "activity-pavilion",
    question: "Which games are there at the Pavilion?",
    complete: true,
    answer: () => (
      <p>
        Ring bells in the right order, or lead light over mirrors to its lamps. Up to sixteen can join in.
      </p>
    ),
  },
  {
    id: "cultivation",
    question: "Can I breed flowers?",
    complete: true,
    answer: () => (
      <p>
        Yes. Tend a flower well and it grows finer; cross two kinds and you may get one that nobody planted.
      </p>
    ),
  },
  {
    id: "house-decorations",
    question: "How much can I put into my House?",
    complete: "decorations",
    // The explicit blank after the choice is needed: JSX drops a line break next to an expression,
    // and the two sentences would run together.
    answer: ({ decorations }) => (
      <p>
        {decorations
          ? "The larger budget for decorations is available."
          : "A larger budget for decorations is planned."}{" "}
        Every piece takes some of it, and you see how much is left before you place the next.
      </p>
    ),
  },
  {
    id: "chart-house",
    question: "Can my Group plan a route?",
    complete: true,
    answer: () => (
      <p>
        At the desk of a Chart House you string up to six places into a route, and choose who in your Group
        may see it.
      </p>
    ),
  },
  {
    id: "social-controls",
    question: "How do I control who contacts me?",
    // SOCIAL_CONTROLS is declared further down. That works because the name is read when the
    // answer is called, after the module has loaded; used directly as a value in this array it
    // would throw on import.
    answer: (gates) => <FeatureList entries={SOCIAL_CONTROLS} gates={gates} />,
  },
  {
    id: "planned-conversations",
    question: "What about Chat and Group voice?",
    // The question itself has no badge, since each entry of the list brings its own complete. The
    // id is an address and need not follow the state of those entries; changing it would break
    // links that use it.
    answer: (gates) => <FeatureList entries={CONVERSATIONS} gates={gates} />,
  },
  {
    id: "full-group-work",
    question: "Can sixteen players gather and build together?",
    // The gate wants both numbers: protocol 47 with content 46 still reads as coming. The gates
    // are kept whole here because FeatureList needs them too.
    answer: (gates) => (
      <>
        <p>
          {gates.groupWork ? "Available in the current play release." : "Coming to the playable release."}
        </p>
        <FeatureList entries={FULL_GROUPS} gates={gates} />
      </>
    ),
  },
  {
    id: "crafting-career",
    question: "Will there be a crafting career?",
    complete: false,
    answer: () => (
      <p>Yes. What you make well over the years is to become a career, up to a masterwork with your name.</p>
    ),
  },
  {
    id: "resource-finding",
    question: "How do I recognise and find resources?",
    complete: true,
    answer: () => (
      <p>
        Everything grows where it belongs: reeds on wet banks, cedar high up, sea-glass on the beach. Press
        “Find” beside anything you lack, and the mini-map marks an area to look in.
      </p>
    ),
  },
  {
    id: "rare-resources",
    question: "What does each place give, and how rare are gems?",
    complete: true,
    answer: () => (
      <p>
        Any harvest may hold a gem besides; the richer the source, the more often.{" "}
        <GuideLink to="resource-chart-rare-harvests">Resources chart</GuideLink>
      </p>
    ),
  },
  {
    id: "creator-terms",
    question: "Will creators earn something?",
    complete: false,
    answer: () => (
      <p>
        Makers are to be able to ask a small price for cosmetic designs. The terms for makers and buyers will
        be published before the first sale. Nothing is for sale today.
      </p>
    ),
  },
  {
    id: "adventure-licences",
    question: "Can I host adventures that I wrote?",
    complete: false,
    answer: () => <p>Paid hosting of authored adventures is planned. Playing stays free.</p>,
  },
  {
    id: "install-help",
    question: "How do I install or update the Android app?",
    // Instructions, not a feature that a release brings, so complete is left out and no badge
    // appears.
    answer: () => (
      <>
        <p>
          Download the APK and open it from your browser or from Downloads. If Android asks, allow
          installation from this source. To update, install the latest build over the app you have: your
          settings stay.
        </p>
        <p>
          <a href="/download/">Android install and update guide</a>
        </p>
      </>
    ),
  },
  {
    question: "I can’t get into my account. What now?",
    // This entry has no id, which the type allows. Code that walks through QUESTIONS therefore
    // cannot count on one, for instance as a list key.
    answer: () => (
      <p>
        If you gave a recovery address, choose “Recover account” where you sign in, and we send a code by
        e-mail. Without an address nobody can reset your password, so it is worth adding one.
      </p>
    ),
  },
  {
    id: "privacy",
    question: "What stays on my device, and what does the server keep?",
    // The optional words begin with their own comma, and the text after them begins with another.
    // Open, the sentence runs “your username, your character’s name and looks, your House”;
    // closed, it runs “your username, your House”. Moving either comma spoils one of the two.
    answer: ({ characterChoice }) => (
      <>
        <p>The sample keeps your settings on your device and forgets the rest when you close it.</p>
        <p>
          For an account the server keeps your username
          {characterChoice && ", your character’s name and looks"}, your House, your things, your friends and
          messages, and where you are. The <a href="/privacy/">Privacy Policy</a> has the details.
        </p>
      </>
    ),
  },
];

/**
 * Chooses the text for the strongest proof, so the order of the tests matters. A release with
 * every proof and protocol 54 meets all four conditions, and only the first return keeps it from
 * getting one of the weaker texts.
 */
function journalAnswer(gates: Gates): string {
  if (gates.journalVerified) {
    return "The journal beside the mini-map holds the shoreline, maker, Strongbox, Observatory and Tideglow stories. Choose whichever you like.";
  }
  // Placed before the test for returning players: when both proofs are there but the full one is
  // missing, the reader gets the text for new players.
  if (gates.journalFirstUse) {
    return "As a new player you can read all five leads and finish the shoreline story. The others conclude once you have earned their milestones.";
  }
  if (gates.journalReturning) {
    return "Returning players who have earned the milestones can complete all five stories. The journeys of fresh players are still under test.";
  }
  // This gate rests on the protocol alone, from 17 on, so the text may promise that the journal
  // opens but not that its stories can be completed.
  if (gates.journalOpened) {
    return "The book beside the mini-map opens the quest journal, and you can read any lead before you accept it. Its five stories are undergoing connected checks.";
  }
  // Reached with a protocol below 17 and none of the three proofs, which includes a null release.
  return "A quest journal of its own, with optional stories of the coast, is coming.";
}

/**
 * The entries write text as a function even where the words are fixed, unlike question above,
 * which may also be a plain string.
 */
const SOCIAL_CONTROLS: readonly FeatureEntry[] = [
  {
    complete: true,
    text: () =>
      "Ten signals that everybody understands, mutual friends, and Block and Report beside every message.",
  },
  { complete: false, text: () => "Choices for each kind of contact and each circle of people." },
];

const CONVERSATIONS: readonly FeatureEntry[] = [
  { complete: true, text: () => "Talk to those around you. What you say is heard nearby, and only there." },
  { complete: true, text: () => "Write to friends and to your Group." },
  {
    complete: true,
    text: () => "Talk aloud within your Group. Your microphone stays off until you turn it on.",
  },
  {
    id: "hall-events",
    complete: true,
    text: () => "Put an event on the board of a Community Hall, and see who comes.",
  },
];

/**
 * The size of a full group is written out in both entries and in the question that shows them, so
 * a change has to be made in each place.
 */
const FULL_GROUPS: readonly FeatureEntry[] = [
  {
    id: "full-group-gathering",
    complete: true,
    text: () => "All sixteen can work at one source, as long as it lasts.",
  },
  {
    id: "full-group-construction",
    complete: true,
    text: () => "All sixteen can bring material to one site and raise it together.",
  },
];
