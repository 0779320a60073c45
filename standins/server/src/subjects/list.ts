/** All that the world consists of beside its players, its buildings and its clock. */

export { ACCOUNT } from "./account/index";
export { BAG } from "./bag/index";
export { BUILDING } from "./building/index";
export { CRAFTING } from "./crafting/index";
export { CREDITS } from "./credits/index";
export { CREW } from "./crew/index";
export { DRAGONS } from "./dragons/index";
export { FARMING } from "./farming/index";
export { FEEDBACK } from "./feedback/index";
export { FIRST_STEPS } from "./firstSteps/index";
export { GARDEN } from "./garden/index";
export { GATHERING } from "./gathering/index";
export { GROUND } from "./ground/index";
export { HOUSE } from "./house/index";
export { MAP } from "./map/index";
export { PARTS } from "./parts/index";
export { PORTALS } from "./portals/index";
export { STORIES } from "./stories/index";
export { STUDIO } from "./studio/index";
export { TALK } from "./talk/index";
export { TRADE } from "./trade/index";
export { UNOFFERED } from "./unoffered";
export { USING } from "./using";
export { VITALS } from "./vitals/index";
export { WAYGATES } from "./waygates/index";
