/*
 * Lays the chart over the scene: a canvas for the ground, homes, people and route, with HTML
 * marks, names and captions placed above it. Each render gathers room state, fetched atlas data
 * and the view report, then an effect paints them. Two coordinate systems meet here: room
 * positions need the origin added to become world positions, and toScreen turns those into pixels.
 * Taps and long presses arrive through handlers registered on the scene, and lead to an inspected
 * island, a hint or a voyage prompt. Inspecting an island and selecting a target exclude each
 * other.
 */
import { WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget, Home } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from "react";
import { CHART_ZOOM, type SceneView } from "../../../engine3d/sceneView";
import { useI18n, withPlainDigits } from "../../../i18n";
import { PAINTED_SPRITE_CROPS } from "../../../maps/pictures/crops";
import { assetUrl } from "../../../page/assets";
import type { ActorStep, PlacementPreview, SceneModel, WorldViewReport } from "../../../scene/sceneModel";
import { GameIcon } from "../../../ui/GameIcon";
import { HudButton } from "../../../ui/HudButton";
import type { AutopilotPrompt } from "../../shell/store";
import {
  atlasHomes,
  atlasPlayers,
  atlasScale,
  chartExtras,
  ISLAND_SIZE,
  islandPartUnder,
  proposeVoyage,
  sailingRoute,
  toScreen,
} from "./atlasView";
import { isAtlasActive } from "./isAtlasActive";
import type { AtlasOrigin, OverviewMap } from "./records";
import { useAtlasData, useAtlasOrigin } from "./useAtlas";
import "./atlas.css";

export interface AtlasOverlayProps {
  game: GameState;
  roomId: string;
  entities: readonly PlayerEntity[];
  /**
   * In room coordinates; OwnPlace adds the origin before placing it.
   */
  actor?: Point;
  worldView: WorldViewReport;
  onOrigin(origin: AtlasOrigin | null): void;
  setWorldView(view: SceneView): void;
  autopilotPreview: { targetX: number; targetY: number } | null;
  onPromptTarget(prompt: AutopilotPrompt): void;
  onDismissPrompt(): void;
  /** How the scene shows somebody just now. */
  stepOf?(id: string): ActorStep | undefined;
  /** What the player is about to build. */
  preview: PlacementPreview | null;
  selected: string | null;
  select(id: string | null): void;
  /** Tells the player something. */
  hint(text: string): void;
  /** Take what answers taps and long presses on the world; nothing takes it back. */
  registerTapHandler(handler: SceneModel["onWorldTap"]): void;
  registerLongPressHandler(handler: SceneModel["onWorldLongPress"]): void;
  /** Makes the painter of the ground. Without one only names and marks show. */
  createMap?: (invalidate: () => void) => OverviewMap;
}

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;
/**
 * Homes and islands are located by their corner, so this is added to reach the middle.
 */
const HALF_ISLAND = ISLAND_SIZE / 2;

