/**
 * The letter of a key, for what is named after one: the one printed there. Keyboards without Latin letters go by the places
 * of an English one.
 */
export function letterOf({ key, code }: Pick<KeyboardEvent, "key" | "code">): string {
  const place = /^[ -~]+$/.test(key) ? undefined : /^Key(.)$/.exec(code)?.[1];
  return (place ?? key).toLowerCase();
}
