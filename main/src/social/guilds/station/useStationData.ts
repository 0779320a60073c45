import type { GuildStationData, GuildWorkOrders } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { changeGuild, readGuilds } from "../../../network/guilds";
import { useReadings } from "../useReadings";

const NO_ORDERS: GuildWorkOrders = { orders: [], deliveries: [] };

export interface StationWork {
  data: GuildStationData | null;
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
}

export function useStationData({ guildId, station, hasWorkOrders }: Asked): StationWork {
  const [data, setData] = useState<GuildStationData | null>(null);
  const [workOrders, setWorkOrders] = useState(NO_ORDERS);
  const { error, busy, change } = useReadings(async (signal) => {
    const [next, orders] = await Promise.all([
      readGuilds<GuildStationData>([guildId, "endeavors"], signal),
      hasWorkOrders ? readGuilds<GuildWorkOrders>([guildId, "work-orders"], signal) : NO_ORDERS,
    ]);
    if (signal.aborted) return;
    setData(next);
    setWorkOrders(orders);
  }, `${guildId} ${station} ${hasWorkOrders}`);
  return {
    data,
    workOrders,
    error,
    busy,
    act: (call, body) => void change(() => changeGuild([guildId, call], body)),
  };
}