/** The world from high above: islands, people, the way ahead. */
export function AtlasOverlay(props: AtlasOverlayProps) {
  const { t } = useI18n();
  const { game, roomId, worldView, selected, select } = props;
  const { openWorld = false } = game.you;
  const { origin, originError } = useAtlasOrigin(roomId, props.onOrigin);
  const active = isAtlasActive(worldView, openWorld);
  const { data, details, status } = useAtlasData(active, worldView, roomId);
  const [inspectedId, inspect] = useState<string | null>(null);

  const homes = atlasHomes(data.islands, game.homes, details);
  // In the open world neither the painter nor the tap handler gets homes. The full list still
  // serves the caption and decides which islands need a pin.
  const shownHomes = openWorld ? [] : homes;
  const canvas = useOverviewMap(props.createMap, active, (map, element) => {
    const { view, size } = worldView;
    // On the home islands the people of the room replace their entries in the last answer, at the
    // step the scene shows now.
    const players = openWorld
      ? data.players
      : atlasPlayers(data.players, props.entities, origin, props.stepOf);
    // A voyage under way takes precedence over the prompted one. Without an origin, a crew or a
    // target there is no route.
    const route = sailingRoute(game, origin, props.autopilotPreview);
    const extras = { ...chartExtras(game, origin, props.preview), selected };
    map.draw(
      element,
      view,
      size.width,
      size.height,
      shownHomes,
      data.cells,
      players,
      undefined,
      route,
      extras,
    );
  });
  useHandlers(props, origin, shownHomes, inspect);

  const isFree = worldView.mode === "free";
  // Only a change of mode clears the inspected island. An id set by visit just before the scene
  // reports free mode therefore survives until the caption can show it.
  useEffect(() => {
    if (!isFree) inspect(null);
  }, [isFree]);
  // Checked here as well as in the effect, so the caption goes in the same render in which free
  // mode ends.
  const inspected = isFree ? homes.find(({ id }) => id === inspectedId) : undefined;
  // This must stay below the hooks, which React needs to run in the same order on each render.
  if (worldView.interior) return null;
  const visit = (island: Point & { id: string }) => {
    // Centres on the island's middle: a corner at 1000, 2000 gives a view at 1160, 2160.
    props.setWorldView({ x: island.x + HALF_ISLAND, y: island.y + HALF_ISLAND, span: 1200 });
    inspect(island.id);
  };
  const mark = (id: string) => {
    inspect(null);
    select(id);
  };
  // The canvas stays mounted and hidden while the chart is inactive. Pins stand only for islands
  // whose home is not known yet; known homes are left to the painter.
  return (
    <div className="atlas-overlay">
      <canvas ref={canvas} hidden={!active} />
      {active && <RegionNames worldView={worldView} />}
      {active && atlasScale(worldView) < CHART_ZOOM && (
        <>
          {data.islands
            .filter(({ id }) => !homes.some((home) => home.id === id))
            .map((island) => (
              <Mark key={island.id} at={island} worldView={worldView}>
                <HudButton
                  icon="pin"
                  look="quiet"
                  aria-label={t("atlas.inspectIsland", { name: island.name }, "Inspect {{name}}’s island")}
                  onPress={() => visit(island)}
                />
              </Mark>
            ))}
          {origin && (
            <SeaTargets
              targets={game.targets}
              origin={origin}
              worldView={worldView}
              selected={selected}
              select={mark}
            />
          )}
          <Scale span={worldView.view.span} />
        </>
      )}
      {active && <OwnPlace {...props} origin={origin} />}
      {active && (
        <p role="status" className="atlas-status">
          {status || originError}
        </p>
      )}
      {inspected && (
        <Caption
          home={inspected}
          isOnline={data.players.some(({ id }) => id === inspected.ownerId)}
          close={() => inspect(null)}
        />
      )}
    </div>
  );
}

/** Draws after every render, and whenever one of the map's own pictures has arrived. */
function useOverviewMap(
  createMap: AtlasOverlayProps["createMap"],
  active: boolean,
  draw: (map: OverviewMap, canvas: HTMLCanvasElement) => void,
) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const map = useRef<OverviewMap | null>(null);
  // Does nothing while either the map or the canvas is absent.
  const paint = () => {
    if (map.current && canvas.current) draw(map.current, canvas.current);
  };
  // The map is made once but may ask for a repaint much later. Going through this ref makes it
  // draw with the newest props and not those of the render that created it.
  const latest = useRef(paint);
  latest.current = paint;
  // Must come before the drawing effect below: effects run in order, so a new map is painted in
  // the same pass that creates it.
  useEffect(() => {
    if (!active || !createMap) return;
    const made = createMap(() => latest.current());
    map.current = made;
    return () => {
      // Cleared before disposal, so a picture that arrives late finds no map to draw on.
      map.current = null;
      made.dispose();
    };
  }, [active, createMap]);
  useEffect(() => latest.current());
  return canvas;
}

