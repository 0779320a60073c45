import type { ReactNode } from "react";
import { GameIcon } from "../../src/ui/GameIcon";
import { SiteBrand } from "../../src/ui/site/SiteBrand";

/** A finished document of the site: it runs no script, and every link on it is a plain one. */
export interface ArticlePage {
  path: string;
  language: "en" | "fr";
  title: string;
  /** One sentence, in the page's own language. */
  description: string;
  /** The same text in other languages, by their codes; "x-default" for everybody else. */
  alternates?: Readonly<Record<string, string>>;
  /** Of news: what is shown where somebody shares the page. */
  news?: { headline: string; published: string; image: string; imageText: string };

  /** The header leads into the game. */
  playsFromHeader?: boolean;
  back: { label: string; address: string; language?: "en" };
  heading: string;
  intro: ReactNode;
  action?: { label: string; address: string; icon: "next" | "download" };
  figure?: ReactNode;
  body: ReactNode;
}

/** What stands around an article, in its language. */
const FRAME_TEXTS = {
  en: {
    skip: "Skip to content",
    home: "Brindova home",
    back: "Page navigation",
    links: "Brindova links",
    guide: "Game Guide",
    download: "Android download",
    privacy: "Privacy policy",
  },
  fr: {
    skip: "Aller au contenu",
    home: "Accueil de Brindova",
    back: "Navigation de la page",
    links: "Liens de Brindova",
    guide: "Guide du jeu (en anglais)",
    download: "Télécharger pour Android (en anglais)",
    privacy: "Confidentialité (en anglais)",
  },
};

export function Article({ page }: { page: ArticlePage }) {
  const texts = FRAME_TEXTS[page.language];
  const { back, action, news } = page;
  return (
    <div className="brindova-site">
      <a className="site-skip" href="#content">
        {texts.skip}
      </a>
      <header className="site-head">
        <SiteBrand label={texts.home} />
        {page.playsFromHeader && (
          <div className="site-actions">
            <a className="site-play" href="/play/">
              Play Brindova <GameIcon name="next" />
            </a>
          </div>
        )}
      </header>
      <main id="content" className="article site-paper" tabIndex={-1}>
        <article>
          <nav aria-label={texts.back}>
            <a href={back.address} hrefLang={back.language}>
              {back.label}
            </a>
          </nav>
          <h1>{page.heading}</h1>
          {news && (
            <p className="article-date">
              <time dateTime={news.published}>November 27, 2026</time>
            </p>
          )}
          <p className="article-intro">{page.intro}</p>
          {action && (
            <p>
              <a className="site-button site-button--large" href={action.address}>
                {action.label} <GameIcon name={action.icon} />
              </a>
            </p>
          )}
          {page.figure}
          {page.body}
        </article>
      </main>
      <footer className="site-foot">
        <nav aria-label={texts.links}>
          <a href="/docs/" hrefLang="en">
            {texts.guide}
          </a>
          <a href="/download/" hrefLang="en">
            {texts.download}
          </a>
          <a href="/privacy/" hrefLang="en">
            {texts.privacy}
          </a>
        </nav>
      </footer>
    </div>
  );
}
