import { type MouseEvent, useEffect, useRef, useState } from "react";
import { assetUrl } from "../../src/page/assets";
import { SiteIcon } from "../SiteIcon";

const WEBM = "/site/brindova-trailer-web.webm";
const MP4 = "/site/brindova-trailer-web.mp4";
const POSTER = "/site/brindova-trailer-poster.webp";
const SMALL_POSTER = "/press/trailer-poster-small.webp";
const POSTER_SIZES = "(max-width: 600px) 100vw, (max-width: 1000px) 90vw, 45vw";

/** The trailer. Nothing of it is fetched before somebody wants to see it. */
export function TrailerPlayer() {
  const [state, setState] = useState<"poster" | "playing" | "unavailable">("poster");
  const poster = useRef<HTMLAnchorElement>(null);
  const video = useRef<HTMLVideoElement>(null);
  const fail = () => setState("unavailable");

  // What had the focus has just been replaced.
  useEffect(() => {
    if (state === "playing") video.current?.focus({ preventScroll: true });
    if (state === "unavailable") poster.current?.focus({ preventScroll: true });
  }, [state]);

  const play = (event: MouseEvent) => {
    const { button, altKey, ctrlKey, metaKey, shiftKey } = event;
    if (button !== 0 || altKey || ctrlKey || metaKey || shiftKey) return;
    event.preventDefault();
    setState("playing");
  };

  if (state === "playing") {
    return (
      <div className="site-trailer">
        <video
          ref={video}
          width="1280"
          height="720"
          poster={assetUrl(POSTER)}
          preload="metadata"
          aria-label="Brindova trailer"
          tabIndex={0}
          autoPlay
          muted
          loop
          playsInline
          controls
          // A source that fails is heard here too, although the browser may still play the next one.
          onError={({ target, currentTarget }) => target === currentTarget && fail()}
        >
          <source src={assetUrl(WEBM)} type="video/webm" />
          {/* The browser tries them in turn: only when the last one fails is there nothing to show. */}
          <source src={assetUrl(MP4)} type="video/mp4" onError={fail} />
        </video>
      </div>
    );
  }
  return (
    <div className="site-trailer">
      <a ref={poster} href={assetUrl(WEBM)} aria-label="Watch the Brindova trailer" onClick={play}>
        <img
          src={assetUrl(POSTER)}
          srcSet={`${SMALL_POSTER} 640w, ${assetUrl(POSTER)} 1280w`}
          sizes={POSTER_SIZES}
          width="1280"
          height="720"
          fetchPriority="high"
          alt=""
        />
        {/* Beside the longer name of the link, these words are for the eyes only. */}
        <span data-text="Watch trailer">
          <SiteIcon name="arrow" />
        </span>
      </a>
      {state === "unavailable" && <p role="status">The trailer couldn’t load. Try playing it again.</p>}
    </div>
  );
}
