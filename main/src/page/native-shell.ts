/** What the page asks of the Android app that may be wrapped around it. */
export interface NativeShell {
  isNative(): boolean;
  /** Calls back for every link that the system hands to the running app. */
  onAppLink(handler: (link: string) => void): Promise<void>;
  /** The link that started the app. */
  launchLink(): Promise<string | null>;
}

/** The shell announces itself by a global before the page's scripts run; a browser has none. */
interface ShellGlobal {
  Capacitor?: { isNativePlatform?(): boolean };
}

export const nativeShell: NativeShell = {
  isNative: () => (globalThis as ShellGlobal).Capacitor?.isNativePlatform?.() === true,
  async onAppLink(handler) {
    const { App } = await import("@capacitor/app");
    await App.addListener("appUrlOpen", ({ url }) => handler(url));
  },
  async launchLink() {
    const { App } = await import("@capacitor/app");
    return (await App.getLaunchUrl())?.url ?? null;
  },
};
