/*
 * Shows a side dialog for the lookout that the player stands on and, while its planter is empty,
 * offers to fit a prepared bed. Nothing about the site is kept here: each render finds it again in
 * the game state by the station's id and measures how far the player is from its centre. The
 * dialog switches between the maker credits and the state of the lookout, and the planting
 * controls stand below that state for those who may use them.
 */
import { LOOKOUT_REACH, lookoutCentre, lookoutName } from "@brindova/content/home-projects/sites";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useEffect, useState } from "react";
import { MakerCredits } from "../credits/MakerCredits";
import { useActor, useGame, useNotice, usePending, useSend } from "../harbour/shell/world";
import { type Translate, useI18n } from "../i18n";
import { PickField, useArmed, usePick } from "../ui/choices";
import { Dialog } from "../ui/Dialog";
import { HudButton } from "../ui/HudButton";

interface LookoutPanelProps {
  station: { structureId: string | null };
  close(): void;
}

/** A lookout for whoever stands on it: who made it, and a bed to plant. */
export default function LookoutPanel({ station, close }: LookoutPanelProps) {
  const { t } = useI18n();
  const { worldStructures = [], you } = useGame();
  const actor = useActor();
  const notice = useNotice();
  const [isAtCredits, showCredits] = useState(false);
  const site = worldStructures.find(({ id, lookout }) => id === station.structureId && lookout);
  // A distance equal to LOOKOUT_REACH still counts as being here. While the site or the actor is
  // unknown, the player counts as away, and the panel closes.
  const isHere = Boolean(site && actor && planeDistance(lookoutCentre(site), actor) <= LOOKOUT_REACH);
  useEffect(() => {
    // With no dependency list this runs after each render, so the first render that finds the
    // player out of reach closes the panel at once. It waits for the effect because calling the
    // parent's close while rendering would be a side effect.
    if (!isHere) close();
  });
  if (!site || !isHere) return null;
  const { templateId, ownerId, lookout } = site;
  // Anyone within reach may plant a walk, but another kind of lookout asks for its owner.
  const isWalk = templateId === "LOOKOUT_WALK";
  return (
    <Dialog
      title={lookoutName(templateId)}
      shape="side"
      notice={isAtCredits ? undefined : notice}
      onClose={close}
      closeLabel={t("project.closeLookout", {}, "Close Lookout")}
      headButtons={
        <HudButton pressed={isAtCredits} onPress={() => showCredits(!isAtCredits)}>
          {isAtCredits ? t("project.lookout", {}, "Lookout") : t("project.credits", {}, "Maker credits")}
        </HudButton>
      }
    >
      {isAtCredits ? (
        <MakerCredits objectId={site.id} notice={notice || undefined} />
      ) : (
        <>
          <p>{stateOf(t, site)}</p>
          {!lookout?.planted && (isWalk || ownerId === you.id) && (
            <Planting site={site} beds={you.cultivation?.beds ?? []} />
          )}
        </>
      )}
    </Dialog>
  );
}

function stateOf(t: Translate, { lookout, templateId }: WorldStructure): string {
  if (lookout?.planted) return t("project.planterFitted", {}, "Planter Bed fitted.");
  return templateId === "LOOKOUT_WALK"
    ? t("project.walkOpen", {}, "The walking connection and orientation light are open to everyone.")
    : t("project.lightFitted", {}, "The orientation light is fitted.");
}

interface PlantingProps {
  site: WorldStructure;
  beds: NonNullable<GameState["you"]["cultivation"]>["beds"];
}

function Planting({ site, beds }: PlantingProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const [bed, pickBed] = usePick(beds);
  const [armed, ask] = useArmed(bed?.id);
  if (!bed) {
    return <p>{t("project.planterHelp", {}, "Prepare an optional Planter Bed at a Cultivation station.")}</p>;
  }
  const plant = () => send("LOOKOUT_PLANTER", { structure_id: site.id, bed_id: bed.id });
  // On a walk the press goes through ask, and the label asks for confirmation once armed, since
  // the gift is permanent and the walk open to everyone. On other lookouts one press sends the
  // bed.
  const isWalk = site.templateId === "LOOKOUT_WALK";
  return (
    <>
      <PickField
        label={t("project.planterBed", {}, "Prepared Planter Bed")}
        options={beds.map(({ id, technique }, index) => ({
          id,
          label:
            technique === "reed"
              ? t("project.reedBed", { number: index + 1 }, "Reed Planter Bed {{number}}")
              : t("project.flowerBed", { number: index + 1 }, "Flower Planter Bed {{number}}"),
        }))}
        picked={bed.id}
        pick={pickBed}
      />
      <HudButton look="primary" disabled={pending} {...(isWalk ? ask(plant) : { onPress: plant })}>
        {armed
          ? t("project.confirmPermanent", {}, "Confirm permanent contribution")
          : t("project.fitPlanter", {}, "Fit optional Planter Bed")}
      </HudButton>
    </>
  );
}
