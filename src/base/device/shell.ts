/**
 * What the phone's shell offers the page. The shell's script sets it as the global `deviceShell` before the
 * app loads; in a browser there is none. Facilities marked optional may be missing in a shell, too.
 */
export type DeviceShell = {
  ready: Promise<void>;
  device?: DeviceInfo;
  /** "2g", "3g", "4g", "cellular", "wifi", … */
  network?: { type: string };
  folders: DeviceFolders;
  exitApp(): void;
  hideSplashScreen(): void;
  vibrate?(milliseconds: number): void;
  playSound?(address: string): Promise<void>;
  // A capture or scan that the person gives up gives nothing, or something empty. It fails only without a camera, but
  // for older shells: their `takePicture` fails with "No Image Selected" for somebody who gave up.
  /** Gives the address of a file that the app may delete: a pick from the album is a copy. */
  takePicture(options: PictureOptions): Promise<unknown>;
  captureVideo(options: { limit: number }): Promise<{ fullPath: string }[]>;
  scanBarcode(): Promise<{ text?: string } | null>;
  /** Fails with `status` 1 when there is no such file. */
  resolveFile(address: string): Promise<FileEntry>;
  downloadFile(address: string, targetPath: string): Promise<void>;
  /** Fails with `status` 9 when no app on the device opens files of that type. */
  openFile(path: string, mimeType: string): Promise<void>;
  /** Opens the share sheet, which calls one of the two when the person is done with it. */
  share?(options: ShareOptions, onSuccess: () => void, onError: (message: unknown) => void): void;
  /** Nothing when the person picked nothing. The types are joined by ",". */
  chooseFile(mimeTypes: string): Promise<ChosenFile | null>;
  /** Leads from where the device is to a place: an address, or latitude and longitude joined by ",". */
  navigate?(place: string): Promise<void>;
  /** Outlives the end of the app's process on Android. */
  restartStore: {
    get(key: string): Promise<string | null>;
    set(key: string, value: string): Promise<void>;
  };
  push?: {
    subscribe(topic: string): Promise<void>;
    unsubscribe(topic: string): Promise<void>;
    onMessage(handler: (message: unknown) => void): void;
  };
  analytics?: { trackEvent(name: string, properties: Record<string, string>): Promise<void> };
  updates?: UpdateService;
  /** Keeps the files of shown pictures. */
  imageCache?: ImageCache;
  /** A browser view inside the app, for pages that send the person back through a link. */
  inAppBrowser?: { show(address: string): Promise<void>; hide(): Promise<void> };
};

export type DeviceInfo = { platform: string; uuid: string };

/** Addresses of folders, null where the platform has none. */
export type DeviceFolders = {
  application: string;
  data: string;
  documents: string | null;
  externalData: string | null;
};

export type FileEntry = { file(): Promise<File>; remove(): Promise<void> };

export type ChosenFile = { name: string; data: Uint8Array; mediaType: string };

export type PictureOptions = {
  mediaType: "picture" | "video" | "all";
  source: "camera" | "savedPhotoAlbum";
  targetWidth: number;
  targetHeight: number;
  correctOrientation: boolean;
  saveToPhotoAlbum: boolean;
};

export type ShareOptions = {
  message?: string;
  subject?: string;
  /** Addresses of files, or data addresses. */
  files?: string[];
  url?: string;
};

type ImageCache = {
  initialise(options: { debug: boolean; withCredentials: boolean }): Promise<void>;
  /** Where the picture lies on the device; it is fetched when it isn't there yet. */
  localAddress(address: string): Promise<string>;
  clear(): Promise<void>;
};

export type UpdateService = PatientUpdates | OlderUpdates;

type PatientUpdates = {
  /** Looks for new scripts of the app, checks their package and keeps them. The page goes on as it is. */
  fetch(): Promise<void>;
  /** Starts the page anew with the scripts that were fetched last. Does nothing when it runs with them already. */
  apply(): Promise<void>;
};

/** What shells have that were installed before there was `fetch` and `apply`. */
type OlderUpdates = {
  /** Looks for new scripts of the app, checks their package, and starts the page anew with them at the next resume. */
  installOnNextResume(): Promise<void>;
};

declare global {
  var deviceShell: DeviceShell | undefined;
}

export function requireShell(shell: DeviceShell | undefined): DeviceShell {
  if (!shell) throw new Error("There is no device shell");
  return shell;
}
