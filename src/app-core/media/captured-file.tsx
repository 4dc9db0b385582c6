import type { CommonDeps } from "../common-deps.ts";
import type { GuardDeps } from "../error/try-render.tsx";
import { AppCore_withFileImage, AppCore_withFileImageOrFallback } from "./file-image.tsx";

type Props = { deps: GuardDeps & Pick<CommonDeps, "httpClient">; url: string | null; className: string };

/** A video that people took. It plays in its place on the page. */
export function AppCore_CapturedVideo({ deps, url, className }: Props) {
  return AppCore_withFileImage(deps, url, (address) =>
    address ? (
      // biome-ignore lint/a11y/useMediaCaption: people film these on site
      <video className={className} src={address} controls preload="auto" playsInline />
    ) : (
      <img className={className} src={deps.getImage("quelby-fallback-icon")} alt="" />
    ),
  );
}

/** A photo, and over it what was drawn there. */
export function AppCore_CapturedPhoto(props: Props & { annotationUrl: string | null }) {
  const { deps, url, annotationUrl, className } = props;
  return AppCore_withFileImageOrFallback(deps, url, (address) =>
    AppCore_withFileImage(deps, annotationUrl, (annotation) => (
      <quelby-annotated-image className={className} src={address} annotation={annotation ?? undefined} />
    )),
  );
}
