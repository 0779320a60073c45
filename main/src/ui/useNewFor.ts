import { useEffect, useState } from "react";

/** Whether a text is still news: for so long after it came. */
export function useNewFor(news: string, ms: number): boolean {
  const [old, setOld] = useState<string>();
  useEffect(() => {
    const timer = setTimeout(() => setOld(news), ms);
    return () => clearTimeout(timer);
  }, [news, ms]);
  return old !== news;
}
