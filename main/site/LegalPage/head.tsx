/*
 * Gives both legal articles the same opening and the host name they quote.
 */
import type { ReactNode } from "react";
import { APP_PACKAGE, PUBLISHED_SITE } from "../../src/page/build-env";

/**
 * Scheme and path are dropped; a non-default port would stay.
 */
export const SITE_DOMAIN = new URL(PUBLISHED_SITE).host;

/** What both articles begin with. */
export function LegalHead({ title, children }: { title: string; children: ReactNode }) {
  return (
    <>
      <p className="site-eyebrow legal-eyebrow">Brindova · {APP_PACKAGE}</p>
      <h1>{title}</h1>
      <p className="article-intro">{children}</p>
    </>
  );
}
