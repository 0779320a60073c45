import { type ReactNode, useRef } from "react";
import { HudButton } from "../../ui/HudButton";

interface Side {
  title: string;
  /** Said of the whole side. */
  label: string;
  content: ReactNode;
}

/** Two sides of a trade. Where the second one stands below the first, a button leads down to it, and one back up. */
export function Sides({ sides: [first, second] }: { sides: readonly [Side, Side] }) {
  const above = useRef<HTMLElement>(null);
  const below = useRef<HTMLElement>(null);
  return (
    <div className="market-sides">
      <section aria-label={first.label}>
        <header ref={above}>
          <h3>{first.title}</h3>
          <HudButton onPress={() => below.current?.scrollIntoView()}>{second.title}</HudButton>
        </header>
        {first.content}
      </section>
      <section ref={below} aria-label={second.label}>
        <header>
          <h3>{second.title}</h3>
          {/* The tabs over it come into sight too. */}
          <HudButton onPress={() => above.current?.scrollIntoView({ block: "center" })}>
            {first.title}
          </HudButton>
        </header>
        {second.content}
      </section>
    </div>
  );
}
