import type { ReactNode } from "react";
import { renderToString } from "react-dom/server";
import { DocsPage } from "../src/docs/DocsPage";
import { speakOfEverything } from "../src/i18n/loader";
import { APP_PACKAGE, PUBLISHED_SITE } from "../src/page/build-env";
import { ARTICLES } from "./articles";
import { articleDocument, escaped, jsonForPage } from "./articles/document";
import { Landing } from "./Landing";
import { type LegalKind, LegalPage } from "./LegalPage";
import { PrerenderedPage } from "./mount";
import { parseSiteRelease } from "./release";

/** Everything of the site that is rendered before anybody asks for it. Runs with the build, not in a page. */

const SITEMAP = [
  ...["/", "/docs/", "/docs/getting-started/", "/fr/guide/bien-debuter/", "/docs/building-your-first-home/"],
  ...["/docs/play-with-friends/", "/download/", "/updates/", "/updates/first-home/"],
];
const ROOT = '<div id="root"></div>';

/** The front page's document with its markup in it, and with the release that is current now. */
export function fillLanding(document: string, releaseRecord: unknown): string {
  const release = parseSiteRelease(releaseRecord);
  if (releaseRecord && !release) throw new Error("The release record for the front page is not complete.");
  const copy = release
    ? `<script type="application/json" id="brindova-site-release">${jsonForPage(release)}</script>`
    : "";
  return filled(document, "/", <Landing initialRelease={release} />).replace(
    "</body>",
    () => `${copy}</body>`,
  );
}

export const fillGuide = (document: string): string => filled(document, "/docs/", <DocsPage />);

function filled(document: string, path: string, page: ReactNode): string {
  void speakOfEverything();
  const markup = renderToString(<PrerenderedPage>{page}</PrerenderedPage>);
  return withShareCard(document, path).replace(ROOT, () => `<div id="root">${markup}</div>`);
}

/** A legal page's document, which names the site and the app that it speaks of. Without scripts it can be read too. */
export function fillLegal(document: string, kind: LegalKind): string {
  const canonical = `<link rel="canonical" href="${PUBLISHED_SITE}/${kind}/" />`;
  void speakOfEverything();
  const markup = renderToString(
    <PrerenderedPage>
      <LegalPage kind={kind} />
    </PrerenderedPage>,
  );
  return document
    .replaceAll("%DOMAIN%", new URL(PUBLISHED_SITE).host)
    .replaceAll("%APP%", escaped(APP_PACKAGE))
    .replace("<title>", `${canonical}\n    <title>`)
    .replace(ROOT, () => `${ROOT}\n    <noscript>${markup}</noscript>`);
}

/** The articles by their paths. They take the style sheets of the legal pages. */
export function articles(legalDocument: string): [path: string, document: string][] {
  const sheets = [...legalDocument.matchAll(/<link rel="stylesheet"[^>]* href="([^"]+)"/g)].map(
    ([, address]) => address,
  );
  return ARTICLES.map((page) => [page.path, articleDocument(page, PUBLISHED_SITE, sheets)]);
}

export function sitemap(): string {
  const entries = SITEMAP.map((path) => {
    const changed = path === "/updates/first-home/" ? "<lastmod>2026-11-27</lastmod>" : "";
    return `  <url><loc>${PUBLISHED_SITE}${path}</loc>${changed}</url>\n`;
  });
  return `<?xml version="1.0" encoding="UTF-8"?>
<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">
${entries.join("")}</urlset>
`;
}

export const robots = (): string => `User-agent: *
Disallow:

Sitemap: ${PUBLISHED_SITE}/sitemap.xml
`;

/** What other sites show of a page that is linked there, taken from its own title and description. */
function withShareCard(document: string, path: string): string {
  const title = document.match(/<title>([^<]*)<\/title>/)?.[1] ?? "";
  const description = document.match(/name="description"\s+content="([^"]*)"/)?.[1] ?? "";
  const card = [
    `<link rel="canonical" href="${PUBLISHED_SITE}${path}" />`,
    '<meta name="robots" content="max-image-preview:large" />',
    '<meta property="og:site_name" content="Brindova" />',
    '<meta property="og:type" content="website" />',
    `<meta property="og:title" content="${title}" />`,
    `<meta property="og:description" content="${description}" />`,
    `<meta property="og:url" content="${PUBLISHED_SITE}${path}" />`,
    `<meta property="og:image" content="${PUBLISHED_SITE}/site/social.jpg" />`,
    '<meta property="og:image:alt" content="An illustrated Brindova homestead among forests, mountains and a bay." />',
    '<meta name="twitter:card" content="summary_large_image" />',
  ];
  return document.replace("</title>", `</title>\n    ${card.join("\n    ")}`);
}
