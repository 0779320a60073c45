import { useState } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { type Asked, useShell } from "../harbour/shell/store";
import { openPanel } from "../harbour/shell/view";
import { useI18n } from "../i18n";
import { agreeToTalk } from "../social/chat/chat";
import { agreeToRules, hasAgreedToRules } from "../social/chatRules";
import { HudButton } from "../ui/HudButton";

/** Beside the notice that somebody waits for the player's answer. */
export function AnswerPerson() {
  const asked = useShell(({ asked: latest, notice }) => (latest?.notice === notice ? latest : null));
  if (!asked) return null;
  return asked.about === "friendship" ? <AnswerFriend /> : <AllowTalk asked={asked} />;
}

/** Leads to where one accepts or declines. */
function AnswerFriend() {
  const { t } = useI18n();
  const shell = useShellServices();
  return (
    <HudButton look="primary" className="hud-answer" onPress={() => openPanel(shell, { tab: "friends" })}>
      {t("hud.answerFriend", {}, "Answer")}
    </HudButton>
  );
}

/** Opens the chat that the other one waits for, and with it the player's side of it. */
function AllowTalk({ asked: { about, accountId } }: { asked: Asked }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const { account, notices } = shell;
  const [isPending, setPending] = useState(false);
  const friendId = about === "letters" ? accountId : undefined;
  const allow = async () => {
    setPending(true);
    try {
      await agreeToTalk(true, friendId);
      agreeToRules(account.id);
      notices.dismiss();
      openPanel(shell, { tab: "chat", friendId });
    } catch {
      notices.notify(t("settings.socialSaveError", {}, "Could not save social settings. Try again."));
    } finally {
      setPending(false);
    }
  };
  return (
    <>
      <HudButton look="primary" className="hud-answer" pending={isPending} onPress={allow}>
        {about === "letters"
          ? t("social.enableDm", {}, "Allow direct messages")
          : t("social.enableNearby", {}, "Enable Nearby Chat")}
      </HudButton>
      {!hasAgreedToRules(account.id) && (
        <small className="hud-rules">
          {t(
            "social.rulesWithTalk",
            {},
            "With it you agree to the Community Rules: respect your fellow explorers; no harassment, hate, threats, spam or explicit content.",
          )}
        </small>
      )}
    </>
  );
}
