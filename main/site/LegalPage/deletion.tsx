/*
 * Explains how an account and its data are deleted, and offers a form to those who no longer have
 * the app. The article deletes nothing itself: the first way leads to the account dialog in the
 * game, the second to the same steps in a browser or to a request through FeedbackForm. It keeps
 * no state.
 */
import { useI18n } from "../../src/i18n";
import { APP_PACKAGE } from "../../src/page/build-env";
import { FeedbackForm } from "../FeedbackForm";
import { LegalHead, SITE_DOMAIN } from "./head";

export function DeletionArticle() {
  const { t } = useI18n();
  // Only the title goes through t; the body is fixed English, which is why the numbered steps set
  // their direction to left-to-right themselves. The build text given to FeedbackForm is what
  // marks the message as a deletion request here.
  return (
    <article>
      <LegalHead title={t("site.deleteTitle", {}, "Account & Data Deletion")}>
        How to delete your Brindova account and the data that our server keeps for it, permanently. This holds
        for <b>{SITE_DOMAIN}</b> and for Android (<b>{APP_PACKAGE}</b>).
      </LegalHead>

      <h2>Option 1: Delete immediately inside Brindova (app or web)</h2>
      <ol dir="ltr">
        <li>
          Open <a href="/play/">Brindova</a> in your browser or in the Android app, and <b>Sign in</b>.
        </li>
        <li>
          Select the <b>Account</b> button in the top-right toolbar.
        </li>
        <li>
          Choose <b>Delete account</b>, enter your password to confirm, and select{" "}
          <b>Delete account permanently</b>.
        </li>
      </ol>
      <p>
        This removes at once from the live service: your credentials and active sessions, your House and the
        structures you placed in the world, your inventory and Cabinet storage, your character’s stats and
        Crowns, your friends and your direct messages.
      </p>

      <h2>Option 2: Request deletion if you uninstalled the app</h2>
      <p>
        You can sign in through your browser at <a href="/play/#harbour">{SITE_DOMAIN}/play/</a> and follow
        option 1. Or send us a deletion request below, with the username of the account and <b>not</b> with
        its password.
      </p>
      <div className="legal-request">
        <FeedbackForm build="Account Deletion Request" />
      </div>

      <h2>Retention note</h2>
      <p>
        Encrypted backup archives on our own servers are retained for a while for disaster recovery, and age
        out as backups rotate. The <a href="/privacy/">Privacy Policy</a> has the full details.
      </p>
    </article>
  );
}
