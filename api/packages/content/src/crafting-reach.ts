/** How near a player must be, in world units: to a thing that is fitted, to a machine, to a craft building. */
export const FITTING_REACH = 96;
export const MACHINE_REACH = 112;
export const CRAFT_BUILDING_REACH = 192;
