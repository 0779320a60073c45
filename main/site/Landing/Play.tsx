/*
 * Renders the ways into the game: the browser on one side, the Android download on the other. The
 * caller passes in the gates and the result of the release check; no state is kept here. The gates
 * decide what is said and shown about the Observatory, and the check goes on to the release panel
 * and to the notes on the current alpha.
 */
import { assetUrl } from "../../src/page/assets";
import { ReleasePanel } from "../ReleasePanel";
import { SiteIcon, SiteStatusBadge } from "../SiteIcon";
import type { ReleaseCheck } from "../useRelease";
import type { Gates } from "./gates";

/**
 * Shared by the section, the download box and the notes inside it, so a new prop reaches all
 * three.
 */
interface PlayProps {
  gates: Gates;
  check: ReleaseCheck;
}

/** All ways into the game. */
export function Play({ gates, check }: PlayProps) {
  // The browser half doesn't look at the release check, so it stays the same while a release is
  // loading or can't be had. The second capture is left out altogether while the Observatory is
  // closed.
  return (
    <section id="play" className="site-section play" aria-labelledby="play-heading">
      <div className="play-browser">
        <p className="site-eyebrow">Play in your browser</p>
        <h2 id="play-heading">The beach is one click away</h2>
        <p>Nothing to install. Try the sample without an account, and sign up when you want to stay.</p>
        <p className="site-ways">
          <a className="site-button site-button--large" href="/play/">
            Play Brindova <SiteIcon name="arrow" />
          </a>
          <SiteStatusBadge complete />
        </p>
        <p>
          <a className="site-link" href="/play/#harbour">
            Sign in & play online <SiteIcon name="arrow" />
          </a>{" "}
          Your House, your friends and your things are waiting there.
        </p>
        <p className="site-note">Free · For adults · 22 languages · Keyboard, mouse or touch</p>
        <p>
          <a href="/docs/getting-started/">First steps on the coast</a>
        </p>
        <Capture
          summary="See Brindova in 3D"
          src="/world-preview.png"
          alt="Two lit cottages above the sea in the evening, with vegetable beds, and neighbours on the slope beside them."
          caption="Actual 3D world capture"
        />
        {gates.observatory && (
          <Capture
            summary="See the Observatory in play"
            src={assetUrl("/site/observatory-gameplay.webp")}
            alt="An explorer in the Observatory, between brass pipes and glowing lamps."
            caption="Actual Observatory capture"
          />
        )}
      </div>
      <DownloadBox gates={gates} check={check} />
    </section>
  );
}

/**
 * The src is used as it stands, so a caller that needs assetUrl applies it before passing the path
 * in.
 */
interface CaptureProps {
  summary: string;
  src: string;
  alt: string;
  caption: string;
}

function Capture({ summary, src, alt, caption }: CaptureProps) {
  // The image is lazy, so the browser can leave it alone until somebody opens the disclosure. Its
  // size is fixed at 1280 by 720, and a capture of another shape would reserve the wrong space.
  return (
    <details className="site-disclosure">
      <summary>{summary}</summary>
      <figure>
        <img src={src} width="1280" height="720" loading="lazy" alt={alt} />
        <figcaption>
          <SiteStatusBadge complete /> {caption}
        </figcaption>
      </figure>
    </details>
  );
}

function DownloadBox({ gates, check }: PlayProps) {
  // The check is spread into the panel, so its fields are the panel's props: a field renamed in
  // one has to be renamed in the other.
  return (
    <section className="download-box" aria-labelledby="download-heading">
      <p className="site-eyebrow">
        <SiteIcon name="down" /> Brindova for Android
      </p>
      <h3 id="download-heading">Take the coast along</h3>
      <p>
        <a href="/download/">Android install and update guide</a>
      </p>
      <ReleasePanel {...check} />
      <AboutTheAlpha gates={gates} check={check} />
      <a className="site-link" href="#install-help">
        Installation & update help <SiteIcon name="arrow" />
      </a>
    </section>
  );
}

function AboutTheAlpha({ gates: { observatory }, check: { state, release } }: PlayProps) {
  // Notes count only once the check is ready. In any other state, or with no release, this is an
  // empty list, and the ul below is left out rather than shown empty.
  const notes = state === "ready" ? (release?.releaseNotes ?? []) : [];
  // With the Observatory open, the condition in the last paragraph yields false, which React
  // renders as nothing, so the sentence runs "Still being built: shared towns, more expeditions".
  // Each note is its own key, so two equal notes in one release would clash.
  return (
    <details className="site-disclosure">
      <summary>What’s in the current alpha?</summary>
      <p>The whole coast: gathering, building, farming, crafting, trading, sailing, sea caves and dragons.</p>
      <p>
        An online account keeps your House, your things, your friends and your place in the world.{" "}
        {observatory
          ? "What you earn in the Observatory stays with you too."
          : "Rewards from the Observatory are still being verified."}{" "}
        On Android you sign in again whenever the app has been closed.
      </p>
      {notes.length > 0 && (
        <ul>
          {notes.map((note) => (
            <li key={note}>{note}</li>
          ))}
        </ul>
      )}
      <p>
        Still being built: {!observatory && "the full Observatory expedition, "}shared towns, more expeditions
        and further callings.
      </p>
    </details>
  );
}
