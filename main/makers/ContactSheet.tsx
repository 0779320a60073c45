import { GameIcon } from "../src/ui/GameIcon";
import { GAME_ICONS } from "../src/ui/icons";

const SIZES = [13, 24, 36];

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
    </>
  );
}
