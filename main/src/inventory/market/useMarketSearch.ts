/*
 * Keeps the text being typed apart from the query submitted, and orders item ids by the latter.
 * Local matches serve until the server's ranking arrives and takes their place; if the call fails,
 * they stay. Each submit or clear aborts the call before it, so a late answer can't reorder a
 * newer search.
 */
import { searchItems } from "@brindova/content/item-search";
import { useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { request } from "../../network/transport";

export type MarketSection = "npc" | "board" | "orders";

const SCOPES = { npc: "exchange", board: "listings" } as const;

/** Looks for goods: at once by their own words, and online also by what the server makes of the question. */
export function useMarketSearch(section: MarketSection, isOnline: boolean) {
  const { t, locale } = useI18n();
  const [text, setText] = useState("");
  const [searched, setSearched] = useState("");
  const [ranking, setRanking] = useState<readonly string[] | null>(null);
  const running = useRef<AbortController>(null);
  // Aborts whichever call is running when the component unmounts.
  useEffect(() => () => running.current?.abort(), []);

  const start = (query: string) => {
    running.current?.abort();
    setSearched(query);
    setRanking(null);
  };
  const clear = () => {
    start("");
    setText("");
  };
  const submit = () => {
    const query = text.trim();
    start(query);
    // Orders have no scope to send, so that section is searched locally only.
    if (!query || !isOnline || section === "orders") return;
    const call = new AbortController();
    running.current = call;
    request<{ itemIds?: string[] }>(
      "/v1/market/search",
      "POST",
      { query, scope: SCOPES[section] },
      true,
      call.signal,
    ).then(
      ({ itemIds }) => {
        // An answer may already be on its way to this callback when its call is aborted, hence the
        // check.
        if (!call.signal.aborted && Array.isArray(itemIds)) setRanking(itemIds);
      },
      () => {},
    );
  };
  /** The search knows English alone. */
  const calledSo = (candidates: readonly string[]) => {
    const plain = (name: string) => name.normalize("NFKC").toLocaleLowerCase(locale);
    const isCalledSo = (itemId: string) => plain(nameOfItem(t, itemId)).includes(plain(searched));
    return locale === "en" ? [] : candidates.filter(isCalledSo);
  };
  /** The candidates in the order of the search, each once; all of them without one. */
  const rank = (candidates: readonly string[]): readonly string[] => {
    if (!searched) return candidates;
    const found = ranking ?? searchItems(searched, candidates);
    // Matches by translated name come after the ranked ones. Found B, A and called A, C give B, A,
    // C; ids outside the candidates are dropped.
    return [...new Set([...found, ...calledSo(candidates)])].filter((itemId) => candidates.includes(itemId));
  };
  const type = (typed: string) => (typed ? setText(typed) : clear());
  /** Another one, whenever the order is. */
  const id = searched && `${searched} ${ranking}`;
  return { id, text, searched, type, submit, clear, rank };
}

export type MarketSearch = ReturnType<typeof useMarketSearch>;
