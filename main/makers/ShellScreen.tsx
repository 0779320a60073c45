import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { defaultHouseAppearance } from "@brindova/content/house-styles";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { useState } from "react";
import GameShell from "../src/app/online/GameShell";
import { useDevicePreferences } from "../src/harbour/shell/useDevicePreferences";
import type { WorldMakers } from "../src/harbour/shell/worldSession";
import { SoundEffects } from "../src/scene/audio/SoundEffects";
import { createSceneModel } from "../src/scene/sceneModel";
import "../src/app/online/harbour.css";

interface ShellScreenProps {
  fromAbove?: boolean;
  inLabyrinth?: boolean;
  /** A building of the player, long pressed. */
  held?: BuildingTemplateId;
  /** Something that the player stands beside and has chosen. */
  chosen?: "gateway" | "lever";
}

/** A busy place by the shore, with talk, a crew out of sight and a portal, and no server. */
const makersFor = ({ fromAbove, inLabyrinth, held, chosen }: ShellScreenProps): WorldMakers => ({
  mountScene(container, model) {
    model.projectActorHeads = (ids) => {
      const middle = { x: container.clientWidth / 2, y: container.clientHeight / 2 };
      return new Map(
        [...ids].map((id, index) => [id, { ...middle, x: middle.x + index * 170, visible: true }]),
      );
    };
    model.projectWorldPoints = (points) =>
      new Map(
        points.map(({ id }, index) => {
          return [id, { x: 0, y: 0, depth: -1, rx: index * 3 - 4, ux: 1, inView: false }];
        }),
      );
    return () => {};
  },
  openLink(model, events) {
    const snapshot = busySnapshot();
    const { you, flotillas } = snapshot.game;
    if (chosen !== "lever") snapshot.game.encounter = undefined;
    you.surface = undefined;
    you.skiff = undefined;
    if (!inLabyrinth) snapshot.game.tunnelMaze = undefined;
    you.openWorld = true;
    snapshot.game.onlineExplorers = [];
    you.homePortal = {
      id: you.id,
      access: "public",
      openedAt: snapshot.game.now,
      expiresAt: snapshot.game.now + 247_000,
    };
    const crew = flotillas.find(({ id }) => id === you.flotillaId);
    const [, ...others] = snapshot.entities;
    const building = held && ownBuilding(snapshot.game, held);
    const target = chosen && besidePlayer(snapshot, chosen);
    setTimeout(() => {
      model.snapshot = snapshot;
      events.onStatus("connected");
      events.onSnapshot(snapshot);
      if (target) {
        model.selectTarget?.(target.id);
        return;
      }
      if (building) {
        model.onBuildingHold?.(building.id);
        return;
      }
      others.slice(0, 2).forEach(({ id, username }, index) => {
        const text = index ? "The tide is out, come and look for glass!" : "Over here";
        events.onChat({ type: "chat", event_id: id, account_id: id, username, text });
      });
      if (fromAbove) {
        const size = { width: innerWidth, height: innerHeight };
        const view = { x: 3_342_336, y: 2_506_752, span: 6_684_672 };
        model.onWorldView?.({ mode: "free", view, zoom: 0.0002, interior: false, size, playerHeading: 0 });
      }
      events.onTravel(false, `${crew?.members.length ?? 0} of your crew are near the old pier.`);
    }, 50);
    return { busy: false, travelling: false, sail: () => true, command: () => true, close: () => {} };
  },
});

function besidePlayer({ game, entities, you_id }: Snapshot, chosen: "gateway" | "lever"): GameTarget {
  const { x = 0, y = 0 } = entities.find(({ id }) => id === you_id) ?? {};
  const [here, ...others] = WORLD_WAYGATES.map(({ id }) => id);
  game.you.discoveredWaygates = others.slice(0, 2);
  const target: GameTarget =
    chosen === "gateway"
      ? { id: `waygate:${here}`, label: WORLD_WAYGATES[0].name, x, y, action: "WAYGATE" }
      : { id: "lever-0", label: "Water intake pressure lever", x, y, action: "HOLD" };
  game.targets = [target];
  return target;
}

/** Beside the player. */
function ownBuilding(
  { you, worldStructures = [] }: GameState,
  templateId: BuildingTemplateId,
): WorldStructure {
  const { x, y } = you.worldLocation ?? { x: 0, y: 0 };
  const id = uuid(990);
  const building: WorldStructure = {
    id,
    templateId,
    version: 1,
    x: Math.floor(x / 32),
    y: Math.floor(y / 32),
    rotation: 0,
    ownerId: you.id,
    ownerName: "Mira",
    paid: { Vurozore: 24, Vudadorov: 0 },
    paidStone: 16,
    tier: 1,
    complete: true,
    isHome: templateId === "CABIN",
    ...(templateId === "CABIN" && { houseAppearance: defaultHouseAppearance(id) }),
    ...(templateId === "WAYBOARD" && { wayboardFittings: { signFinish: "moss" } }),
  };
  worldStructures.unshift(building);
  return building;
}

const ACCOUNT = {
  id: busySnapshot().you_id,
  username: "mira",
  character_id: "sailor" as const,
  character_name: "Mira of the Reeds",
};

export function ShellScreen(props: ShellScreenProps) {
  const [makers] = useState(() => makersFor(props));
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const [device, setDevice] = useDevicePreferences();
  const [model] = useState(() => createSceneModel(device.reduced));
  const [sounds] = useState(() => new SoundEffects());
  return (
    <main className="harbour">
      <div ref={setContainer} className="harbour-world" />
      {container && (
        <GameShell
          container={container}
          model={model}
          sounds={sounds}
          device={device}
          setDevice={setDevice}
          account={ACCOUNT}
          makers={makers}
          endSession={async () => {}}
          leave={() => {}}
          changeAccount={() => {}}
        />
      )}
    </main>
  );
}
