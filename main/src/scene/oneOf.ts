/**
 * An object with exactly one of these fields. The others can be read too, and are undefined: so a player walks up to one
 * thing at a time, and each kind of thing keeps its own name and type.
 */
export type OneOf<Fields> = {
  [Name in keyof Fields]: Pick<Fields, Name> & { [Other in Exclude<keyof Fields, Name>]?: undefined };
}[keyof Fields];
