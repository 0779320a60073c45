/*
 * Shows the outcome of a release check, with `state` choosing among four displays. A ready release
 * gets its details and a download link; the absent and error displays pass the caller's `retry` to
 * a button.
 */
import type { SiteRelease } from "./releaseRecord";
import { SiteIcon } from "./SiteIcon";
import type { ReleaseCheck } from "./useRelease";
import { apkSize, longDate } from "./wording";

export const APK_DOWNLOAD = "/downloads/brindova-latest.apk";

/** What can be downloaded for Android now. */
export function ReleasePanel({ release, state, retry }: ReleaseCheck) {
  // The outer element stays through all states, because screen readers announce changes inside a
  // live region that is already there. After an error the download link still appears if a release
  // is known.
  return (
    <div className="site-release" aria-live="polite" aria-atomic="true">
      {state === "loading" && <p>Checking the latest verified Android release…</p>}
      {state === "ready" && release && <CurrentRelease release={release} />}
      {state === "absent" && (
        <>
          <p>An Android release is not available here yet. You can play in your browser.</p>
          <RetryButton retry={retry} />
        </>
      )}
      {state === "error" && (
        <>
          <p>Release details are temporarily unavailable.</p>
          {release && <DownloadButton />}
          <RetryButton retry={retry} />
        </>
      )}
    </div>
  );
}

function CurrentRelease({ release: { versionCode, bytes, buildTime } }: { release: SiteRelease }) {
  return (
    <>
      <p className="site-release-build">
        Build {versionCode} <i>·</i> {apkSize(bytes)} MB <i>·</i> Android 7.0+
      </p>
      <DownloadButton />
      <p className="site-release-date">
        Released <time dateTime={buildTime}>{longDate(buildTime)}</time>
      </p>
    </>
  );
}

function DownloadButton() {
  // The address is fixed and names no build, so the link works without release details, as the
  // error display needs.
  return (
    <a className="site-button" href={APK_DOWNLOAD} download>
      Download Android APK <SiteIcon name="down" />
    </a>
  );
}

function RetryButton({ retry }: Pick<ReleaseCheck, "retry">) {
  return (
    <button type="button" className="site-link" onClick={retry}>
      Check Android release again <SiteIcon name="arrow" />
    </button>
  );
}
