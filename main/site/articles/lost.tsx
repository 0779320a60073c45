import type { ArticlePage } from "./Article";

/** What a server answers under an address that has nothing. */
export const LOST: ArticlePage = {
  path: "/404.html",
  language: "en",
  title: "Nothing here | Brindova",
  description: "There is no page at this address.",
  playsFromHeader: true,
  back: { label: "Brindova", address: "/" },
  heading: "You have walked off the map",
  intro: "There is no page at this address. Perhaps it has moved, or a letter went missing on the way.",
  action: { label: "Back to the beach", address: "/", icon: "next" },
  body: (
    <p>
      Looking for something? The <a href="/docs/">Game Guide</a> can search everything about the game.
    </p>
  ),
};
