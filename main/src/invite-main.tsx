/*
 * Mounts the invitation page in the root element, but only once its texts are set up; without that
 * element nothing starts.
 */
import { createRoot } from "react-dom/client";
import { InvitationPage } from "./InvitationPage";
import texts from "./InvitationPage?texts";
import { I18nProvider } from "./i18n";
import { initI18n } from "./i18n/init";
import "./styles/shared.css";

const root = document.getElementById("root");
if (root) {
  const page = (
    <I18nProvider>
      <InvitationPage />
    </I18nProvider>
  );
  void initI18n(texts).then(() => createRoot(root).render(page));
}
