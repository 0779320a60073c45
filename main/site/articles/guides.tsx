/*
 * Holds four game guides as data: each is an ArticlePage whose texts and JSX body are built once,
 * when the module loads. The list in index.ts gathers them, `articleDocument` writes the head from
 * their titles, descriptions and paths, and Article sets the frame around the body. Constants hold
 * what several guides share. The first-steps guide exists in English and in French, and the two
 * point to each other.
 */
import type { ArticlePage } from "./Article";

/**
 * Without `as const` the language would widen to string, which the type of `back` refuses. It ends
 * up as the hrefLang of the back link. The French guide has its own entry, with the same address
 * under a French label.
 */
const BACK_TO_GUIDE = { label: "Game Guide", address: "/docs/", language: "en" } as const;
/**
 * Guides that want another label spread this and override it: the French one gets "Jouer à
 * Brindova" and keeps /play/ and the "next" icon. `as const` keeps the icon a literal that
 * `action` accepts.
 */
const PLAY = { label: "Play Brindova", address: "/play/", icon: "next" } as const;
/**
 * Both versions use this same object, so each page names itself and the other, as search engines
 * expect of hreflang links. Three entries give three links in the head, and readers of any other
 * language are led to the English address. A further translation needs its entry here, under its
 * language code.
 */
const FIRST_STEPS_LANGUAGES = {
  en: "/docs/getting-started/",
  fr: "/fr/guide/bien-debuter/",
  "x-default": "/docs/getting-started/",
};

/**
 * The path has to equal the "en" entry above: the canonical link is made from one and the
 * alternate link from the other. On the link to the French version, `lang` tells screen readers
 * how to pronounce the link text, and `hrefLang` names the language of the page behind it.
 */
export const GETTING_STARTED: ArticlePage = {
  path: "/docs/getting-started/",
  language: "en",
  title: "How to Play Brindova | Getting Started",
  description:
    "Your first ten minutes in Brindova: how to move, what to pick up, and where to put your first House.",
  alternates: FIRST_STEPS_LANGUAGES,
  back: BACK_TO_GUIDE,
  heading: "Your first steps in Brindova",
  intro: "You arrive on a beach with empty hands and all the time in the world. This is how to begin.",
  action: PLAY,
  body: (
    <>
      <h2>Start at Radiroziz Evez</h2>
      <p>
        Everybody washes ashore at Radiroziz Evez, a quiet bay with a meadow behind it. On a desktop you walk
        with WASD or the arrow keys. On a touch screen, hold your finger in the direction you want to go.
      </p>
      <p>
        Look around first. The sea is behind you, the workshops that everybody may use are a short walk
        inland.
      </p>

      <h2>Walk up to what you want to use</h2>
      <p>
        Stand beside a tree, a rock or anything else you find, and click or tap it. If nothing happens, you
        are too far away: take a step closer. Inventory shows what you have collected.
      </p>
      <p>
        The book beside the Mini-Map opens the Quest Journal. Its stories are optional: follow one if you like
        to have a direction, or leave them all for later.
      </p>

      <h2>Pick a place to settle</h2>
      <p>
        With some Wood and Stone in your bag, open Build and{" "}
        <a href="/docs/building-your-first-home/">place your first House</a>. Take a spot that you like to
        look at; you will come back to it often.
      </p>
      <p>
        You can try all this without an account. Sign in to keep your progress and to meet the other players.
      </p>
      <p>
        <a href="/fr/guide/bien-debuter/" lang="fr" hrefLang="fr">
          Lire ce guide en français
        </a>
      </p>
    </>
  ),
};

/**
 * "fr" sets the language of the document and picks the French frame texts in Article. Links to
 * pages in English carry hrefLang="en", and those with French text also say so in words. The full
 * stop after the House link stands on a line of its own, yet no space appears before it, as JSX
 * drops the line break.
 */
