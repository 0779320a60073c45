import { useI18n } from "../i18n";
import type { GuideReport } from "../scene/sceneModel";
import { SaidLine } from "../ui/SaidLine";
import { labelOf, wayOf } from "./guideWords";

/** Says where one is led, and when one is there. On the way there the guide has the distance. */
export function GuideNews({ guide }: { guide: GuideReport | null }) {
  const { t, locale } = useI18n();
  const label = guide ? labelOf(guide, locale) : "";
  return (
    <SaidLine about={guide ? `${label} ${guide.near}` : ""}>
      {!guide || guide.isWord ? label : `${label} · ${wayOf(t, guide)}`}
    </SaidLine>
  );
}
