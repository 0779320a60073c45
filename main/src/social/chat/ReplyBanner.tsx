/*
 * Shows which message the next one will reply to, with a button to drop that reply, and tells
 * screen readers through a status line that stays in the page even when it is empty.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { useSocialPresentation } from "../socialPresentation";
import type { TimelineMessage } from "./records";

interface ReplyBannerProps {
  /** Null when the message is gone, nothing while none is answered. */
  reply: TimelineMessage | null | undefined;
  clear(): void;
}

/** What the next message answers. */
export function ReplyBanner({ reply, clear }: ReplyBannerProps) {
  const active = reply !== undefined;
  const { t } = useI18n();
  const isQuiet = useSocialPresentation()?.quiet ?? false;
  // The wording for a lost message is also chosen when nothing is answered, but active then keeps
  // it out of both places.
  const text = reply
    ? t("social.replyingTo", { name: reply.name }, "Replying to {{name}}")
    : t("social.originalUnavailable", {}, "Original unavailable");
  return (
    <>
      <p role="status" aria-atomic="true" className="visually-hidden">
        {active && !isQuiet ? text : ""}
      </p>
      {active && (
        <div className="chat-reply">
          <p>
            <b>{text}</b>
            {reply && <span dir="auto">{reply.text}</span>}
          </p>
          <HudButton
            icon="close"
            look="quiet"
            aria-label={t("social.cancelReply", {}, "Cancel reply")}
            onPress={clear}
          />
        </div>
      )}
    </>
  );
}
