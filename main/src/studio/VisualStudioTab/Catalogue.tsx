/*
 * Shows the published designs as cards beneath a search form, with at most one opened design above
 * them that can be looked at and reported. The filter, the found items and the opened design live
 * in the catalogue view that is handed in, so form and cards only read it and call its functions.
 * Requests to the service go through the shared actions, whose busy state disables the buttons
 * that start them. Hiding or showing a maker touches three things in turn: the service, the desk's
 * workspace, which holds the hidden makers, and the found items.
 */
import type { StudioDesign } from "@brindova/content/studio/design";
import { studioTarget } from "@brindova/content/studio/targets";
import type { StudioCatalogueItem, StudioCategory, StudioWorkspace } from "@brindova/protocol/rest/studio";
import { useEffect, useId, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { hideStudioMaker, reportStudioProduct } from "../../network/studioClient";
import { isEditableTarget } from "../../page/isEditableTarget";
import { PickField } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import type { Actions } from "../../ui/useActions";
import { useUntilSeen } from "../../ui/useUntilSeen";
import type { DraftDesk } from "../DraftDesk";
import { StudioObjectPreview } from "../StudioObjectPreview";
import { PreviewControls, type PreviewSettings } from "./PreviewControls";
import type { CatalogueView } from "./useCatalogue";

/**
 * Counted after trimming: "  bad  " has 3 characters and keeps the report button disabled,
 * "stolen" has 6 and enables it.
 */
const SHORTEST_REASON = 5;

interface CatalogueProps extends Pick<StudioWorkspace, "hiddenMakers"> {
  /**
   * Compared with each item's maker, so that creators get no button to hide themselves.
   */
  creatorId: string;
  catalogue: CatalogueView;
  /**
   * Needed for its refresh alone, which fetches the workspace again after a maker was hidden or
   * shown.
   */
  desk: DraftDesk;
  actions: Actions;
  /**
   * Belongs to the caller, so the chosen lighting carries over when another design is opened and
   * the preview is mounted anew.
   */
  preview: PreviewSettings;
}

/** Designs of all makers that one has not hidden. */
export function Catalogue({ creatorId, catalogue, desk, actions, preview, hiddenMakers }: CatalogueProps) {
  // The opened design is renamed because the preview prop already means the settings. While items
  // is unset, neither cards nor the "none found" line appear; that line needs an empty list.
  const { filter, setFilter, items, preview: previewed } = catalogue;
  const searchId = useId();
  const { t, locale } = useI18n();
  // Once a maker is hidden, the next one's card comes where one pressed.
  const isBusy = useUntilSeen(actions.isBusy);
  // The empty id stands for no category. Every other id must be a StudioCategory, because the
  // picker's answer is cast to that type unchecked.
  const categories: { id: StudioCategory | ""; label: string }[] = [
    { id: "", label: t("studio.all", {}, "All designs") },
    { id: "prop_skin", label: t("studio.props", {}, "Prop skins") },
    { id: "cabin_facade", label: t("studio.facades", {}, "House facades") },
    { id: "plot_dress", label: t("studio.plots", {}, "Plot dress") },
  ];
  // Serves both directions: the cards pass true, the list of hidden makers passes false.
  const setHidden = (makerId: string, hidden: boolean) =>
    actions.run(async () => {
      // Comes first and is awaited: if the service refuses, the preview stays open and nothing is
      // fetched again.
      await hideStudioMaker(makerId, hidden);
      // Closes whichever design is open, even one of another maker. Showing a maker again leaves
      // the preview alone.
      if (hidden) catalogue.closePreview();
      await desk.refresh();
      // The refresh renews only the workspace, so the cards need a search of their own to follow
      // the change.
      await catalogue.search();
    });
  // A press on a maker's name replaces the whole filter, dropping text and category, while
  // clearing the maker keeps those two.
  return (
    <div className="studio-catalogue">
      <div className="studio-search">
        <div className="field">
          <label htmlFor={searchId}>{t("studio.search", {}, "Search the catalogue")}</label>
          <input
            id={searchId}
            type="search"
            maxLength={80}
            value={filter.text}
            onChange={(event) => setFilter({ ...filter, text: event.target.value })}
          />
        </div>
        <PickField
          label={t("studio.category", {}, "Category")}
          options={categories}
          picked={filter.category}
          pick={(id) => setFilter({ ...filter, category: id as StudioCategory | "" })}
        />
        <HudButton disabled={isBusy} onPress={() => actions.run(catalogue.discover)}>
          {t("studio.discover", {}, "Discover designs")}
        </HudButton>
        {filter.maker && (
          <HudButton onPress={() => setFilter({ ...filter, maker: "" })}>
            {t("studio.clearMaker", {}, "Clear maker filter")}
          </HudButton>
        )}
      </div>
      {previewed?.design && (
        <Preview
          key={previewed.item.productId}
          item={previewed.item}
          design={previewed.design}
          actions={actions}
          preview={preview}
          close={catalogue.closePreview}
        />
      )}
      {items?.length === 0 && <p>{t("studio.noneFound", {}, "No published designs match this view.")}</p>}
      <ul className="studio-cards">
        {items?.map((item) => (
          <li key={item.productId} className="studio-card">
            <span className="studio-swatch" style={{ background: swatchOf(item) }} />
            <h3 id={`design-${item.productId}`}>
              <PlayerText>{item.design.title}</PlayerText>
            </h3>
            <p>
              {t("studio.edition", { number: item.version }, "Edition {{number}}")} ·{" "}
              {told(locale, studioTarget(item.design.targetId)?.label ?? "")}
            </p>
            <div className="studio-buttons">
              <RowSubject value={`design-${item.productId}`}>
                <HudButton
                  look="quiet"
                  onPress={() => setFilter({ text: "", category: "", maker: item.makerId })}
                >
                  <PlayerText>{item.makerName}</PlayerText>
                </HudButton>
                <HudButton disabled={isBusy} onPress={() => actions.run(() => catalogue.openPreview(item))}>
                  {t("studio.preview", {}, "Preview")}
                </HudButton>
                {item.makerId !== creatorId && (
                  <HudButton look="quiet" disabled={isBusy} onPress={() => setHidden(item.makerId, true)}>
                    {t("studio.hideMaker", {}, "Hide maker")}
                  </HudButton>
                )}
              </RowSubject>
            </div>
          </li>
        ))}
      </ul>
      {hiddenMakers.length > 0 && (
        <Disclosure
          summary={t("studio.hiddenMakers", { count: hiddenMakers.length }, "Hidden makers ({{count}})")}
        >
          <div className="studio-buttons">
            {hiddenMakers.map((maker) => (
              <HudButton key={maker} disabled={isBusy} onPress={() => setHidden(maker, false)}>
                {t("studio.showMaker", { id: maker.slice(0, 8) }, "Show maker {{id}}")}
              </HudButton>
            ))}
          </div>
        </Disclosure>
      )}
    </div>
  );
}

interface PreviewProps extends Pick<CatalogueProps, "actions" | "preview"> {
  item: StudioCatalogueItem;
  /**
   * Handed over apart from the item because the object preview needs textures that bring their
   * pictures.
   */
  design: StudioDesign;
  close(): void;
}

function Preview({ item, design, actions, preview, close }: PreviewProps) {
  const { t } = useI18n();
  // Starts empty for each product, since the parent keys this component by product id. A reason
  // typed for one design can't be sent for the next.
  const [reason, setReason] = useState("");
  const reasonId = useId();
  const card = useRef<HTMLElement>(null);
  // Its tabIndex of -1 lets the script focus the heading without making it a stop for the Tab key.
  const title = useRef<HTMLHeadingElement>(null);
  // It opens above the list, perhaps far from the button that was pressed.
  useEffect(() => {
    // Runs once per mount and scrolls even if somebody is typing; only the focus is held back
    // then. preventScroll keeps the focus from moving the position set here.
    card.current?.scrollIntoView({ block: "start" });
    // Its pictures take a while: somebody may type by now.
    if (!isEditableTarget(document.activeElement)) title.current?.focus({ preventScroll: true });
  }, []);
  // The field is emptied only after the service took the report, so a failed one leaves the text
  // for another try.
  const report = async () => {
    await reportStudioProduct(item, reason.trim());
    setReason("");
    return "Report sent to Studio moderation.";
  };
  return (
    <section ref={card} className="studio-shown">
      <h3 ref={title} tabIndex={-1}>
        <PlayerText>{design.title}</PlayerText> ·{" "}
        {t("studio.edition", { number: item.version }, "Edition {{number}}")}
      </h3>
      <StudioObjectPreview design={design} {...preview.lighting} />
      <PreviewControls {...preview}>
        <HudButton onPress={close}>{t("studio.closePreview", {}, "Close preview")}</HudButton>
      </PreviewControls>
      <p>
        <PlayerText>{design.description}</PlayerText>
      </p>
      <div className="field">
        <label htmlFor={reasonId}>{t("studio.reason", {}, "Reason to report")}</label>
        <textarea
          id={reasonId}
          rows={2}
          maxLength={400}
          value={reason}
          onChange={(event) => setReason(event.target.value)}
        />
      </div>
      <HudButton
        disabled={actions.isBusy || reason.trim().length < SHORTEST_REASON}
        onPress={() => actions.run(report)}
      >
        {t("studio.report", {}, "Report design")}
      </HudButton>
    </section>
  );
}

function swatchOf({ design: { primaryColor, accentColor, trimColor } }: StudioCatalogueItem): string {
  // Neighbouring colours share a stop, which gives hard edges instead of a blend. On a swatch 200
  // pixels wide, the primary colour takes 100, the accent 60 and the trim 40.
  return `linear-gradient(90deg, ${primaryColor} 50%, ${accentColor} 50% 80%, ${trimColor} 80%)`;
}
