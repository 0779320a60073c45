/*
 * Lays out the icons and item pictures straight from their catalogues, each at three sizes with
 * its name, so a new entry appears without a change here. Icons are shown on both grounds, items
 * on the dark one only.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { GameIcon } from "../src/ui/GameIcon";
import { ItemArt } from "../src/ui/ItemArt";
import { GAME_ICONS } from "../src/ui/icons";

/**
 * Sizes double as React keys within a row, so a value must not occur twice in a list.
 */
const SIZES = [13, 24, 36];
const ITEM_SIZES = [18, 38, 62];

/** All pictures at the sizes in which screens use them, on the panel and on light ground. */
export function ContactSheet() {
  return (
    <>
      <h1>Icons</h1>
      {["dark", "light"].map((ground) => (
        <ul key={ground} className={`sheet sheet--${ground}`}>
          {Object.keys(GAME_ICONS).map((name) => (
            <li key={name}>
              {SIZES.map((size) => (
                <GameIcon key={size} name={name} style={{ inlineSize: size, blockSize: size }} />
              ))}
              <span>{name}</span>
            </li>
          ))}
        </ul>
      ))}
      <h1>Items</h1>
      <ul className="sheet sheet--dark">
        {Object.values(ITEM_CATALOG).map(({ id, name }) => (
          <li key={id}>
            {ITEM_SIZES.map((size) => (
              <ItemArt key={size} itemId={id} size={size} />
            ))}
            <span>{name}</span>
          </li>
        ))}
      </ul>
    </>
  );
}
