// For web views in which the app's own scripts fail: it keeps to what these know, and brings its texts along.
{
  // Keys are language codes: mostly the bare two letters, with `pt-PT` as a full tag because its
  // text differs from that of `pt`.
  const texts = {
    en: "This device is too old for the app. Please update its software, or use another device.",
    de: "Dieses Gerät ist zu alt für die App. Bitte aktualisieren Sie seine Software oder verwenden Sie ein anderes Gerät.",
    el: "Αυτή η συσκευή είναι πολύ παλιά για την εφαρμογή. Ενημερώστε το λογισμικό της ή χρησιμοποιήστε άλλη συσκευή.",
    es: "Este dispositivo es demasiado antiguo para la aplicación. Actualice su software o use otro dispositivo.",
    fr: "Cet appareil est trop ancien pour l’application. Veuillez mettre à jour son logiciel ou utiliser un autre appareil.",
    it: "Questo dispositivo è troppo vecchio per l’app. Aggiorna il software o usa un altro dispositivo.",
    pt: "Este dispositivo é antigo demais para o app. Atualize o software dele ou use outro dispositivo.",
    "pt-PT":
      "Este dispositivo é demasiado antigo para a aplicação. Atualiza o software dele ou utiliza outro dispositivo.",
    ru: "Это устройство слишком старое для приложения. Обновите его программное обеспечение или используйте другое устройство.",
    sr: "Ovaj uređaj je previše star za aplikaciju. Ažurirajte njegov softver ili koristite drugi uređaj.",
    uk: "Цей пристрій застарий для застосунку. Оновіть його програмне забезпечення або скористайтеся іншим пристроєм.",
    zh: "此设备太旧，无法使用本应用。请更新设备软件，或使用其他设备。",
  };
  const language = navigator.language;
  const message = document.createElement("p");
  // The full tag is tried first, then its first two letters, then English: `pt-PT` finds its own
  // text, `pt-BR` falls to `pt`, and `ja` ends at `en`.
  message.textContent = texts[language] || texts[language.slice(0, 2)] || texts.en;
  message.style.cssText = "margin: 0; padding: 40vh 24px 0; text-align: center";
  // `root` must already be in the document when this runs, as the message goes inside it.
  document.getElementById("root").append(message);
  const shell = window.deviceShell;
  // In a plain browser `shell` is undefined and nothing is left to do; in the device shell the
  // splash screen goes once `ready` resolves, which brings the message into view.
  if (shell) shell.ready.then(() => shell.hideSplashScreen());
}
