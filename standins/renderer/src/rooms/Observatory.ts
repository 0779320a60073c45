import { AT_HAND_M, CLEAR_SKY_MS, idleApparatus } from "@brindova/content/expeditions/hall-guide";
import { CylinderGeometry, Group, MathUtils, Mesh, type Vector3 } from "three";
import { approach } from "../eased";
import { OpenSea } from "../ground/OpenSea";
import { air } from "../light/air";
import { paint } from "../light/paint";
import { shine } from "../light/shine";
import type { Labels } from "../marks/Labels";
import type { Crowd } from "../people/Crowd";
import type { ObservatoryFrame, OpenSiteFrame, SceneFrame } from "../records";
import { CELL_M, FLOOR_M } from "../scene";
import { Expanse } from "../shapes/Expanse";
import { GARDEN_SEA_M, gardenTerraces } from "./expedition/garden";
import { gardenStations } from "./expedition/gardenStations";
import { ARRIVAL, HALL_SEA_M, hallGround, instrumentDome } from "./expedition/hall";
import { nameHall } from "./expedition/hallNames";
import { armillary, hallWorks } from "./expedition/hallWorks";
import { Movers } from "./expedition/Movers";
import { REEF_SEA_M, reefGround, reefHeight, reefThings } from "./expedition/reef";
import { reefStations } from "./expedition/reefStations";

const INSTRUMENT_UP_M = 3.2;
/** The dome over the instrument opens by lifting off, and the instrument rises after it. */
const DOME_LIFTED_M = 5.2;
const LIFTED_M = 2.4;
/** Where its light stands, and how long all look up to it when the sky opens. */
const LIGHT = { x: 0, z: -19 };
const LIGHT_HIGH_M = 60;
const GAZE_MS = 11_000;
/** By day the open dome shows the stars of this hour. */
const STARS = { from: 5, hour: 21.3 };
/** How long they stay, and how much of the way to them and back the sky goes in a second. */
const STARS_MS = 30_000;
const NIGHT_RATE = { coming: 0.7, going: 0.35 };
const STEP_M = 0.6;
/** How far one looks up where crews arrive, to see all of the dome. */
const UP_THE_DOME = 0.3;
/** At the southern wall of the hall; a quarter of a metre less for each metre away from it. */
const LOOK_AHEAD_M = 5;
/** Out on the isles the view never turns: for each metre that one walks towards it, it goes ahead by so much more. */
const LEAD = { perM: 0.6, mostM: 6 };
/** Farther than anybody walks between two pictures. */
const ARRIVES_M = 3;

interface Gaze {
  share: number;
  /** From 0 to 1, how far one looks up as well. */
  skyward: number;
  x: number;
  z: number;
}

/** The shorter way round: from a morning back through its dawn, from an afternoon on through the evening. */
export function towardsStars(hour: number, part: number): number {
  const gap = ((STARS.hour - hour + 36) % 24) - 12;
  return (hour + part * gap + 24) % 24;
}

