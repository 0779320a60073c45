import { assetUrl } from "../../page/assets";

/** Pictures that are read or drawn on a canvas. */

export function loadImage(path: string, onLoad: (image: HTMLImageElement) => void): HTMLImageElement {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.addEventListener("load", () => onLoad(image), { once: true });
  image.src = assetUrl(path);
  return image;
}

export function isImageReady(image: HTMLImageElement | null | undefined): image is HTMLImageElement {
  return Boolean(image?.complete && image.naturalWidth > 0);
}

/** Its colours, stretched to the size; nothing where no canvas can be read. */
export function readPixels(image: CanvasImageSource, width: number, height: number) {
  if (width < 1 || height < 1) return null;
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  const pen = canvas.getContext("2d", { willReadFrequently: true });
  if (!pen) return null;
  pen.drawImage(image, 0, 0, width, height);
  const { data } = pen.getImageData(0, 0, width, height);
  canvas.width = 0;
  canvas.height = 0;
  return data;
}
