/*
 * Lets a player use somebody's friend code, and create, copy or revoke their own. Each of these
 * goes through the same run, which gives one busy flag for the buttons and one status line for the
 * answers. The created code lives only in this component's state, so it is not shown again after a
 * remount.
 */
import type { FriendCode } from "@brindova/protocol/rest/friends";
import { useState } from "react";
import { useI18n, withPlainDigits } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { claimFriendCode, createFriendCode, revokeFriendCode } from "../../network/social";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { AnswerLine } from "../../ui/StatusLine";
import { useActions } from "../../ui/useActions";
import { AddForm } from "./AddForm";

const CODE_LENGTH = 32;
/**
 * Exactly 32 hexadecimal digits in either case. The count has to match CODE_LENGTH, or the field
 * would cut a code short or let a longer one in.
 */
const CODE = /^[0-9a-f]{32}$/i;

/** Codes that players pass on themselves: each makes one friend. */
export function FriendCodePanel({ refresh }: { refresh(): Promise<void> }) {
  const { t, locale } = useI18n();
  const [entered, setEntered] = useState("");
  const [created, setCreated] = useState<FriendCode | null>(null);
  const failed = t("friends.codeError", {}, "Could not use that code. Try again.");
  const { isBusy, status, run } = useActions((failure) => messageOf(failure, failed));
  // The test that enables the button and the claim use the same trimmed text.
  const code = entered.trim();

  const claim = () =>
    run(async () => {
      const { state } = await claimFriendCode(code);
      // Empties the field only if it still holds what was there at the press. Anything typed while
      // the request ran stays.
      setEntered((typed) => (typed === entered ? "" : typed));
      // Awaited before the answer is given, so that the list is read again before the words
      // appear.
      await refresh();
      return state === "accepted"
        ? t("friends.codeAccepted", {}, "Friendship accepted.")
        : t("friends.codeSent", {}, "Friend request sent.");
    });
  const create = () =>
    run(async () => {
      // Takes the place of a code shown before. The new one appears below, so the answer has no
      // words.
      setCreated(await createFriendCode());
      return "";
    });
  const revoke = () =>
    run(async () => {
      // The shown code goes only after this call has succeeded. If it fails, the code stays in
      // view.
      await revokeFriendCode();
      setCreated(null);
      return t("friends.codeRevoked", {}, "Your friend code was revoked.");
    });
  const copy = (text: string) =>
    run(async () => {
      await navigator.clipboard.writeText(text);
      return t("friends.codeCopied", {}, "Friend code copied.");
    });

  // No time zone is set, so the expiry reads in that of the device.
  const expiry = new Intl.DateTimeFormat(withPlainDigits(locale), {
    dateStyle: "medium",
    timeStyle: "short",
  });
  return (
    <Disclosure summary={t("friends.codes", {}, "Friend codes")} className="friends-section">
      <AddForm
        value={entered}
        maxLength={CODE_LENGTH}
        label={t("friends.enterCode", {}, "Enter friend code")}
        button={t("friends.useCode", {}, "Use code")}
        disabled={isBusy || !CODE.test(code)}
        onChange={setEntered}
        onSubmit={claim}
      />
      <div className="friends-actions">
        <HudButton disabled={isBusy} onPress={create}>
          {t("friends.createCode", {}, "Create a friend code")}
        </HudButton>
        <HudButton disabled={isBusy} onPress={revoke}>
          {t("friends.revokeCode", {}, "Revoke code")}
        </HudButton>
      </div>
      {created && (
        <div className="friends-code">
          <code dir="ltr">{created.code}</code>
          <small>
            {t(
              "friends.codeExpires",
              { at: expiry.format(Date.parse(created.expires_at)) },
              "One use, expires {{at}}",
            )}
          </small>
          {/* A page that was not served securely can't copy. */}
          {"clipboard" in navigator && (
            <HudButton icon="copy" disabled={isBusy} onPress={() => copy(created.code)}>
              {t("common.copy", {}, "Copy")}
            </HudButton>
          )}
        </div>
      )}
      <AnswerLine>{status}</AnswerLine>
    </Disclosure>
  );
}
