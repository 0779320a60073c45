import { useEffect, useState } from "react";
import { onceNoticed } from "./noticed";

/**
 * For a form that goes on to the next thing by itself, such as the next building to take down: what is `pending` lasts
 * until one can have seen what came of it. Else a double click would do the next thing too, or give twice. Where others
 * can change what a button is about, `subject` names that, and a new one has to be seen as well.
 */
export function useUntilSeen(pending = false, subject = ""): boolean {
  const [seen, see] = useState<string | null>(subject);
  if (pending && seen !== null) see(null);
  useEffect(() => (pending ? undefined : onceNoticed(() => see(subject))), [pending, subject]);
  return pending || seen !== subject;
}