/** The places of expeditions: a hall of marble and machines, a reef, and a garden in the sky. */
export class Observatory {
  readonly group = new Group();
  readonly #paint = paint({ givesWay: true });
  readonly #ground = new Expanse(this.#paint);
  readonly #works = new Expanse(this.#paint);
  readonly #sphere = new Mesh(armillary().geometry(), this.#paint);
  readonly #dome = new Mesh(instrumentDome().geometry(), this.#paint);
  /** Rises from the instrument into the open sky. */
  readonly #light = new Mesh(
    new CylinderGeometry(2.6, 1, LIGHT_HIGH_M, 24, 1, true).translate(LIGHT.x, LIGHT_HIGH_M / 2, LIGHT.z),
    shine(0xdff6ff, 0.75, {
      high: LIGHT_HIGH_M,
      fade: "(1.0 - up) * (0.9 + 0.1 * sin(seconds))",
      isSoft: true,
    }),
  );
  readonly #movers = new Movers();
  #sea: OpenSea | null = null;
  #place = "";
  #state = "";
  #frame: SceneFrame | null = null;
  #lift = 0;
  #gaze = 0;
  #upTheDome = 0;
  #night = 0;
  /** How far south of the player one looks out on the isles, and where they were then. */
  #southM = 0;
  #lastZ = 0;
  /** Where the player stood when the sky opened. */
  #gazer: { x: number; z: number } | null = null;

  constructor() {
    this.group.position.y = FLOOR_M.observatory;
    this.group.add(
      this.#ground.group,
      this.#works.group,
      this.#sphere,
      this.#dome,
      this.#light,
      this.#movers.group,
    );
  }

  get #site(): OpenSiteFrame | undefined {
    return this.#frame?.observatory?.site;
  }

  /** The same hour as everywhere, but for a while the stars in the open dome. Whoever leaves them finds the day at once. */
  hourOf(hour: number, isHere: boolean, seconds: number): number {
    const { closed, site, effect } = this.#frame?.observatory ?? {};
    if (!isHere || site) {
      this.#night = 0;
      return hour;
    }
    const isOpen = closed === true && effect !== undefined && effect.age < STARS_MS;
    const rate = isOpen ? NIGHT_RATE.coming : NIGHT_RATE.going;
    this.#night = approach(this.#night, isOpen ? 1 : 0, rate, seconds);
    const isNight = hour < STARS.from || hour > STARS.hour;
    return isNight ? hour : towardsStars(hour, this.#night);
  }

  /**
   * From 0 to 1, how far the eye is drawn to the light of the open sky, or to the Skyflower as it opens. Whoever walks on
   * looks ahead again. `feet` is where the player stands.
   */
  gazeFrom(feet: { x: number; z: number }, seconds: number): Gaze {
    const { closed = false, site, stations, effect, reducedMotion } = this.#frame?.observatory ?? {};
    const flower = site && stations?.find(({ id }) => id === "bloom-anchor");
    // Later somebody may read the relief again.
    const isNew = effect !== undefined && effect.age < GAZE_MS && (!site || effect.kind === "success");
    const isOpening = closed && isNew && (!site || flower !== undefined);
    if (!isOpening) this.#gazer = null;
    else this.#gazer ??= { x: feet.x, z: feet.z };
    const isStill = this.#gazer && Math.hypot(feet.x - this.#gazer.x, feet.z - this.#gazer.z) < STEP_M;
    const rate = reducedMotion ? Number.POSITIVE_INFINITY : isStill ? 1.2 : 4;
    this.#gaze = approach(this.#gaze, isStill ? 1 : 0, rate, Math.max(seconds, 0.001));
    const { x, z } = flower ?? LIGHT;
    const upTheDome = !site && isBeforeDome(feet) ? UP_THE_DOME : 0;
    this.#upTheDome = reducedMotion ? upTheDome : approach(this.#upTheDome, upTheDome, 2, seconds);
    return { share: this.#gaze, skyward: site ? 0 : Math.max(this.#gaze, this.#upTheDome), x, z };
  }

  /**
   * How far north of the player one looks: in the hall so that it is in view and not the sea before it. Call it with each
   * picture.
   */
  lookAheadM(z: number): number {
    const { room, site } = this.#frame?.observatory ?? {};
    if (site) return -this.#leadSouth(z);
    if (!room) return 0;
    const toWallM = room.z + room.height * CELL_M - z;
    return toWallM > 0 ? Math.max(0, LOOK_AHEAD_M - toWallM / 4) : 0;
  }

  #leadSouth(z: number): number {
    const walkedM = z - this.#lastZ;
    this.#lastZ = z;
    const isHere = Math.abs(walkedM) < ARRIVES_M;
    this.#southM = isHere ? MathUtils.clamp(this.#southM + LEAD.perM * walkedM, 0, LEAD.mostM) : 0;
    return this.#southM;
  }

  /** Above the floor that the page counts with, in metres. */
  heightAt = (x: number, z: number): number => {
    const site = this.#site;
    return site?.kind === "LANTERN_SHOAL" ? Math.max(REEF_SEA_M - 0.25, reefHeight(site, x, z)) : 0;
  };

  update(sent: SceneFrame): void {
    const frame = sent.observatory;
    if (!frame) return;
    this.#frame = sent;
    const place = placeKey(frame);
    if (place !== this.#place) this.#build(frame);
    this.#place = place;
    const state = workKey(frame);
    if (state === this.#state) return;
    this.#state = state;
    this.#works.show(worksOf(frame).geometry());
  }

  /** `armsOf` tells where somebody holds what they carry. */
  animate(seconds: number, armsOf: Crowd["armsOf"]): void {
    const frame = this.#frame;
    const { finale, closed } = frame?.observatory ?? {};
    this.#sphere.visible = !this.#site;
    this.#dome.visible = !this.#site;
    this.#light.visible = !this.#site && closed === true;
    this.#lift = approach(this.#lift, finale?.operated ? LIFTED_M : 0, 0.8, seconds);
    this.#dome.position.set(0, (this.#lift / LIFTED_M) * DOME_LIFTED_M, -19);
    this.#sphere.position.set(0, INSTRUMENT_UP_M + this.#lift, -19);
    this.#sphere.rotation.set(0.4, air.seconds.value * (closed ? 0.5 : finale?.operated ? 0.3 : 0.05), 0.2);
    if (frame) this.#movers.animate(frame, seconds, this.heightAt, armsOf);
  }

  nameAll(
    labels: Labels,
    eye: Vector3,
    { observatoryAnchorage = "", skyOpen = "" }: Record<string, string> = {},
    feet: { x: number; z: number },
  ): void {
    const frame = this.#frame?.observatory;
    if (!frame) return;
    const floor = FLOOR_M.observatory;
    if (frame.closed && !frame.site) {
      if (frame.effect.age > CLEAR_SKY_MS)
        labels.hangSign(skyOpen.replace(" · ", "\n"), 0, floor + 9, -19, eye);
      return;
    }
    if (frame.site) {
      for (const { label, x, z, pickY, selected } of frame.targets) {
        const isNear = Math.hypot(x - feet.x, z - feet.z) < AT_HAND_M;
        if (selected || isNear) labels.hang(label, x, floor + pickY + 0.7, z, eye, selected);
      }
      return;
    }
    // Over the lintel of the door.
    labels.hang(observatoryAnchorage, ARRIVAL.x + 5, floor + 3.7, ARRIVAL.z + 3, eye, true);
    for (const { title, bridge } of frame.stoneSupport?.lanes ?? [])
      labels.hang(title, bridge.x + bridge.width, floor + 2.2, bridge.z + bridge.height, eye);
    nameHall(labels, frame, eye, feet);
  }

  dispose(): void {
    this.#sea?.dispose();
    for (const part of [
      this.#ground,
      this.#works,
      this.#sphere.geometry,
      this.#dome.geometry,
      this.#light.geometry,
      this.#light.material,
    ])
      part.dispose();
    this.#movers.dispose();
    this.#paint.dispose();
  }

  #build(frame: ObservatoryFrame): void {
    const { site } = frame;
    const isReef = site?.kind === "LANTERN_SHOAL";
    if (isReef) this.#ground.show(reefGround(site), reefThings(site).geometry());
    else this.#ground.show((site ? gardenTerraces(site) : hallGround(frame)).geometry());
    if (this.#sea) this.group.remove(this.#sea.group);
    this.#sea?.dispose();
    this.#sea = isReef
      ? new OpenSea({
          region: "pale-shoals",
          halfM: 84,
          heightAt: (x, z) => reefHeight(site, x, z) - REEF_SEA_M,
        })
      : new OpenSea();
    this.#sea.group.position.y = isReef ? REEF_SEA_M : site ? GARDEN_SEA_M : HALL_SEA_M;
    this.group.add(this.#sea.group);
  }
}

const isBeforeDome = ({ x, z }: { x: number; z: number }): boolean =>
  x > ARRIVAL.x &&
  x < ARRIVAL.x + ARRIVAL.width * CELL_M &&
  z > ARRIVAL.z &&
  z < ARRIVAL.z + ARRIVAL.height * CELL_M;

const placeKey = ({ site, room, tideFlow, stoneSupport }: ObservatoryFrame): string =>
  site
    ? JSON.stringify([site.kind, site.grounds, site.isInBloom])
    : JSON.stringify([room, Boolean(tideFlow), Boolean(stoneSupport)]);

function worksOf(frame: ObservatoryFrame) {
  const { site } = frame;
  if (!site) return hallWorks(frame);
  return site.kind === "LANTERN_SHOAL" ? reefStations(frame, site) : gardenStations(frame, site);
}

/** Everything by which the works differ; what only moves or is written is left out. */
function workKey({ site, stations, bays, finale, ...frame }: ObservatoryFrame): string {
  if (site) return JSON.stringify([site.kind, frame.seed, site.revealed, site.isInBloom, stations.length]);
  const { tideFlow: tide, stoneSupport: stone } = frame;
  return JSON.stringify([
    bays.map(({ operated, holdAt, order, fitted, sequence }) => [
      operated,
      holdAt > 0,
      order,
      fitted,
      sequence,
    ]),
    [finale.operated, finale.holdAt > 0, stations.length, frame.repairCompleted, frame.closed, frame.stage],
    idleApparatus(frame),
    tide && [tide.irrigation, tide.lift, tide.regulator, tide.irrigationBrace, tide.liftBrace, tide.running],
    stone && [stone.depth, stone.lanes.map(({ state }) => state), stone.operating],
  ]);
}
