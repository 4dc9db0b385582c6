/** The pictures that the app has had a place for. Some places are empty. */
export const pictures: readonly string[] = `
  category_icons/generic.png arrow.svg no-internet.png qr-code.svg report-icon.svg map.png file-pdf.svg
  arrow.png onboarding_1.jpg map/layers.png map/marker-icon.png map/layers-2x.png ico_report.png
  route-planning.png favicon.png ico_text.svg wave.svg mure_icon_arrow_thin_left.png
  screen/windows-phone/screen-portrait.jpg screen/ios/ipad-portrait.png screen/ios/ipad-portrait-2x.png
  screen/ios/iphone-landscape.png screen/ios/ipad-landscape.png screen/ios/iphone-portrait.png
  screen/ios/iphone-landscape-2x.png screen/ios/iphone-portrait-2x.png screen/ios/ipad-landscape-2x.png
  screen/ios/iphone-portrait-568@2x.png screen/android/splash-land-ldpi.png
  screen/android/splash-land-xhdpi.png screen/android/splash-port-mdpi.png
  screen/android/splash-land-hdpi.png screen/android/splash-land-mdpi.png
  screen/android/splash-port-xhdpi.png screen/android/splash-port-hdpi.png
  screen/android/splash-port-ldpi.png icecream.png Process-loader.gif icon/ios/icon.png
  icon/ios/icon-76@2x.png icon/ios/icon-40@2x.png icon/ios/Quelby-logo-1024.png icon/ios/icon-50@2x.png
  icon/ios/icon-83.5@2x.png icon/ios/icon-small.png icon/ios/icon-60@3x.png icon/ios/icon-76.png
  icon/ios/icon-60.png icon/ios/icon-72.png icon/ios/icon-72@2x.png icon/ios/icon-60@2x.png
  icon/ios/icon@2x.png icon/ios/icon-40.png icon/ios/icon-50.png icon/ios/icon-small@2x.png
  icon/android/xxhdpi.png icon/android/mdpi.png icon/android/xhdpi.png icon/android/hdpi.png
  icon/android/xxxhdpi.png icon/android/ldpi.png icon/desktop/icon.ico balloons.png
  mure_icon_arrow_thin.png icons.svg sweep.svg help.svg donut.png badges/ambassador.gif badges/rookie.gif
  badges/champion.gif badges/professional.gif badges/apprentice.gif graph.svg sad-2.png group.svg
`
  .trim()
  .split(/\s+/)
  .map((path) => `res/${path}`);
