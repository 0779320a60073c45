import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { serverClock } from "../../page/serverClock";
import { HudButton } from "../../ui/HudButton";
import { type CraftQuote, CraftQuoteReview } from "./CraftQuoteReview";

interface QuotedWorkProps {
  quote: CraftQuote;
  pending?: boolean;
  /** What is made: its picture and its name. */
  children: ReactNode;
  /** The words for making it. */
  action: string;
  onEdit(): void;
  onCommit(): void;
  onFindResource?(focusId: string): void;
  /** Once the price no longer stands. */
  onRefresh(): void;
}

/** The price as the server named it, to be paid or thought over. */
export function QuotedWork(props: QuotedWorkProps) {
  const { quote, pending, children, action, onEdit, onCommit, onRefresh, onFindResource } = props;
  const { t } = useI18n();
  const stands = isStanding(quote);
  // The server has the last word on the goods: the button stays, but invites to nothing.
  const isSupplied = quote.lines.every(({ missing }) => missing === 0);
  return (
    <div className="crafting">
      <p className="craft-output">{children}</p>
      <CraftQuoteReview quote={quote} onFindResource={onFindResource} />
      <div className="craft-top">
        <HudButton pending={pending} onPress={onEdit}>
          {t("craft.editBatch", {}, "Edit batch")}
        </HudButton>
        <HudButton
          look={isSupplied || !stands ? "primary" : "plain"}
          pending={pending}
          onPress={stands ? onCommit : onRefresh}
        >
          {stands ? action : t("craft.refreshQuote", {}, "Refresh quote")}
        </HudButton>
      </div>
    </div>
  );
}

/** Whether the server still takes the price that it named. */
export function isStanding(quote: Pick<CraftQuote, "expiresAt"> | null): boolean {
  return (quote?.expiresAt ?? 0) > serverClock();
}
