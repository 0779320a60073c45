/*
 * Turns an article into a complete HTML string. The head is joined from strings, so titles,
 * descriptions and addresses go through `escaped` there, while React escapes the text of the body
 * itself. The markup is static and is not meant for hydration.
 */
import { renderToStaticMarkup } from "react-dom/server";
import { Article, type ArticlePage } from "./Article";

const SOCIAL_IMAGE = {
  image: "/site/social.jpg",
  imageText: "An illustrated Brindova homestead among forests, mountains and a bay.",
};

/** An article as a whole document. `origin` is where the site lives, `styleSheets` are the addresses of its sheets. */
export function articleDocument(page: ArticlePage, origin: string, styleSheets: readonly string[]): string {
  return `<!doctype html>
<html lang="${page.language}">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
    <link rel="icon" href="/mark.svg" type="image/svg+xml">
    <title>${escaped(page.title)}</title>
    ${[...describe(page, origin), ...styleSheets.map(styleSheet)].join("\n    ")}
  </head>
  <body>${renderToStaticMarkup(<Article page={page} />)}</body>
</html>
`;
}

/**
 * Addresses are made by plain joining. Paths begin with a slash, so `origin` must not end with
 * one. Without `news` the page is a "website" with the shared picture.
 */
function describe(page: ArticlePage, origin: string): string[] {
  const { path, title, description, alternates = {}, news } = page;
  const { image, imageText } = news ?? SOCIAL_IMAGE;
  const address = origin + path;
  return [
    meta("name", "description", description),
    meta("name", "robots", "max-image-preview:large"),
    `<link rel="canonical" href="${escaped(address)}">`,
    ...Object.entries(alternates).map(
      ([language, path]) => `<link rel="alternate" hreflang="${language}" href="${escaped(origin + path)}">`,
    ),
    meta("property", "og:site_name", "Brindova"),
    meta("property", "og:type", news ? "article" : "website"),
    meta("property", "og:title", title),
    meta("property", "og:description", description),
    meta("property", "og:url", address),
    meta("property", "og:image", origin + image),
    meta("property", "og:image:alt", imageText),
    meta("name", "twitter:card", "summary_large_image"),
    ...(news ? [structuredData(news, address, origin)] : []),
  ];
}

function structuredData(
  { headline, published, image }: NonNullable<ArticlePage["news"]>,
  address: string,
  origin: string,
): string {
  const data = {
    "@context": "https://schema.org",
    "@type": "Article",
    headline,
    datePublished: published,
    image: [origin + image],
    mainEntityOfPage: address,
    author: { "@type": "Organization", name: "Brindova", url: origin },
  };
  return `<script type="application/ld+json">${jsonForPage(data)}</script>`;
}

/** JSON that can't end the element it stands in. */
export function jsonForPage(value: unknown): string {
  return JSON.stringify(value).replaceAll("<", "\\u003c");
}

const styleSheet = (address: string) => `<link rel="stylesheet" href="${escaped(address)}">`;

const meta = (kind: "name" | "property", name: string, content: string) =>
  `<meta ${kind}="${name}" content="${escaped(content)}">`;

export function escaped(text: string): string {
  // The ampersand goes first; otherwise < would become &lt; and then &amp;lt;. Single quotes are
  // left alone, so attributes filled with the result need double quotes.
  return text
    .replaceAll("&", "&amp;")
    .replaceAll("<", "&lt;")
    .replaceAll(">", "&gt;")
    .replaceAll('"', "&quot;");
}