function useHandlers(
  props: AtlasOverlayProps,
  origin: AtlasOrigin | null,
  homes: readonly Home[],
  inspect: (id: string | null) => void,
): void {
  const { t } = useI18n();
  const { game, worldView, registerTapHandler, registerLongPressHandler } = props;
  // Has no dependency list, so the handlers are renewed after each render and see current homes,
  // view and origin. The cleanup runs first; indoors nothing is registered afterwards and the
  // world is left without them.
  useEffect(() => {
    if (worldView.interior) return;
    registerTapHandler((tap) => {
      props.onDismissPrompt();
      // Islands can be inspected by tap in free mode only; a tap that hits none clears the
      // inspected one.
      const home = worldView.mode === "free" ? homeUnder(tap, homes, worldView) : undefined;
      inspect(home?.id ?? null);
      if (home) {
        props.select(null);
        return;
      }
      // Reached only when no island was picked, so inspecting never brings up a hint as well.
      const part = islandPartUnder(tap, homes, worldView);
      if (part === "skiff")
        props.hint(t("tips.sail", {}, "Long-press anywhere on the map to sail your skiff"));
      else if (part) props.hint(t("atlas.house", {}, "All there is to use on an island stands outside."));
    });
    registerLongPressHandler((press) => {
      // No prompt comes of a press in the open world, on an island or its dock, or on land. The
      // result tells whether a prompt was raised.
      const prompt = game.you.openWorld ? null : proposeVoyage(press, game, origin, worldView);
      if (!prompt) return false;
      inspect(null);
      props.onPromptTarget(prompt);
      return true;
    });
    return () => {
      registerTapHandler(undefined);
      registerLongPressHandler(undefined);
    };
  });
}

function homeUnder(tap: Point, homes: readonly Home[], worldView: WorldViewReport): Home | undefined {
  const scale = atlasScale(worldView);
  if (scale < CHART_ZOOM) return undefined;
  // At 0.5 pixels a unit the box reaches 90 pixels from the middle, a little past the island's own
  // 80. The floor of 24 keeps small islands easy to hit. Where boxes overlap, the first home in
  // the list wins.
  const reach = Math.max(24, 180 * scale);
  return homes.find(({ x, y }) => {
    const middle = toScreen({ x: x + HALF_ISLAND, y: y + HALF_ISLAND }, worldView);
    return Math.abs(middle.x - tap.x) <= reach && Math.abs(middle.y - tap.y) <= reach;
  });
}

/**
 * Takes a world position, so callers holding room coordinates must add the origin first.
 */
function Mark(props: { at: Point; worldView: WorldViewReport; className?: string; children: ReactNode }) {
  const { x, y } = toScreen(props.at, props.worldView);
  const style: CSSProperties = { left: x, top: y };
  return (
    <div className={`atlas-mark ${props.className ?? ""}`.trimEnd()} style={style}>
      {props.children}
    </div>
  );
}

function RegionNames({ worldView }: { worldView: WorldViewReport }) {
  // Names need a view wider than a twelfth of the world, yet not so wide that the whole world
  // shrinks below 650 pixels. At 1000 pixels across, the upper limit is a span of about 1.54
  // worlds.
  const isWide = worldView.view.span > WORLD_WIDTH / 12 && WORLD_WIDTH * atlasScale(worldView) >= 650;
  if (!isWide) return null;
  return WORLD_GEOGRAPHY.regions.map(({ id, name, mapLabelAnchor: [x, y] }) => {
    // Anchors are given on a grid of 1000 by 750, so an x of 500 lies halfway across the world.
    const at = { x: (x / 1000) * WORLD_WIDTH, y: (y / 750) * WORLD_HEIGHT };
    return (
      <Mark key={id} at={at} worldView={worldView} className="atlas-region">
        {name}
      </Mark>
    );
  });
}

interface SeaTargetsProps {
  targets: readonly GameTarget[];
  origin: AtlasOrigin;
  worldView: WorldViewReport;
  selected: string | null;
  select(id: string): void;
}

