/*
 * Reads what a guild station shows and offers one way to change it. The endeavors are read for
 * each station, the work orders and the player's own guild only on request. `useReadings` starts
 * the reading, repeats it after a change and supplies `busy` and `error`; the answers are kept
 * here as state.
 */
import type { Guild, GuildStationData, GuildWorkOrders, MyGuildView } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { changeGuild, readGuilds } from "../../../network/guilds";
import { useReadings } from "../useReadings";

/**
 * One shared object, so setting it again is no change of state for React.
 */
const NO_ORDERS: GuildWorkOrders = { orders: [], deliveries: [] };

export interface StationWork {
  data: GuildStationData | null;
  /** What the guild holds. Only the desk asks. */
  own: Guild | null;
  workOrders: GuildWorkOrders;
  error: string;
  busy: boolean;
  /** Does something at the station, and reads what has become of it. */
  act(call: "station" | "work-orders" | "waygates" | "patronage" | "chapterhouse", body: object): void;
}

interface Asked {
  guildId: string;
  /** Names the house and its station: another one is read anew. */
  station: string;
  hasWorkOrders: boolean;
  isDesk: boolean;
}

export function useStationData({ guildId, station, hasWorkOrders, isDesk }: Asked): StationWork {
  const [data, setData] = useState<GuildStationData | null>(null);
  const [workOrders, setWorkOrders] = useState(NO_ORDERS);
  const [own, setOwn] = useState<Guild | null>(null);
  // The key after this function decides when to read anew. It leaves out `isDesk`, since `station`
  // already ends with the station's name.
  const { error, busy, change } = useReadings(async (signal) => {
    // If one request fails, none of the three states is set, so they don't mix answers of
    // different readings.
    const [next, orders, mine] = await Promise.all([
      readGuilds<GuildStationData>([guildId, "endeavors"], signal),
      hasWorkOrders ? readGuilds<GuildWorkOrders>([guildId, "work-orders"], signal) : NO_ORDERS,
      isDesk ? readGuilds<MyGuildView>(["mine"], signal) : null,
    ]);
    // An answer that arrives after the dialog has closed or moved to another station is dropped
    // here.
    if (signal.aborted) return;
    setData(next);
    setWorkOrders(orders);
    setOwn(mine?.guild ?? null);
  }, `${guildId} ${station} ${hasWorkOrders}`);
  return {
    data,
    workOrders,
    own,
    error,
    busy,
    act: (call, body) => void change(() => changeGuild([guildId, call], body)),
  };
}
