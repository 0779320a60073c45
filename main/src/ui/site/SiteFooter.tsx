import type { ReactNode } from "react";
import { LanguagePicker, useI18n } from "../../i18n";
import { SiteBrand } from "./SiteBrand";

interface SiteFooterProps {
  /** Where the mark leads. */
  home?: string;
  /** The page's links. */
  children: ReactNode;
  withLanguage?: boolean;
}

/** The foot of a page of the site. */
export function SiteFooter({ home, children, withLanguage }: SiteFooterProps) {
  const { t } = useI18n();
  return (
    <footer className="site-foot">
      <SiteBrand href={home} />
      <p>{t("site.footerTagline", {}, "A living open world. A place to build and belong.")}</p>
      <nav aria-label="Footer navigation">
        {children}
        {withLanguage && <LanguagePicker compact />}
      </nav>
    </footer>
  );
}