function SeaTargets({ targets, origin, worldView, selected, select }: SeaTargetsProps) {
  const { t } = useI18n();
  const { width, height } = worldView.size;
  // Stops the marks once an island is 15 pixels wide or less, at about 0.047 pixels a unit.
  if (ISLAND_SIZE * atlasScale(worldView) <= 15) return null;
  return targets
    .filter(({ navigation }) => navigation === "sea")
    .map((target) => ({ ...target, x: origin.x + target.x, y: origin.y + target.y }))
    .filter((target) => {
      // Targets closer than 24 pixels to an edge are left out, so their buttons don't hang over
      // it.
      const { x, y } = toScreen(target, worldView);
      return x > 24 && y > 24 && x < width - 24 && y < height - 24;
    })
    .map((target) => (
      <Mark key={target.id} at={target} worldView={worldView}>
        <HudButton
          icon={target.action === "SALVAGE" ? undefined : "pin"}
          look="quiet"
          aria-label={t("atlas.mark", { label: target.label }, "Mark {{label}}")}
          pressed={target.id === selected}
          onPress={() => select(target.id)}
        >
          {target.action === "SALVAGE" && <SalvagePicture />}
        </HudButton>
      </Mark>
    ));
}

/** A piece of the sheet from which the islands are painted. */
function SalvagePicture() {
  // The viewBox cuts the crop out of the whole sheet, so the image must keep the sheet size in
  // which the crop is measured.
  return (
    <svg aria-hidden="true" width="28" height="20" viewBox={PAINTED_SPRITE_CROPS.salvage.crop.join(" ")}>
      <image href={assetUrl("/game/props-v1.webp")} width="1448" height="1086" />
    </svg>
  );
}

/** The player's home from afar, the player from nearer. */
function OwnPlace({ game, actor, worldView, origin }: AtlasOverlayProps & { origin: AtlasOrigin | null }) {
  const { t } = useI18n();
  const { you, homes } = game;
  const scale = atlasScale(worldView);
  // Room to world coordinates; undefined as long as the point or the origin is unknown.
  const shift = (point: Point | undefined) =>
    point && origin ? { x: origin.x + point.x, y: origin.y + point.y } : undefined;
  if (scale < 0.05) {
    // Open-world locations are used as they are, while a home of the room has to be shifted.
    // Before a home is built, the player's own location stands in for it.
    const home = you.openWorld
      ? you.homeBuilt
        ? you.homeLocation
        : you.worldLocation
      : shift(homes.find(({ id }) => id === you.homeId));
    return (
      home && (
        <Mark at={home} worldView={worldView}>
          <span
            role="img"
            aria-label={
              you.openWorld
                ? t("atlas.yourPosition", {}, "Your coastal position")
                : t("atlas.yourIsland", {}, "Your island")
            }
          >
            <GameIcon name="compass" />
          </span>
        </Mark>
      )
    );
  }
  const player = you.openWorld ? you.worldLocation : shift(actor);
  // The person shows strictly between the two scales: in a view 1000 pixels wide, for spans from
  // about 8,333 to 20,000. An encounter hides it.
  if (scale <= 0.05 || scale >= 0.12 || game.encounter || !player) return null;
  return (
    <Mark at={player} worldView={worldView}>
      <span role="img" aria-label={t("atlas.yourCharacter", {}, "Your character")}>
        <GameIcon name="person" />
      </span>
    </Mark>
  );
}

function Scale({ span }: { span: number }) {
  const { t } = useI18n();
  // The figure below is a quarter of the view's width in islands: a span of 12,800 gives 10.
  const lengths = new Intl.NumberFormat(withPlainDigits(), { notation: "compact", maximumFractionDigits: 0 });
  return (
    <p className="atlas-scale">
      {t(
        "atlas.islandLengths",
        { count: lengths.format(span / 4 / ISLAND_SIZE) },
        "{{count}} island lengths",
      )}
    </p>
  );
}

function Caption({ home, isOnline, close }: { home: Home; isOnline: boolean; close(): void }) {
  const { t } = useI18n();
  const count = home.structures.length;
  // An empty character name falls back to the username too, which ?? would not do.
  return (
    <section className="world-map-caption">
      <p>
        <b>{t("atlas.islandOf", { name: home.characterName || home.username }, "{{name}}’s island")}</b>
        <span>
          {isOnline
            ? t("atlas.objectsOwnerOnline", { count }, "{{count}} placed objects · Owner online")
            : t("atlas.objectsExterior", { count }, "{{count}} placed objects · actual exterior")}
        </span>
      </p>
      <HudButton
        icon="close"
        look="quiet"
        aria-label={t("atlas.clearInspected", {}, "Clear inspected island")}
        onPress={close}
      />
    </section>
  );
}
