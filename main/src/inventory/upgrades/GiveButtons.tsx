import type { Material } from "@brindova/rules/play/materials";
import type { PoolLine } from "@brindova/rules/play/pooling";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { useUntilSeen } from "../../ui/useUntilSeen";

export interface GiveProps {
  line: PoolLine;
  /** How far the pavilion has come. Another one is about something else. */
  stage: string;
  pending?: boolean;
  give(materials: readonly Material[]): void;
}

/** One, some, or all that the player can give. */
export function GiveButtons({ line: { itemId, left, offer }, stage, pending, give }: GiveProps) {
  const nameOf = useItemNames();
  const { t } = useI18n();
  // What ends a level or a bay must not go on to the next one, nor when somebody else has just ended it. Small gifts are
  // pressed many times over, and other materials follow at once: as long as one is wanted, nothing has ended.
  const [isOwn, setOwn] = useState(false);
  const isBusy = useUntilSeen(pending && isOwn, stage) || pending;
  if (left === 0) return null;
  const some = Math.min(10, Math.max(1, offer));
  const amounts = [
    { id: "one", label: "+1", qty: 1 },
    { id: "some", label: `+${some}`, qty: some },
    { id: "all", label: t("upgrade.give", { count: offer }, "Give {{count}}"), qty: offer },
  ];
  return (
    <span className="pool-give">
      {amounts.map(({ id, label, qty }) => (
        <HudButton
          key={id}
          look="quiet"
          aria-label={`${label} ${nameOf(itemId)}`}
          pending={id === "all" ? isBusy : pending}
          disabled={offer < 1}
          onPress={() => {
            setOwn(id === "all");
            give([{ itemId, qty }]);
          }}
        >
          {label}
        </HudButton>
      ))}
    </span>
  );
}
