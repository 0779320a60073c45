/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly VITE_API_ORIGIN?: string;
  readonly VITE_API_FALLBACKS?: string;
  readonly VITE_PUBLIC_SITE?: string;
  readonly VITE_APP_PACKAGE?: string;
}

/** Set by the build: twelve hexadecimal digits of the sources that it was made from. */
declare const __BUILD_SOURCE_ID__: string;

/** What a page can say, put together by `main/pageTexts.ts`. */
declare module "*?texts" {
  const texts: import("./i18n/init").PageTexts;
  export default texts;
}
declare module "*?texts=at-once" {
  const texts: import("./i18n/init").PageTexts;
  export default texts;
}
