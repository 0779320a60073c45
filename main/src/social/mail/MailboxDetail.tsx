/*
 * Shows the selected mail and offers the actions that fit its state: answering an invitation,
 * settling a parcel, or deleting. It keeps no state of its own; decisions go up through the
 * callbacks in its props, and the outcome comes back as a changed message. A parcel is drawn by an
 * inner component that receives the same props plus the message, which is known to exist by then.
 * Answers and claims are offered in the inbox, not among sent mail.
 */
import type { MailMessage } from "@brindova/protocol/rest/mail";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { PlayerText } from "../../ui/PlayerText";
import { timeLeftLabel } from "../../ui/times";
import { kindName, statusName, wordsOf } from "./names";

export type ParcelDestination = "bag" | "storage";

interface MailboxDetailProps {
  folder: "inbox" | "sent";
  selected: MailMessage | undefined;
  /**
   * Compared directly with expiresAt, so both have to be on the same clock and in the same unit.
   */
  now: number;
  hasHouse: boolean;
  /**
   * Compared with the parcel's price, to lock the claim and to tell how much is missing.
   */
  coins: number;
  /** Where parcels go. */
  destination: ParcelDestination;
  setDestination(destination: ParcelDestination): void;
  /**
   * Disables the action buttons below; the choice of destination stays open.
   */
  isBusy: boolean;
  answer(message: MailMessage, decision: "accept" | "decline"): void;
  settleParcel(message: MailMessage, choice: ParcelDestination | "decline"): void;
  remove(message: MailMessage): void;
}

export function MailboxDetail(props: MailboxDetailProps) {
  const { folder, selected, now, isBusy, answer, remove } = props;
  const { t } = useI18n();
  // The caller draws this whenever the folder has messages, even if none of them is selected.
  if (!selected) {
    return (
      <p className="mailbox-empty">{t("mail.selectOne", {}, "Select a letter or parcel to read it.")}</p>
    );
  }
  const { subject, senderName, recipientName, kind, expiresAt, refId, body, actionStatus, parcel } = selected;
  // A parcel that is still pending can't be deleted, in either folder; the button's title then
  // gives the reason.
  const isHeld = parcel.status === "pending";
  // Only an undecided letter expires: one that was accepted keeps that status after its time. The
  // limit itself counts as over, so with expiresAt 1000 a letter is expired at 1000 and open at
  // 999.
  const isExpired = actionStatus === "pending" && expiresAt <= now;
  // The characters U+2068 and U+2069 around the names isolate their writing direction, so a
  // right-to-left name does not reorder the sentence about it. An expired invitation loses its two
  // buttons and shows its status in their place.
  return (
    <article className="mailbox-detail">
      <header>
        <h3>
          <PlayerText>{wordsOf(selected, subject)}</PlayerText>
        </h3>
        <p>
          {t(
            "mail.fromTo",
            { from: `\u2068${wordsOf(selected, senderName)}\u2069`, to: `\u2068${recipientName}\u2069` },
            "From {{from}} to {{to}}",
          )}
          {` · ${kindName(t, kind)} · ${timeLeftLabel(t, expiresAt, now)}`}
        </p>
        <HudButton
          look="quiet"
          disabled={isBusy || isHeld}
          title={
            isHeld
              ? t("mail.isHeld", {}, "Claim or decline this parcel first")
              : t("mail.deleteMessage", {}, "Delete message")
          }
          onPress={() => remove(selected)}
        >
          {t("mail.delete", {}, "Delete")}
        </HudButton>
      </header>
      {refId?.startsWith("studio:") && (
        <p>{t("mail.reference", { id: refId }, "Studio Reference: {{id}}")}</p>
      )}
      <p className="mailbox-body" dir="auto">
        {wordsOf(selected, body) || t("mail.noText", {}, "(No message text)")}
      </p>
      {folder === "inbox" &&
        actionStatus !== "none" &&
        (actionStatus === "pending" && !isExpired ? (
          <div className="mailbox-actions">
            <HudButton look="primary" disabled={isBusy} onPress={() => answer(selected, "accept")}>
              {t("guild.accept", {}, "Accept")}
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => answer(selected, "decline")}>
              {t("guild.decline", {}, "Decline")}
            </HudButton>
          </div>
        ) : (
          <p>
            {t(
              "mail.state",
              { state: statusName(t, isExpired ? "expired" : actionStatus) },
              "Status: {{state}}",
            )}
          </p>
        ))}
      {kind === "parcel" && <Parcel {...props} message={selected} />}
    </article>
  );
}

