/*
 * Draws the form in which a player writes a letter or packs a parcel, and hands the result to the
 * post. Recipient, subject and message live in the shell's store and outlast the form; mail type,
 * listing and parcel contents are local state and go with it. On submit, the builder is passed on
 * as a function, which turns the fields into a request or throws the reason why a parcel can't go.
 * That runs inside the mailbox's own run, together with a fallback text for failure.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { MAX_PARCEL_ATTACHMENTS, PARCEL_POSTAGE_CROWNS, parcelPriceBand } from "@brindova/content/parcels";
import { LONGEST_ADDRESS, SHORTEST_ADDRESS } from "@brindova/protocol/constants";
import type { GameState } from "@brindova/protocol/gameState";
import type { SendLetter, SendParcel } from "@brindova/protocol/rest/mail";
import { type FormEvent, useCallback, useEffect, useId, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { type MailPrefill, type ShellState, useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ParcelBuilder } from "./ParcelBuilder";
import { mailableSlots, type ParcelAttachment, parcelRefusal, priceOf, quickAddresses } from "./parcel";
import type { Mailbox } from "./useMailbox";
import { usePost } from "./usePost";

interface MailboxComposeProps {
  mailboxId: string;
  prefill: MailPrefill | null;
  mailbox: Mailbox;
  onSent(): void;
}

/**
 * A parcel is no kind of letter in the protocol: it is sent in another shape, with items and a
 * price, so it is added here.
 */
type MailType = SendLetter["kind"] | "parcel";

/**
 * Built while rendering, so the labels follow the current language. Apart from "parcel", the ids
 * go out unchanged as the letter's kind.
 */
function mailTypes(t: Translate): { id: MailType; label: string }[] {
  const postage = { price: PARCEL_POSTAGE_CROWNS };
  return [
    { id: "letter", label: t("mail.freeLetter", {}, "Letter (Free)") },
    { id: "parcel", label: t("mail.paidParcel", postage, "Parcel / COD ({{price}} Crowns postage)") },
    { id: "group_invite", label: t("mail.groupInvitation", {}, "Group Invitation") },
    { id: "guild_invite", label: t("mail.guildInvitation", {}, "Guild Invitation") },
    { id: "friend_request", label: t("mail.friendRequest", {}, "Friend Request") },
    { id: "homestead_invite", label: t("mail.visitInvitation", {}, "Homestead Visit Invite") },
    { id: "commission_inquiry", label: t("mail.commission", {}, "Creator Commission Inquiry") },
  ];
}

