import { useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { openPanel } from "../harbour/shell/view";
import { useI18n } from "../i18n";
import { HudButton } from "../ui/HudButton";

/** Beside the notice that somebody wants to be friends: leads to where one accepts or declines. */
export function AnswerFriend() {
  const { t } = useI18n();
  const shell = useShellServices();
  const isAsked = useShell(({ friendNotice, notice }) => notice !== "" && friendNotice === notice);
  if (!isAsked) return null;
  return (
    <HudButton look="primary" className="hud-answer" onPress={() => openPanel(shell, { tab: "friends" })}>
      {t("hud.answerFriend", {}, "Answer")}
    </HudButton>
  );
}
