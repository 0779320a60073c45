/*
 * Shows the guild's chat log with block and report buttons on other players' lines, and below it
 * either the form for sending or the rules that have to be accepted first. Lines, the unsent text
 * and the busy flag come from the hub, which the parent passes in, and sending, blocking and
 * reporting go back through it. Reporting takes two steps: the button only remembers the line, and
 * the dialog that then opens calls the hub. Agreement to the rules is the one thing kept here
 * beyond the life of the tab, in the device's storage.
 */
import { useState } from "react";
import { useI18n } from "../../i18n";
import { readStored, store } from "../../page/readStored";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { clockTime } from "../../ui/times";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import { useStickyEnd } from "../chat/useStickyEnd";
import { GuildForm, TextInput } from "./GuildForm";
import type { OwnGuildPart } from "./GuildView";
import { timeOf } from "./guildChat";

export function ChatTab({ hub, guild, youId }: OwnGuildPart) {
  const { t, locale } = useI18n();
  // The unsent text belongs to the hub and not to this tab, so closing the tab does not unmount
  // its owner. Text of nothing but spaces cannot be sent, but other text goes out as typed, outer
  // spaces included.
  const { chat, busy, text, setText, act, block, report } = hub;
  const rules = useChatRules(youId);
  // Holds the whole line and not its id, so an open dialog keeps its name and account even when
  // the line drops out of the chat meanwhile.
  const [reported, askToReport] = useState<(typeof chat)[number] | null>(null);
  const reportText = t("guild.report", {}, "Report");
  // The id of the newest line tells the hook that something was added; it is undefined while the
  // chat is empty. The ref and the scroll handler it returns belong on the same element.
  const { log, follow } = useStickyEnd(chat.at(-1)?._id);
  return (
    <>
      <div
        ref={log}
        role="log"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, by keys as well
        tabIndex={0}
        aria-label={t("guild.chat", {}, "Guild chat")}
        className="guild-chat"
        onScroll={follow}
      >
        {chat.map((line) => {
          // The id made from _id is on the name, and RowSubject points to it, so both places must
          // build it alike.
          const { _id, accountId, displayName, createdAt, body } = line;
          return (
            <div key={_id} className="guild-line">
              <p>
                <b id={`line-${_id}`}>
                  <PlayerText>{displayName}</PlayerText>
                </b>{" "}
                <time>{clockTime(timeOf(createdAt), locale)}</time>
              </p>
              <span dir="auto">{body}</span>
              {accountId !== youId && (
                <RowSubject value={`line-${_id}`}>
                  <HudButton look="quiet" disabled={busy} onPress={() => block(accountId, displayName)}>
                    {t("guild.block", {}, "Block")}
                  </HudButton>
                  <HudButton look="quiet" disabled={busy} onPress={() => askToReport(line)}>
                    {reportText}
                  </HudButton>
                </RowSubject>
              )}
            </div>
          );
        })}
      </div>
      {reported && (
        <ChatActionDialog
          title={`${reportText}: ${reported.displayName}`}
          actions={[
            { label: reportText, icon: "report", run: () => report(reported.accountId) },
            { label: t("common.cancel", {}, "Cancel"), icon: "back", run: () => {} },
          ]}
          close={() => askToReport(null)}
        />
      )}
      {rules.accepted ? (
        <GuildForm
          button={t("guild.send", {}, "Send")}
          disabled={busy || text.trim() === ""}
          send={() => void act([guild._id, "chat"], { body: text })}
        >
          <TextInput label={t("guild.message", {}, "Message")} text={text} setText={setText} />
        </GuildForm>
      ) : (
        <ChatRules accept={rules.accept} />
      )}
    </>
  );
}

function ChatRules({ accept }: { accept(): void }) {
  const { t } = useI18n();
  // The tick lives only in this component. Nothing is stored until Confirm is pressed, and Confirm
  // stays disabled while the box is not ticked.
  const [isAgreed, agree] = useState(false);
  return (
    <div className="guild-question">
      <p>
        {t(
          "guild.rules",
          {},
          "Respect your fellow explorers. No harassment, hate, threats, spam or explicit content. You can block or report messages.",
        )}
      </p>
      <label className="guild-check">
        <input type="checkbox" checked={isAgreed} onChange={(event) => agree(event.target.checked)} />
        {t("guild.rulesAgree", {}, "I agree to the Community Rules")}
      </label>
      <HudButton disabled={!isAgreed} onPress={accept}>
        {t("guild.confirm", {}, "Confirm")}
      </HudButton>
    </div>
  );
}

/** Whether the player has agreed to the Community Rules, on this device. */
function useChatRules(youId: string) {
  // The account is part of the key, so each account that plays on a device has to agree for
  // itself.
  const key = `brindova.chatRulesAccepted:${youId}`;
  const [accepted, setAccepted] = useState(() => readStored(key) === "1");
  const accept = () => {
    // Both steps are needed: the stored "1" is what a later mount reads, and the state is what
    // swaps the rules for the form now.
    store(key, "1");
    setAccepted(true);
  };
  return { accepted, accept };
}
