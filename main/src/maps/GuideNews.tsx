import { useI18n } from "../i18n";
import { accountOf } from "../scene/personId";
import type { GuideReport } from "../scene/sceneModel";
import { SaidLine } from "../ui/SaidLine";
import { labelOf, wayOf } from "./guideWords";

interface GuideNewsProps {
  guide: GuideReport | null;
  /** What the player is still on the way to. */
  guidedTo: string | null;
}

/** Says where one is led, and when one is there. On the way there the guide has the distance. */
export function GuideNews({ guide, guidedTo }: GuideNewsProps) {
  const { t, locale } = useI18n();
  const label = guide ? labelOf(guide, locale) : "";
  // People who have met walk on, now closer and now further apart.
  const isMet = guide !== null && accountOf(guide.id) !== undefined && guide.id !== guidedTo;
  return (
    <SaidLine about={guide ? `${label} ${guide.near || isMet}` : ""}>
      {!guide || guide.isWord ? label : `${label} · ${wayOf(t, guide)}`}
    </SaidLine>
  );
}
