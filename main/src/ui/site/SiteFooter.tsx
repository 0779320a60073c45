import type { ReactNode } from "react";
import { LanguagePicker } from "../../i18n";
import { SiteBrand } from "./SiteBrand";

interface SiteFooterProps {
  /** Where the mark leads. */
  home?: string;
  /** In the language of the page's links. */
  tagline?: string;
  /** The page's links. */
  children: ReactNode;
  withLanguage?: boolean;
}

const TAGLINE = "A living open world. A place to build and belong.";

/** The foot of a page of the site. */
export function SiteFooter({ home, tagline = TAGLINE, children, withLanguage }: SiteFooterProps) {
  return (
    <footer className="site-foot">
      <SiteBrand href={home} />
      <p>{tagline}</p>
      <nav aria-label="Footer navigation">
        {children}
        {withLanguage && <LanguagePicker compact />}
      </nav>
    </footer>
  );
}
