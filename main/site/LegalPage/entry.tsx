/*
 * Picks a legal article by the page address and mounts it once the translations are ready.
 */
import "../../src/styles/shared.css";
import "../site.css";
import { createRoot } from "react-dom/client";
import { I18nProvider } from "../../src/i18n";
import { initI18n } from "../../src/i18n/init";
import { giveFocusBack } from "../../src/ui/focusBack";
import { LegalPage } from ".";
import texts from "./index?texts";

giveFocusBack();

/**
 * A path such as /privacy/, or one that matches nothing, falls back to the privacy article.
 */
const kind = location.pathname.startsWith("/delete-account") ? "delete-account" : "privacy";
const root = document.getElementById("root");
if (root) {
  const page = (
    <I18nProvider>
      <LegalPage kind={kind} />
    </I18nProvider>
  );
  void initI18n(texts).then(() => createRoot(root).render(page));
}
