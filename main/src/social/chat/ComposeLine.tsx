/*
 * Joins a composer to the controls that the player sees. The composer holds the draft and decides
 * whether it may be sent; the field only shows that state and reports typing and sending back to
 * it. While a delivery is unconfirmed the field is locked, and the buttons for checking or
 * retrying are what leads on.
 */
import { MESSAGE_MAX_BYTES } from "@brindova/protocol/constants";
import type { RefObject } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { ChatComposeInput } from "./ChatComposeInput";
import type { Composer } from "./useComposer";

interface ComposeLineProps {
  composer: Composer;
  label: string;
  placeholder: string;
  sendLabel: string;
  inputRef?: RefObject<HTMLInputElement | null>;
}

/** A line to write in, and why it can't be sent when it is too long. */
export function ComposeLine({ composer, ...field }: ComposeLineProps) {
  const { t } = useI18n();
  // The grapheme limit is only for the hint. The field itself is capped by the byte limit, which
  // cuts off no text that would fit, since a UTF-16 unit takes at least one byte in UTF-8.
  const {
    draft,
    write,
    submit,
    mostGraphemes: limit,
    isTooLong,
    isInvalid,
    mustWait,
    isUnconfirmed,
  } = composer;
  return (
    <>
      <ChatComposeInput
        {...field}
        value={draft}
        limit={MESSAGE_MAX_BYTES}
        disabled={isUnconfirmed}
        busy={mustWait}
        invalid={isInvalid}
        onChange={write}
        onSend={submit}
      />
      {isTooLong && (
        <p className="chat-hint">
          {t("social.tooLong", { limit }, "Use up to {{limit}} characters and 2 KiB.")}
        </p>
      )}
    </>
  );
}

/** What helps while nobody knows whether the last message has arrived: until then one can't write on. */
export function CheckDelivery({ composer }: { composer: Composer }) {
  const { t } = useI18n();
  const { isUnconfirmed, isBusy, check, retry } = composer;
  return (
    isUnconfirmed && (
      <div className="chat-compose">
        <HudButton pending={isBusy} onPress={check}>
          {t("social.checkDelivery", {}, "Check delivery")}
        </HudButton>
        {retry && (
          <HudButton pending={isBusy} onPress={retry.run}>
            {retry.label}
          </HudButton>
        )}
      </div>
    )
  );
}
