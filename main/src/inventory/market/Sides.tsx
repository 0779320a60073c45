import { type ReactNode, useState } from "react";
import { HudButton } from "../../ui/HudButton";

interface Side {
  title: string;
  /** Said of the whole side. */
  label: string;
  content: ReactNode;
}

/** Two sides of a trade. Where only one of them has room, buttons turn from one to the other. */
export function Sides({ sides }: { sides: readonly [Side, Side] }) {
  const [turned, turnTo] = useState(0);
  return (
    <div className="market-sides">
      <div className="market-turn">
        {sides.map(({ title }, index) => (
          <HudButton key={title} pressed={index === turned} onPress={() => turnTo(index)}>
            {title}
          </HudButton>
        ))}
      </div>
      {sides.map(({ title, label, content }, index) => (
        <section key={label} aria-label={label} className={index === turned ? "is-turned" : ""}>
          <h3>{title}</h3>
          {content}
        </section>
      ))}
    </div>
  );
}
