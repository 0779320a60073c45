import { useI18n } from "../i18n";
import { accountOf } from "../scene/personId";
import type { GuideReport } from "../scene/sceneModel";
import { SaidLine } from "../ui/SaidLine";
import { keysOf, labelOf, wayOf } from "./guideWords";

interface GuideNewsProps {
  guide: GuideReport | null;
  /** What the player is still on the way to. */
  guidedTo: string | null;
}

/** Says where one is led, where the way turns, and when one is there. On the way there the guide has the distance. */
export function GuideNews({ guide, guidedTo }: GuideNewsProps) {
  const { t, locale } = useI18n();
  const label = guide ? labelOf(guide, locale) : "";
  // People who have met walk on, now closer and now further apart.
  const isMet = guide !== null && accountOf(guide.id) !== undefined && guide.id !== guidedTo;
  const keys = guide && !isMet ? keysOf(t, guide) : "";
  // Whoever has a boat to find gathers wood first, and turns with every other tree.
  const turns = guide?.id === guidedTo ? keys : "";
  return (
    <SaidLine about={guide ? `${label} ${guide.near || isMet} ${turns}` : ""}>
      {!guide || guide.isWord ? label : [label, wayOf(t, guide), keys].filter(Boolean).join(" · ")}
    </SaidLine>
  );
}
