import { useEffect, useId, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";

/** A new private link, to be passed on. It cannot be shown again later. */
export function CreatedLink({ link, setStatusMsg }: { link: string; setStatusMsg(text: string): void }) {
  const { t } = useI18n();
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  const [copied, setCopied] = useState("");
  // In a low window it comes below the edge, and one would think that nothing happened.
  // Scrolling answers with a promise in some browsers, which is no clean-up.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new link is brought into sight
  useEffect(() => void box.current?.scrollIntoView({ block: "nearest" }), [link]);
  const askToCopy = () =>
    setStatusMsg(t("invite.copyManually", {}, "Select the invitation link below and copy it."));
  const copy = async () => {
    try {
      await navigator.clipboard.writeText(link);
      setCopied(link);
    } catch {
      askToCopy();
    }
  };
  const share = async () => {
    try {
      await navigator.share({
        title: t("invite.shareTitle", {}, "Join me in Brindova"),
        text: t("invite.shareText", {}, "Build your home on solid land and explore together. Play free."),
        url: link,
      });
    } catch (failure) {
      const isCancelled = failure instanceof DOMException && failure.name === "AbortError";
      if (!isCancelled) askToCopy();
    }
  };
  return (
    <div className="friends-box" ref={box}>
      <div className="field">
        <label htmlFor={id}>{t("invite.yours", {}, "Your invitation")}</label>
        <textarea id={id} dir="ltr" readOnly value={link} onFocus={(event) => event.target.select()} />
      </div>
      <div className="friends-actions">
        <HudButton icon="copy" onPress={() => void copy()}>
          {t("invite.copyLink", {}, "Copy link")}
        </HudButton>
        {"share" in navigator && (
          <HudButton onPress={() => void share()}>{t("invite.share", {}, "Share")}</HudButton>
        )}
      </div>
      <StatusLine tone="good">
        {copied === link && t("invite.copySuccess", {}, "Invitation copied. Send it to your friend.")}
      </StatusLine>
      <small>{t("invite.expiryDescription", {}, "Expires in seven days. One friend per invitation.")}</small>
    </div>
  );
}
