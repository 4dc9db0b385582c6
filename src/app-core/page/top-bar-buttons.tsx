/*
 * Gives the top bar its ready-made icon buttons: each exported component fixes a name, a label and
 * an icon, and takes the click handler from the caller. They all render through `TopBarButton`,
 * which turns the name into a class and hands the rest to `IconButton`. No state is kept here.
 */
import type { MouseEvent, ReactNode } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { IconButton } from "../controls/icon-button.tsx";
import {
  AppCore__ui__BackIcon,
  AppCore__ui__CrossIcon,
  AppCore__ui__InfoIcon,
  AppCore__ui__OptionsIcon,
  AppCore__ui__SettingsIcon,
} from "../ui/icons.tsx";
import "./page.css";

type Props = { onClick?: (event: MouseEvent<HTMLButtonElement>) => void };

type Named = { name: string; label: string; children: ReactNode };

function TopBarButton({ name, ...button }: Props & Named) {
  // The name goes into the class and nowhere else: "Back" gives `AppCore__page__TopBarBackButton`,
  // so a changed name also changes which style rules match. Label, children and `onClick` reach
  // `IconButton` through the spread.
  return <IconButton className={`AppCore__page__TopBar${name}Button`} {...button} />;
}

export function AppCore__page__TopBarBackButton({ onClick }: Props) {
  return (
    <TopBarButton name="Back" label={I18N_pickCurrent({ enGB: "Back" })} onClick={onClick}>
      <AppCore__ui__BackIcon />
    </TopBarButton>
  );
}

export function AppCore__page__TopBarCloseButton({ onClick }: Props) {
  return (
    <TopBarButton name="Close" label={I18N_pickCurrent({ enGB: "Close" })} onClick={onClick}>
      <AppCore__ui__CrossIcon />
    </TopBarButton>
  );
}

export function AppCore__page__TopBarSettingsButton({ onClick }: Props) {
  return (
    <TopBarButton name="Settings" label={I18N_pickCurrent({ enGB: "Settings" })} onClick={onClick}>
      <AppCore__ui__SettingsIcon />
    </TopBarButton>
  );
}

/**
 * The caller's color goes to the icon alone; the button itself gets the same props as the others.
 */
export function AppCore__page__TopBarInfoButton({ onClick, color }: Props & { color: string }) {
  return (
    <TopBarButton name="Info" label={I18N_pickCurrent({ enGB: "Information" })} onClick={onClick}>
      <AppCore__ui__InfoIcon color={color} />
    </TopBarButton>
  );
}

export function AppCore__page__TopBarOptionsButton({ onClick }: Props) {
  return (
    <TopBarButton name="Options" label={I18N_pickCurrent({ enGB: "Options" })} onClick={onClick}>
      <AppCore__ui__OptionsIcon />
    </TopBarButton>
  );
}
