import { type Translate, useI18n } from "../../i18n";

/** Where a design is found again once it is published. */
export function WhereShown({ targetId }: { targetId: string }) {
  const { t } = useI18n();
  return <small>{whereShown(t, targetId)}</small>;
}

function whereShown(t: Translate, targetId: string): string {
  if (targetId === "LANTERN") {
    return t(
      "studio.wornByLanterns",
      {},
      "Published, it can be worn: craft a custom lantern at the Artisan Drafting Table, and choose this look for it.",
    );
  }
  if (targetId === "TELESCOPE") {
    return t(
      "studio.wornBySpyglasses",
      {},
      "Published, it can be worn: craft a custom spyglass at the Artisan Drafting Table, and choose this look for it.",
    );
  }
  return t(
    "studio.shownInCatalogue",
    {},
    "Published, it is shown in the Worldwide catalogue. Only looks for lanterns and spyglasses can be worn.",
  );
}