export function MailboxCompose({ mailboxId, prefill, mailbox, onSent }: MailboxComposeProps) {
  const { t } = useI18n();
  const types = mailTypes(t);
  const id = useId();
  const game = useGame();
  const { store } = useShellServices();
  const friends = useShell((state) => state.friends);
  const { recipient, subject, message } = useShell((state) => state.letter);
  /** Whoever closes the mailbox, such as to look for a name, goes on with it later. */
  const write = useCallback(
    (words: Partial<ShellState["letter"]>) => store.set({ letter: { ...store.get().letter, ...words } }),
    [store],
  );
  const [kind, setKind] = useState<MailType>("letter");
  // Kept when the player switches to another mail type, but sent with a commission inquiry alone.
  const [listing, setListing] = useState("");
  // Locks the whole form during this form's own sending, whereas isBusy merely disables the submit
  // button.
  const [isSending, setSending] = useState(false);
  const parcel = useParcel();
  const { isBusy, run, setStatus } = mailbox;
  const { isUnsure, post } = usePost(mailboxId, onSent);
  const isParcel = kind === "parcel";

  useEffect(() => {
    // The prefill is used up once: its values are copied, then it is set to null in the store. The
    // effect runs again with that null and stops here, so later typing is not overwritten.
    if (!prefill) return;
    write({ recipient: prefill.recipientUsername });
    setKind(prefill.kind);
    // The next letter is not for the same friend.
    store.set({ mailbox: { mailboxId, prefill: null } });
  }, [prefill, write, store, mailboxId]);

  // These three belong to what clears the status line below. Subject, message and creator title do
  // not, so a refusal stays in sight while those are edited.
  const { attachments, isGift, codCoinsDraft } = parcel;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was refused is something else now
  useEffect(() => setStatus(""), [recipient, kind, attachments, isGift, codCoinsDraft, setStatus]);

  const letter = (): SendLetter | SendParcel => {
    const written = {
      mailboxId,
      recipientUsername: recipient.trim().replace(/^@+/, ""),
      subject: subject.trim(),
      body: message.trim(),
    };
    // contentsOf throws when the parcel is refused, so no half-built request comes out of here.
    if (kind === "parcel") return { ...written, ...contentsOf(t, parcel, game.you) };
    const refId = kind === "commission_inquiry" ? listing.trim() : "";
    // A listing of nothing but spaces trims to an empty text, and then the refId key is left out
    // altogether instead of being sent empty.
    return { ...written, kind, ...(refId && { refId }) };
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The form has noValidate, so the browser checks neither the required fields nor their
    // lengths; this line and the disabled button do. The constant is declared further down, which
    // works because submit runs after rendering is done.
    if (isUnready) return;
    setSending(true);
    // The builder itself is passed, not its result, so a refusal is thrown inside run and not in
    // this event handler.
    const sent = run(() => post(letter), t("mail.sendFailed", {}, "Could not send mail."));
    // Unlocks the form after success and failure alike.
    void sent.finally(() => setSending(false));
  };
  // Both texts are measured after trimming, so spaces alone don't make the form ready.
  const isUnready = isBusy || recipient.trim().length < SHORTEST_ADDRESS || subject.trim() === "";
  const sendLabel = isParcel
    ? t("mail.sendParcel", { price: PARCEL_POSTAGE_CROWNS }, "Send Parcel ({{price}} Crowns Postage)")
    : t("mail.send", {}, "Send Mail");
  const addresses = quickAddresses(friends, game);
  return (
    // What does not fit is refused in the game's own words.
    <form noValidate onSubmit={submit}>
      {/* It stands still while it is sent: what was written meanwhile would go with it. */}
      <fieldset className="mailbox-compose" disabled={isSending}>
        <div className="field">
          <label htmlFor={`${id}-to`}>{t("mail.recipient", {}, "To (@username)")}</label>
          <input
            id={`${id}-to`}
            value={recipient}
            maxLength={LONGEST_ADDRESS}
            required
            autoCapitalize="none"
            spellCheck={false}
            dir="ltr"
            placeholder="@explorer"
            onChange={(event) => write({ recipient: event.target.value })}
          />
        </div>
        {addresses.length > 0 && (
          <div className="mailbox-addresses">
            <span>{t("mail.quickAddress", {}, "Quick address:")}</span>
            {addresses.map(({ username, label }) => (
              <HudButton key={username} look="quiet" onPress={() => write({ recipient: username })}>
                {`${label} (@${username})`}
              </HudButton>
            ))}
          </div>
        )}
        <PickField
          label={t("mail.type", {}, "Mail Type")}
          options={types}
          picked={kind}
          pick={(type) => setKind(type as MailType)}
        />
        <div className="field">
          <label htmlFor={`${id}-subject`}>{t("mail.subject", {}, "Subject")}</label>
          <input
            id={`${id}-subject`}
            value={subject}
            maxLength={80}
            required
            placeholder={t("mail.subjectLine", {}, "Subject line…")}
            onChange={(event) => write({ subject: event.target.value })}
          />
        </div>
        {kind === "commission_inquiry" && (
          <div className="field">
            <label htmlFor={`${id}-listing`}>
              {t(
                "mail.listing",
                { example: "studio:uuid" },
                "Studio Listing ID (optional, e.g. {{example}})",
              )}
            </label>
            <input
              id={`${id}-listing`}
              value={listing}
              maxLength={120}
              placeholder="studio:..."
              onChange={(event) => setListing(event.target.value)}
            />
          </div>
        )}
        <div className="field">
          <label htmlFor={`${id}-message`}>{t("guild.message", {}, "Message")}</label>
          <textarea
            id={`${id}-message`}
            value={message}
            rows={4}
            maxLength={1200}
            placeholder={t("mail.note", {}, "Write your note…")}
            onChange={(event) => write({ message: event.target.value })}
          />
        </div>
        {isParcel && <ParcelBuilder {...parcel} eligibleSlots={mailableSlots(game.you)} />}
        {isParcel && parcel.attachments.length > 0 && <PaymentNote {...parcel} />}
        <button
          type="submit"
          className="hud-button hud-button--primary"
          disabled={isUnready}
          data-hud-activation=""
        >
          {isSending
            ? t("feedback.sending", {}, "Sending…")
            : isUnsure
              ? t("mail.checkSent", {}, "Check Sent Mail")
              : sendLabel}
        </button>
      </fieldset>
    </form>
  );
}

