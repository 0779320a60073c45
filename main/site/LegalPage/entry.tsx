import "../../src/styles/shared.css";
import "../site.css";
import { createRoot } from "react-dom/client";
import { I18nProvider } from "../../src/i18n";
import { initI18n } from "../../src/i18n/loader";
import { LegalPage } from ".";

initI18n();

const kind = location.pathname.startsWith("/delete-account") ? "delete-account" : "privacy";
const root = document.getElementById("root");
if (root) {
  createRoot(root).render(
    <I18nProvider>
      <LegalPage kind={kind} />
    </I18nProvider>,
  );
}
