import type { MailMessage } from "@brindova/protocol/rest/mail";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { MAIL_KIND_LABELS } from "../../network/mailClient";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { timeLeftLabel } from "../../ui/times";

export type ParcelDestination = "bag" | "storage";

interface MailboxDetailProps {
  folder: "inbox" | "sent";
  selected: MailMessage | undefined;
  now: number;
  hasHouse: boolean;
  coins: number;
  /** Where parcels go. */
  destination: ParcelDestination;
  setDestination(destination: ParcelDestination): void;
  isBusy: boolean;
  answer(message: MailMessage, decision: "accept" | "decline"): void;
  settleParcel(message: MailMessage, choice: ParcelDestination | "decline"): void;
  remove(message: MailMessage): void;
}

export function MailboxDetail(props: MailboxDetailProps) {
  const { folder, selected, now, isBusy, answer, remove } = props;
  if (!selected) return <p className="mailbox-empty">Select a letter or parcel to read it.</p>;
  const { subject, senderName, recipientName, kind, expiresAt, refId, body, actionStatus, parcel } = selected;
  const isHeld = parcel.status === "pending";
  const isExpired = actionStatus === "pending" && expiresAt <= now;
  return (
    <article className="mailbox-detail">
      <header>
        <h3>
          <PlayerText>{subject}</PlayerText>
        </h3>
        <p>
          From <PlayerText>{senderName}</PlayerText> to <PlayerText>{recipientName}</PlayerText>
          {` · ${MAIL_KIND_LABELS[kind]} · ${timeLeftLabel(expiresAt, now)}`}
        </p>
        <HudButton
          look="quiet"
          disabled={isBusy || isHeld}
          title={isHeld ? "Claim or decline this parcel first" : "Delete message"}
          onPress={() => remove(selected)}
        >
          Delete
        </HudButton>
      </header>
      {refId?.startsWith("studio:") && <p>Studio Reference: {refId}</p>}
      <p className="mailbox-body" dir="auto">
        {body || "(No message text)"}
      </p>
      {folder === "inbox" &&
        actionStatus !== "none" &&
        (actionStatus === "pending" && !isExpired ? (
          <div className="mailbox-actions">
            <HudButton look="primary" disabled={isBusy} onPress={() => answer(selected, "accept")}>
              Accept
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => answer(selected, "decline")}>
              Decline
            </HudButton>
          </div>
        ) : (
          <p>{`Status: ${isExpired ? "expired" : actionStatus}`}</p>
        ))}
      {kind === "parcel" && <Parcel {...props} message={selected} />}
    </article>
  );
}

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
  const missing = codCoins - coins;
  const price = `COD ${status === "claimed" ? "Paid" : "Due"}: ${codCoins} Crowns`;
  return (
    <section aria-label="Parcel">
      <p>{`${codCoins > 0 ? price : "Gift Parcel (Free)"} · ${status}`}</p>
      <ul>
        {items.map(({ itemId, qty, creatorMeta }, index) => (
          <li key={index}>
            {`${nameOf(itemId)} ×${qty}`}
            {creatorMeta?.customTitle && (
              <PlayerText>{` · “${creatorMeta.customTitle}” by ${creatorMeta.makerName}`}</PlayerText>
            )}
          </li>
        ))}
      </ul>
      {folder === "inbox" && status === "pending" && (
        <>
          {codCoins > 0 && <p>Paid COD goods arrive Craft-Bound to you (cannot be resold on the market).</p>}
          <PickField
            label="Deliver to"
            options={[
              { id: "bag", label: "Deliver to Backpack" },
              {
                id: "storage",
                disabled: !hasHouse,
                label: `Deliver to House Cabinet${hasHouse ? "" : " (Build House first)"}`,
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
              {codCoins > 0 ? `Pay ${codCoins} Crowns & Claim` : "Claim Gift Parcel"}
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => settleParcel(message, "decline")}>
              Decline & Return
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
