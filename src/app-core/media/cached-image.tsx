/*
 * Offers cached pictures in three forms that build on each other: a render function that gets the
 * address, a plain img, and a component around that img. The loading itself is left to
 * AppCore_CachedImageLoader.
 */
import type { ReactNode } from "react";
import { AppCore_CachedImageLoader } from "./cached-image-loader.tsx";

type Address = string | null | undefined;

/** For pictures of the organisation's set-up: they show offline. */
export function withCachedImageUrl(url: Address, render: (address: string | null) => ReactNode) {
  return <AppCore_CachedImageLoader url={url} render={render} />;
}

export function renderCachedImage(src: Address, className?: string) {
  return withCachedImageUrl(src, (address) => (
    <img src={address ?? undefined} className={className} alt="" />
  ));
}

export function AppCore_CachedImage(props: { src: Address; className?: string }) {
  return renderCachedImage(props.src, props.className);
}
