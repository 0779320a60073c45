/*
 * Defines the download page, the list of updates and the first update as ArticlePage data. The
 * list links to the update and repeats its summary. Only the update has `news`, which gives it a
 * date line, a sharing picture of its own and structured data in the head.
 */
import type { ArticlePage } from "./Article";

/**
 * Stands both in the list of updates and as the intro of the update itself, so the two can't drift
 * apart.
 */
const FIRST_HOME_SUMMARY = "Explore on foot, gather what you need, and give the coast its first lit window.";

/**
 * The APK address is written out here and again as APK_DOWNLOAD in ReleasePanel.tsx; if the file
 * moves, both must change. `playsFromHeader` adds the play link at the top, as the main button is
 * taken by the download.
 */
export const DOWNLOAD: ArticlePage = {
  path: "/download/",
  language: "en",
  title: "Download Brindova for Android | Official Signed APK",
  description:
    "Download the official signed Brindova app for Android, and install or update it in three steps.",
  playsFromHeader: true,
  back: { label: "Game Guide", address: "/docs/", language: "en" },
  heading: "Download Brindova for Android",
  intro: "The same world as in your browser, on your phone or tablet. Free, and signed by us.",
  action: { label: "Download the latest APK", address: "/downloads/brindova-latest.apk", icon: "download" },
  body: (
    <>
      <h2>Install the Android alpha</h2>
      <ol>
        <li>Download the APK, and open it from your browser or from Downloads.</li>
        <li>If Android asks, allow installation from this source, if you choose to.</li>
        <li>Open the app, and sign in for connected play.</li>
      </ol>

      <h2>Update an existing installation</h2>
      <p>Install the latest build over the app that you have. Your local preferences are kept.</p>
      <p>
        Rather not install anything? You can also <a href="/play/">play Brindova in your browser</a>. New
        here? Read the <a href="/docs/getting-started/">first steps guide</a>.
      </p>
    </>
  ),
};

/**
 * Without an `action` Article leaves the button out. The intro promises the newest first, so a
 * further update belongs above the present one, with its day given twice: once for readers and
 * once in `dateTime`.
 */
export const UPDATES: ArticlePage = {
  path: "/updates/",
  language: "en",
  title: "Brindova Updates | Open-World Alpha and Release Notes",
  description: "What is new in the open-world alpha of Brindova.",
  playsFromHeader: true,
  back: { label: "Game Guide", address: "/docs/", language: "en" },
  heading: "Brindova updates",
  intro: "What has changed on the coast, the newest first.",
  body: (
    <>
      <h2>
        <a href="/updates/first-home/">Your first home in Brindova</a>
      </h2>
      <p>
        <time dateTime="2026-11-27">November 27, 2026</time> · {FIRST_HOME_SUMMARY}
      </p>
      <p>
        What the build of today contains stands in the <a href="/#play">current alpha release details</a>.
      </p>
    </>
  ),
};

/**
 * The picture path serves twice: `describe` puts the origin before it for sharing, and the figure
 * loads it as it is. Width and height let the browser keep a 16:9 space (1280 to 720) free until
 * the picture arrives. `imageText` describes it where the page is shared, `alt` on the page
 * itself.
 */
export const FIRST_HOME_UPDATE: ArticlePage = {
  path: "/updates/first-home/",
  language: "en",
  title: "Your First Home in Brindova | Alpha Update",
  description:
    "The Brindova alpha lets you explore on foot, gather materials and raise a first House of your own.",
  news: {
    headline: "Your first home in Brindova",
    published: "2026-11-27",
    image: "/press/coastal-alpha.webp",
    imageText: "A recorded in-game view of the starting area at Radiroziz Evez.",
  },
  back: { label: "Brindova updates", address: "/updates/" },
  heading: "Your first home in Brindova",
  intro: FIRST_HOME_SUMMARY,
  action: { label: "Explore Brindova", address: "/play/", icon: "next" },
  figure: (
    <figure>
      <img
        src="/press/coastal-alpha.webp"
        width="1280"
        height="720"
        alt="An explorer on the beach at Radiroziz Evez, with the first supplies around and a boulder at the edge of the meadow."
      />
      <figcaption>Starting out at Radiroziz Evez in the Brindova alpha.</figcaption>
    </figure>
  ),
  body: (
    <>
      <h2>Explore on foot</h2>
      <p>
        Follow the shore, or turn inland to the woods. Whatever you need grows or lies somewhere: walk up to a
        tree or a stone and gather it.
      </p>

      <h2>Make somewhere worth returning to</h2>
      <p>
        When you carry enough, open Build. The preview of your House finds the ground that can be used, and
        the door is your way in once it stands.
      </p>
      <p>
        With an account your home stays, also while you are away. The{" "}
        <a href="/docs/getting-started/">first steps guide</a> takes you from the beach to your door, and
        there are <a href="/download/">Android installation options</a> too.
      </p>
    </>
  ),
};