/** Nobody asks a friend to pay by mistake. */
function PaymentNote({
  isGift,
  codCoinsDraft,
}: Pick<ReturnType<typeof useParcel>, "isGift" | "codCoinsDraft">) {
  const { t } = useI18n();
  // Parsed by the same function as the price that is sent, so the note and the request name the
  // same amount.
  const price = priceOf(codCoinsDraft);
  return (
    <p role="status">
      {isGift
        ? t("mail.isPresent", {}, "It is a present: the receiver pays nothing.")
        : t(
            "mail.isPaidFor",
            { price },
            "The receiver has to pay {{price}} Crowns for it. If it is a present, tick “Send as Free Gift”.",
          )}
    </p>
  );
}

/** What lies in the parcel that is being packed, and its price. */
function useParcel() {
  const [attachments, setAttachments] = useState<readonly ParcelAttachment[]>([]);
  const [isGift, setIsGift] = useState(false);
  // Kept as text, since it is what stands in the price field; priceOf turns it into a number where
  // one is needed.
  const [codCoinsDraft, setCodCoinsDraft] = useState("0");
  const [creatorTitle, setCreatorTitle] = useState("");
  const codBand = parcelPriceBand(attachments);
  // An empty parcel has no price either, whether or not it is marked as a gift.
  const isFree = isGift || attachments.length === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: other contents ask for a new price
  useEffect(() => {
    // Replaces what was typed whenever the number of attachments, the recommended price or the
    // gift mark changes. With 40 recommended and 55 typed, adding an item that lifts the
    // recommendation to 70 puts 70 in the field. Ticking the gift mark gives 0, and unticking it
    // brings back the recommended price, not the typed one.
    setCodCoinsDraft(isFree ? "0" : String(codBand.recommendedPrice));
  }, [attachments.length, codBand.recommendedPrice, isGift]);
  return {
    attachments,
    setAttachments,
    isGift,
    setIsGift,
    codBand,
    codCoinsDraft,
    setCodCoinsDraft,
    creatorTitle,
    setCreatorTitle,
    toggleAttachment({ unboundMax, ...slot }: ReturnType<typeof mailableSlots>[number]) {
      // Attachments are told apart by slot key. If this list is shorter than the full one, the
      // slot was packed already and the press takes it out.
      const others = attachments.filter(({ key }) => key !== slot.key);
      if (unboundMax <= 0) return;
      if (others.length < attachments.length) setAttachments(others);
      else if (others.length < MAX_PARCEL_ATTACHMENTS) {
        // A new attachment starts with one piece, and the slot's unboundMax becomes the upper
        // limit of its quantity. When MAX_PARCEL_ATTACHMENTS others are packed, the press changes
        // nothing.
        setAttachments([...others, { ...slot, qty: 1, maxQty: unboundMax }]);
      }
    },
  };
}

/** Refuses what the post would not take. */
function contentsOf(
  t: Translate,
  { attachments, isGift, codCoinsDraft, creatorTitle }: ReturnType<typeof useParcel>,
  { id: makerId, characterStats }: GameState["you"],
): Pick<SendParcel, "codCoins" | "items"> {
  // The gift mark outranks the draft, so a gift goes out at 0 whatever the field holds.
  const codCoins = isGift ? 0 : priceOf(codCoinsDraft);
  // Character stats that are not there count as no coins.
  const refusal = parcelRefusal(t, attachments, characterStats?.coins ?? 0, isGift, codCoins);
  // The refusal is already translated and travels as the error's message.
  if (refusal) throw new Error(refusal);
  // Trimmed before it is cut, so leading spaces don't use up the 48 characters.
  const customTitle = creatorTitle.trim().slice(0, 48);
  // The maker's name is the first eight characters of the player's id, not a display name.
  const creatorMeta = { makerId, makerName: makerId.slice(0, 8), customTitle };
  // Picks the fields the request knows; key and maxQty serve the form and stay behind. The maker's
  // data goes on every item when there is a title, and on none otherwise.
  const items = attachments.map(({ source, slotIndex, itemId, qty }) => ({
    source,
    slotIndex,
    itemId: itemId as ItemId,
    qty,
    ...(customTitle && { creatorMeta }),
  }));
  return { codCoins, items };
}
