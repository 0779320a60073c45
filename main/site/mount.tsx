import { type ReactNode, useEffect } from "react";
import { createRoot, hydrateRoot } from "react-dom/client";
import { detectInitialLocale, I18nProvider, useI18n } from "../src/i18n";
import { initI18n, type PageTexts } from "../src/i18n/init";

/** Shows a page of the site. What was rendered ahead is taken over as it stands, and then turned to the reader's language. */
export async function mountSitePage(root: Element, page: ReactNode, texts: PageTexts): Promise<void> {
  await initI18n(texts);
  if (root.childElementCount === 0) {
    createRoot(root).render(<I18nProvider>{page}</I18nProvider>);
    return;
  }
  hydrateRoot(root, <PrerenderedPage>{page}</PrerenderedPage>);
}

/** A page as it is rendered ahead and as it is taken over: both must be the very same. */
export function PrerenderedPage({ children }: { children: ReactNode }) {
  return (
    <I18nProvider initialLocale="en">
      <DetectedLocaleSwitch />
      {children}
    </I18nProvider>
  );
}

/** The markup is English, so the page must begin in English. Nobody has chosen that: it is not kept. */
function DetectedLocaleSwitch() {
  const { setLocale } = useI18n();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the page has been taken over
  useEffect(() => setLocale(detectInitialLocale(), { persist: false }), []);
  return null;
}
