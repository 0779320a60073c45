/*
 * Renders the guide's two tables on the sea-cave mazes: the entrances with their size and rewards,
 * and the critters met inside. Both lean on MAZE_TIERS, the first by joining it to each entrance
 * at load, the second by looking up a tier's label as a cell is drawn. Neither table holds state,
 * and the reward helpers only format text.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import {
  MAZE_TIERS,
  type MazeReward,
  TUNNEL_CRITTER_ECOLOGY,
  TUNNEL_MAZE_QUEST,
  TUNNEL_MAZE_TIER_REWARDS,
} from "@brindova/content/tunnel-maze/tables";
import { CardTable, levelFrom } from "../../ui/ContentTables";
import { ingredientList } from "./names";

/**
 * An entrance knows only its tier, so the maze and the reward are looked up by it. Both tables
 * need an entry for each tier in use: the columns read fields of "maze" and "reward" without a
 * check, and a gap would throw while rendering.
 */
const CAVES = SEA_CAVE_ENTRANCES.map((cave) => ({
  ...cave,
  maze: MAZE_TIERS[cave.tier],
  reward: TUNNEL_MAZE_TIER_REWARDS[cave.tier],
}));

/**
 * The reward in a row depends on the tier, whereas the first clear bonus below the table is a
 * single one taken from the quest. The figures in the prose, such as 160px, radius 3 and 64
 * entries, are plain text and do not follow the content tables.
 */
export const Labyrinths = () => (
  <CardTable
    title={`${TUNNEL_MAZE_QUEST.title} — Sea-Cave Entrances, Tiers & Rewards`}
    subtitle="Zero remote teleport: walk beside a dry-land Sea-Cave mouth (≤ 160px) to enter a unique braided warren"
    rows={CAVES}
    columns={[
      [
        "Sea-Cave Mouth",
        ({ name, description }) => (
          <>
            <strong>{name}</strong>
            <br />
            <small>{description}</small>
          </>
        ),
      ],
      ["Region", ({ region }) => region],
      ["Tier & Grid", ({ maze }) => `${maze.label} · ${maze.width}×${maze.height}`],
      ["Cycles / Dead Ends", ({ maze }) => `≥ ${maze.minCycles} loops · ≥ ${maze.minDeadEnds} dead ends`],
      ["Min Lv", ({ recommendedLevel }) => levelFrom(recommendedLevel)],
      [
        "Critters (Initial + Escape)",
        ({ maze }) => `${maze.critterCount} initial + ${maze.escapeCritterCount} escape`,
      ],
      ["Clear Reward", ({ reward }) => clearReward(reward)],
    ]}
  >
    <div className="content-strip">
      <p>
        <strong>First Clear Bonus ({TUNNEL_MAZE_QUEST.title}):</strong>{" "}
        {firstClearBonus(TUNNEL_MAZE_QUEST.firstClearReward)}
      </p>
      <p>
        <strong>Fair Exploration & Fog-of-War:</strong> Only tiles within unobstructed sight radius 3 and
        visited corridors are sent to your Mini-Map; raw layout seeds remain server-private, and the 64-entry
        SHA-256 history guarantees fresh mazes. Zero-Loss Rescue protects your bag on 0 HP.
      </p>
    </div>
  </CardTable>
);

/**
 * Resource keys are printed under the words Wood, Stone and Glass. Amounts of zero are printed
 * too. The lowest tier gives "+22 Crowns · +65 XP · 6 Wood / 6 Stone / 2 Glass".
 */
function clearReward({ coins, xp, resources }: MazeReward): string {
  const { Vurozore, Shorestone, Vudadorov } = resources;
  return `+${coins} Crowns · +${xp} XP · ${Vurozore} Wood / ${Shorestone} Stone / ${Vudadorov} Glass`;
}

/**
 * Unlike the row text, this keeps the resource keys as names and adds the reward's items through
 * ingredientList.
 */
function firstClearBonus({ coins, xp, resources, items }: MazeReward): string {
  const { Vurozore, Shorestone, Vudadorov } = resources;
  const materials = `${Vurozore} Vurozore, ${Shorestone} Shorestone, ${Vudadorov} Vudadorov`;
  return `+${coins} Crowns, +${xp} XP, ${materials}, ${ingredientList(items)}.`;
}

/**
 * Hit points are worded as swats, so 1 becomes "1 hit" and 2 becomes "2 hits". The Cave Mite's
 * sight of 3 and leash of 6 share a cell as "3 / 6 tiles".
 */
export const TunnelCritters = () => (
  <CardTable
    title="Hungry Tunnel Critters & Underground Counterplay"
    subtitle={
      <div>
        <p>Click or tap a creature, or press V to Swat nearby · Q for Crumb Bait · C for chalk</p>
        <p>
          Swat during the wind-up or step out of reach. The Strongbox can be recovered using the paths and
          bait alone.
        </p>
      </div>
    }
    rows={TUNNEL_CRITTER_ECOLOGY}
    columns={[
      ["Critter Species", ({ name }) => <strong>{name}</strong>],
      ["Min Tier", ({ tierMin }) => MAZE_TIERS[tierMin].label],
      ["HP", ({ hp }) => (hp === 1 ? "1 hit" : `${hp} hits`)],
      ["Nibble Damage", ({ damage }) => `${damage} HP`],
      ["Move Speed", ({ speed }) => `${speed} px/s`],
      ["Sight / Leash", ({ sightCells, leashCells }) => `${sightCells} / ${leashCells} tiles`],
      ["Lunge Telegraph", ({ windupMs }) => `${windupMs} ms`],
      ["Swat XP", ({ swatXp }) => `+${swatXp} XP`],
      ["Behaviour & Role", ({ behavior }) => behavior],
    ]}
  />
);