/**
 * Lists what is in the parcel in both folders. The destination and the two buttons appear for the
 * receiver alone, and only while the parcel is pending.
 */
function Parcel({
  folder,
  message,
  hasHouse,
  coins,
  destination,
  setDestination,
  isBusy,
  settleParcel,
}: MailboxDetailProps & { message: MailMessage }) {
  const { t } = useI18n();
  const nameOf = useItemNames();
  const { codCoins, status, items } = message.parcel;
  // With a price of 120 and 90 coins, 30 are missing: paying is disabled and the shortfall is
  // written out, while declining stays possible. Zero or less means that the price can be met,
  // which holds for gifts too.
  const missing = codCoins - coins;
  // The wording for a paid parcel needs the status "claimed"; any other status reads as due. It is
  // shown when the price is above zero, as a parcel without one is called a gift.
  const price =
    status === "claimed"
      ? t("mail.codPaid", { price: codCoins }, "COD Paid: {{price}} Crowns")
      : t("mail.codDue", { price: codCoins }, "COD Due: {{price}} Crowns");
  // Items are keyed by their position, since nothing here rules out two entries with the same
  // itemId. Storage can't be picked without a house, and a picked id other than "storage" counts
  // as the bag.
  return (
    <section aria-label={kindName(t, "parcel")}>
      <p>{`${codCoins > 0 ? price : t("mail.gift", {}, "Gift Parcel (Free)")} · ${statusName(t, status)}`}</p>
      <ul>
        {items.map(({ itemId, qty, creatorMeta }, index) => (
          <li key={index}>
            <ItemArt itemId={itemId} size={32} />
            <span>
              {`${nameOf(itemId)} ×${qty}`}
              {creatorMeta?.customTitle && (
                <PlayerText>
                  {` · ${t(
                    "mail.madeBy",
                    { title: creatorMeta.customTitle, name: creatorMeta.makerName },
                    "“{{title}}” by {{name}}",
                  )}`}
                </PlayerText>
              )}
            </span>
          </li>
        ))}
      </ul>
      {folder === "inbox" && status === "pending" && (
        <>
          {codCoins > 0 && (
            <p>
              {t(
                "mail.arrivesBound",
                {},
                "Paid COD goods arrive Craft-Bound to you (cannot be resold on the market).",
              )}
            </p>
          )}
          <PickField
            label={t("mail.deliverTo", {}, "Deliver to")}
            options={[
              { id: "bag", label: t("mail.toBackpack", {}, "Deliver to Backpack") },
              {
                id: "storage",
                disabled: !hasHouse,
                label: hasHouse
                  ? t("mail.toCabinet", {}, "Deliver to House Cabinet")
                  : t("mail.toCabinetLater", {}, "Deliver to House Cabinet (Build House first)"),
              },
            ]}
            picked={destination}
            pick={(id) => setDestination(id === "storage" ? "storage" : "bag")}
          />
          <div className="mailbox-actions">
            <HudButton
              look="primary"
              disabled={isBusy || missing > 0}
              onPress={() => settleParcel(message, destination)}
            >
              {codCoins > 0
                ? t("mail.payAndClaim", { price: codCoins }, "Pay {{price}} Crowns & Claim")
                : t("mail.claimGift", {}, "Claim Gift Parcel")}
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => settleParcel(message, "decline")}>
              {t("mail.sendBack", {}, "Decline & Return")}
            </HudButton>
          </div>
          {missing > 0 && (
            <p>{t("mail.crownsMissing", { missing }, "You have too few Crowns: {{missing}} more needed.")}</p>
          )}
        </>
      )}
    </section>
  );
}