export const BIEN_DEBUTER: ArticlePage = {
  path: "/fr/guide/bien-debuter/",
  language: "fr",
  title: "Comment jouer à Brindova | Bien débuter",
  description:
    "Vos dix premières minutes dans Brindova : se déplacer, ramasser l’utile et choisir où poser sa première maison.",
  alternates: FIRST_STEPS_LANGUAGES,
  back: { label: "Guide du jeu (en anglais)", address: "/docs/", language: "en" },
  heading: "Vos premiers pas dans Brindova",
  intro: "Vous arrivez sur une plage, les mains vides et tout le temps devant vous. Voici par où commencer.",
  action: { ...PLAY, label: "Jouer à Brindova" },
  body: (
    <>
      <h2>Commencez à Radiroziz Evez</h2>
      <p>
        Tout le monde échoue à Radiroziz Evez, une baie tranquille bordée d’une prairie. Sur ordinateur, on
        marche avec WASD ou les flèches du clavier. Sur écran tactile, maintenez le doigt dans la direction où
        vous voulez aller.
      </p>
      <p>
        Regardez d’abord autour de vous. La mer est dans votre dos ; les ateliers ouverts à tous sont un peu
        plus loin, vers l’intérieur des terres.
      </p>

      <h2>Approchez-vous de ce que vous voulez utiliser</h2>
      <p>
        Placez-vous à côté d’un arbre, d’un rocher ou d’une autre trouvaille, puis cliquez dessus ou
        touchez-le. Si rien ne se passe, vous êtes trop loin : avancez d’un pas. L’inventaire (Inventory)
        montre ce que vous avez ramassé.
      </p>
      <p>
        Le livre à côté de la mini-carte ouvre le journal de quêtes (Quest Journal). Ses histoires sont
        facultatives : suivez-en une si vous aimez avoir un but, ou gardez-les pour plus tard.
      </p>

      <h2>Choisissez où vous installer</h2>
      <p>
        Avec un peu de bois et de pierre dans votre sac, ouvrez le menu de construction (Build) et{" "}
        <a href="/docs/building-your-first-home/" hrefLang="en">
          posez votre première maison (en anglais)
        </a>
        . Prenez un endroit que vous aimez regarder : vous y reviendrez souvent.
      </p>
      <p>
        Tout cela s’essaie sans compte. Connectez-vous pour garder votre progression et rencontrer les autres
        joueurs.
      </p>
      <p>
        <a href="/docs/getting-started/" lang="en" hrefLang="en">
          Read this guide in English
        </a>
      </p>
    </>
  ),
};

/**
 * Has no `alternates`, so its head gets no hreflang links. Both first-steps guides link here by a
 * written-out address, which must change together with this path. The text names no amounts and
 * sends the reader to Build for them, so it stays true when the cost of a House changes.
 */
export const FIRST_HOME: ArticlePage = {
  path: "/docs/building-your-first-home/",
  language: "en",
  title: "Build Your First Home in Brindova | Homestead Guide",
  description:
    "What a House in Brindova takes, how to find a clear spot for it, and what you can do once you are inside.",
  back: BACK_TO_GUIDE,
  heading: "Build your first home",
  intro: "A House gives you a bed, a Cabinet for your things, and a place where friends can find you.",
  action: PLAY,
  body: (
    <>
      <h2>Gather the materials shown in Build</h2>
      <p>
        Trees give Wood, rocks give Stone. Open Build on your personal dock to see what a House needs, and how
        much of it you carry already.
      </p>

      <h2>Place your House</h2>
      <p>
        Choose the House and move its preview over the ground until it finds a clear spot. Steep slopes, wet
        ground and places too near to something else will not do, and the preview tells you which it is.
      </p>
      <p>
        Then finish the structure through its construction stages. You need not have everything at once: bring
        what you find, and the walls rise with it.
      </p>

      <h2>Come back to the house</h2>
      <p>
        Click or tap the door to enter. Inside you can rest, and keep your things in the House Cabinet while
        you travel light.
      </p>
      <p>
        New to the coast? Begin with <a href="/docs/getting-started/">your first steps</a>. Everything else is
        in the <a href="/docs/">complete Game Guide</a>.
      </p>
    </>
  ),
};

/**
 * Has neither `news` nor `alternates`: it is shared as a "website" with the common picture. The
 * last link needs an element with the id topic-social-crews in the Game Guide; if that id goes,
 * the browser just opens the guide at its top.
 */
export const WITH_FRIENDS: ArticlePage = {
  path: "/docs/play-with-friends/",
  language: "en",
  title: "Play Brindova With Friends | Co-op Game Guide",
  description:
    "How to meet your friends in Brindova, form a Group and go out together, while everybody keeps what is theirs.",
  back: BACK_TO_GUIDE,
  heading: "Play Brindova with friends",
  intro: "There is one world, and your friends are in it. This is how you find one another.",
  action: { ...PLAY, label: "Open Brindova" },
  body: (
    <>
      <h2>Join the online world</h2>
      <p>
        Every player has an account of their own. Sign in, or create one in a minute: a username and a
        password are enough.
      </p>

      <h2>Add a friend and form a Group</h2>
      <p>
        Open Friends on your personal dock. There you find a friend by username, and accept the requests that
        others send you.
      </p>
      <p>
        For an outing, form a party under Group. In Chat you agree on where to go, and arrows at the edge of
        the screen show where the others are.
      </p>

      <h2>Choose a shared outing</h2>
      <p>
        Raise a House for the newest among you, clear a labyrinth, look for dragons, or just sail to an isle.
        Your House and your belongings stay yours in a Group, and theirs stay theirs.
      </p>
      <p>
        More about all of this stands in the{" "}
        <a href="/docs/#topic-social-crews">group and social section of the Game Guide</a>.
      </p>
    </>
  ),
};
