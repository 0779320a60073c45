/*
 * Gives each calling component its own state copy of the stored preferences; a change updates that
 * copy and the store.
 */
import { useState } from "react";
import { type DevicePreferences, readDevicePreferences, storeDevicePreference } from "./devicePreferences";

export type SetDevicePreference = (name: keyof DevicePreferences, on: boolean) => void;

/** Read once; every change is kept on the device. */
export function useDevicePreferences(): [DevicePreferences, SetDevicePreference] {
  const [device, setDevice] = useState(readDevicePreferences);
  const change: SetDevicePreference = (name, on) => {
    storeDevicePreference(name, on);
    // Merges into the latest state, so several changes before a redraw all survive.
    setDevice((now) => ({ ...now, [name]: on }));
  };
  return [device, change];
}
