/** Every glyph of the icon font. Server data may name any of them. `cross-2` and `osa` stand in the list twice. */
export const UI_iconNames: readonly string[] = `
  123 2-fingers-double-tap 2-fingers-down-swipe 2-fingers-horizontal-swipe 2-fingers-left-swipe
  2-fingers-omnidirectional-swipe 2-fingers-right-swipe 2-fingers-tab-hold 2-fingers-tap 2-fingers-up-swipe
  2-fingers-vertical-swipe 36-text-arrow-redo aa abacus academic-cap add-1 add-2 add-3 add-4 add-marker-1-1
  add-marker-1 add-marker-2-1 add-marker-2 add-marker-3 add-tag addproduct address-1 address-2 address-3
  alarm-1 alarm-clock alarm-off alarm-snooze alert-1 alert-2 alert-3 align-center align-left align-right
  all-caps alt-mac alt-windows ambulance amex-card analytics anchor-point-1 anchor-point-2 anchor antenna-1
  antenna-2 antenna-3 apple arrange-1 arrange-2-1 arrange-2-2 arrange-2-3 arrange-2-4 arrange-2 arrange-3-1
  arrange-3-2 arrange-3-3 arrange-3-4 arrange-3-5 arrange-4-1 arrange-4-2 arrange-4-3 arrange-5 arrow-1-1
  arrow-1 arrow-10 arrow-11 arrow-12 arrow-13 arrow-14 arrow-15 arrow-16 arrow-17 arrow-18 arrow-19
  arrow-2-1 arrow-2 arrow-20 arrow-21 arrow-22 arrow-23 arrow-24 arrow-25 arrow-26 arrow-27 arrow-28
  arrow-29 arrow-3 arrow-30 arrow-31 arrow-32 arrow-33 arrow-34 arrow-35 arrow-36 arrow-37 arrow-38 arrow-39
  arrow-4 arrow-40 arrow-41 arrow-42 arrow-43 arrow-44 arrow-45 arrow-46 arrow-47 arrow-48 arrow-49 arrow-5
  arrow-50 arrow-51 arrow-52 arrow-53 arrow-54 arrow-55 arrow-56 arrow-57 arrow-58 arrow-59 arrow-6
  arrow-60-1 arrow-61 arrow-62 arrow-63 arrow-64 arrow-65 arrow-66 arrow-67 arrow-68 arrow-69 arrow-7
  arrow-70 arrow-71 arrow-72 arrow-8 arrow-9 arrow-circle-1 arrow-circle-10 arrow-circle-11 arrow-circle-12
  arrow-circle-13 arrow-circle-14 arrow-circle-15 arrow-circle-16 arrow-circle-17 arrow-circle-18
  arrow-circle-19 arrow-circle-2 arrow-circle-20 arrow-circle-21 arrow-circle-22 arrow-circle-23
  arrow-circle-24 arrow-circle-25 arrow-circle-26 arrow-circle-27 arrow-circle-28 arrow-circle-29
  arrow-circle-3 arrow-circle-30 arrow-circle-4 arrow-circle-5 arrow-circle-6 arrow-circle-7 arrow-circle-8
  arrow-circle-9 arrow-delete-1 arrow-delete-2 arrow-dot-1 arrow-dot-2 arrow-dot-3 arrow-dot-4 arrow-dot-5
  arrow-dot-6 arrow-down-1 arrow-down-2 arrow-down-b arrow-down-left arrow-down-right arrow-down
  arrow-left-1 arrow-left-2 arrow-left arrow-move-1 arrow-move-down arrow-move-left arrow-move-right
  arrow-move-up arrow-rectangle-1 arrow-rectangle-10 arrow-rectangle-11 arrow-rectangle-12
  arrow-rectangle-13 arrow-rectangle-14 arrow-rectangle-15 arrow-rectangle-16 arrow-rectangle-17
  arrow-rectangle-18 arrow-rectangle-19 arrow-rectangle-2 arrow-rectangle-20 arrow-rectangle-3
  arrow-rectangle-4 arrow-rectangle-5 arrow-rectangle-6 arrow-rectangle-7 arrow-rectangle-8
  arrow-rectangle-9 arrow-right-1 arrow-right-2 arrow-right arrow-undo arrow-up-1 arrow-up-2 arrow-up-b
  arrow-up-left arrow-up-right arrow-up artboard asterisk-1 asterisk-2 atm attention award-1 award-2 award-3
  award-4 award-5 award-6 back-tab-1 back-tab-2 back backpack backward-1 backward-2 backward-delete
  bag-shopping-1 bag-shopping-2 bag-shopping-3 balance-1 balance balloon bank-1 bank-2 bank-note-1
  bank-note-2 bank-note-3 bank baseball-helmet basket-1 basket-2 basket-3 basket-add basket-minus
  battery-charging battery-full battery-high battery-low battery-medium beach beaker-1 beaker-2 beanie bed
  beer bell bench bicycle bike-helmet bin-1 bin-2 binocular bitcoins blank blood bluetooth board boat boil
  bold bomb-1 bomb book-1 book-2 book-3 book-4 book-5 book-6 book-7 book-8 book-download-1 book-download-2
  book-favorite-1 book-favorite-2 bookmark-1-1 bookmark-1 bookmark-2-1 bookmark-2 bookmark-3-1 bookmark-3
  bookmark-4-1 bookmark-4 books-1 books-2 books-3 bottle-1 bottle-2 bottle-3 bottle-4 bow box-1 box-2 box-3
  box-download box-shipping box-upload bread bricks briefcase-1 briefcase-2 briefcase-lock briefcase
  brightness-high brightness-low brush-1 brush-2 bubble-2 bubble-add-1 bubble-add-2 bubble-add-3
  bubble-ask-1 bubble-ask-2 bubble-attention-1 bubble-attention-2 bubble-attention-3 bubble-attention-4
  bubble-attention-5 bubble-attention-6 bubble-attention-7 bubble-block-1 bubble-block-2 bubble-block-3
  bubble-chat-1 bubble-chat-2 bubble-check-1 bubble-check-2 bubble-check-3 bubble-comment-1 bubble-comment-2
  bubble-conversation-1 bubble-conversation-2 bubble-conversation-3 bubble-conversation-4
  bubble-conversation-5 bubble-conversation-6 bubble-delete-1 bubble-delete-2 bubble-delete-3 bubble-edit-1
  bubble-edit-2 bubble-edit-3 bubble-heart-1 bubble-heart-2 bubble-minus-1 bubble-minus-2 bubble-minus-3
  bubble-quote-1 bubble-quote-2 bubble-smiley-3 bubble-smiley-4 bubble-smiley-smile bubble-smiley-wink
  bubble-star-1 bubble-star-2 bubble-star-3 bucket bug-1 bug-2 building-1 building-2 building-3 buildings-1
  buildings-2 buildings-3 buildings-4 bullets buoy burger-1 burger-2 bus-1 bus-2 business-chart-1
  business-chart-2 cactus cake-1 cake-2 calculator-1 calculator-2 calculator-3 calendar-1 calendar-2 call-1
  call-2 call-3 call-4 call-add call-block call-delete call-in call-minus call-out camera-1 camera-2
  camera-3 camera-4 camera-5 camera-back camera-focus camera-frames camera-front camera-graph-1
  camera-graph-2 camera-landscape camera-lens-1 camera-lens-2 camera-light camera-portrait camera-symbol-1
  camera-symbol-2 camera-symbol-3 camera-view camera campfire can candle canon cap car-1 car-2 car-3 car-4
  card cards-2 cards cart-1 cart-2 cart-3 cart-4 cash-register castle cctv-1 cctv-2 cd-1 cd-2 cd
  center-expand center-reduce chair-director chair champagne chaplin chart-board chart-down chart-up chat-1
  chat-2 chat-3 chat-4 chat-5 chat-bubble-1 chat-bubble-2 check-1 check-2 check-3 check-box check-bubble
  check-circle-1 check-circle-2 check-list check-shield check cheese chef-hat chip cigarette clip-1 clip-2
  clipboard-1 clipboard-2 clipboard-3 clipboard-add clipboard-block clipboard-check clipboard-checked
  clipboard-delete clipboard-edit clipboard-minus clock-1 clock-2 clock-3 cloth-hanger cloud-1 cloud-2
  cloud-add cloud-checked cloud-delete cloud-download cloud-lightning cloud-minus cloud-refresh cloud-sync
  cloud-upload cloud clouds clover cocktail-1 cocktail-2 cocktail coffee-pot coins-1 coins-2 column columns
  compass-1 compass-2 compass-3 computer connection-1 connection-2 connection-3 consolidate-all
  construction-sign contact-book-1 contact-book-2 contact-book-3 contact-book-4 contact contacts-1
  contacts-2 contacts-3 contacts-4 copyright court creative-commons credit-card-lock credit-card crop
  cross-1 cross-2 cross-2 cross-bubble cross-shield cross crosshair-1 crosshair-2 crosshair-3 crown-1
  crown-2 crown-3 crush css3 cube cup-2 cup1 cursor-1 cursor-2 cursor-add cursor-duplicate cursor-move-2
  cursor-move cursor-select-area curtain cut cutter dashboard-1 dashboard data-filter database-alert
  database-block database-check database-delete database-download database-edit database-lock database-minus
  database-network database-plus database-refresh database-search database-setting database-sync
  database-time database-upload database datamure decrease-indent-1 decrease-indent-2 deep-fry delete-1-1
  delete-1 delete-2-1 delete-2 delete-3 delete-4 delete-marker-1-1 delete-marker-1 delete-marker-2-1
  delete-marker-2 delete-tag delivery diamond dice-1 dice-2 direction-sign dirt disabled disc document-1
  document-2 document-box-1 document-box-2 document-box-3 documentation-1 documentation dollar-bag
  dollar-currency-1 dollar-currency-2 dollar-currency-3 dollar-currency-4 door double-tap down download-1
  download-10 download-11 download-12 download-13 download-14 download-15 download-2 download-3 download-4
  download-5 download-6 download-7 download-8 download-9 download-file download-folder drag-down
  drag-horizontal drag-left drag-right drag-up drag-vertical drawer-1 drawer-2 drawer-3 drawer driller
  dropper-1 dropper-2 dropper-3 drug dumbbells dvd-player edit-1 edit-2 edit-3 eject-1 eject-2 eject elipsis
  energy-drink enter-1 enter-2 envelope equalizer-2 equalizer-3 eraser escape espresso-machine ethernet-slot
  ethernet euro-bag euro-currency-1 euro-currency-2 euro-currency-3 euro-currency-4 exclamation-triangle
  exit expand-horizontal expand-vertical factory favorite-marker-1-1 favorite-marker-1 favorite-marker-2-1
  favorite-marker-2 fax female fence filck-down file-1 file-2 file-add file-attention file-block
  file-bookmark file-checked file-code file-delete file-download file-edit file-favorite-1 file-favorite-2
  file-graph-1 file-graph-2 file-home file-image-1 file-image-2 file-list file-lock file-media file-minus
  file-music file-new file-registry file-search file-setting file-sync file-table file-thumbnail file-time
  file-transfer file-upload file-zip file files-1 files-2 files-3 files-4 files-5 files-6 files film-1
  film-2 film-3 filter-1 filter-2 filter fins fire-extinguisher fire firewall firewire-1 firewire-2
  first-aid first-quarter-moon fix flag-1 flag-2 flag-3 flag-4 flag-5 flag-6 flag-7 flag-8 flashlight
  flick-up floppy-disk flower folder-1 folder-2 folder-3 folder-4 folder-add folder-attention folder-block
  folder-bookmark folder-checked folder-code folder-delete folder-download folder-edit folder-favorite
  folder-home folder-image folder-lock folder-media folder-minus folder-music folder-new folder-search
  folder-setting folder-share-1 folder-share-2 folder-sync folder-transfer folder-upload folder-zip
  font-color food-dome football-helmet fork-and-knife fork-and-spoon forklift forward-1 forward-2 forward-3
  forward full-moon gameboy garage gas-station gender-female gender-male genders glasses-1 glasses-2 glasses
  globe-1 globe-2 globe glue goal-1 goal-2 google-plus-1 google-plus-2 gramophone-record-2 gramophone grape
  graph grater grid grill guitar gun hail hammer-1 hammer-2 hand-block hand-card hand-coin hand-eco
  hand-file-1 hand-file-2 hand-globe hand-grab-1 hand-grab-2 hand-like-1 hand-like-2 hand-point hand-touch-1
  hand-touch-2 hand-touch-3 hand-touch-4 hand-unlike-1 hand-unlike-2 hand handbag-1 handbag-2 handycam
  hang-up happy-smiley harddisk-1 harddisk-2 hashish headphone-1 headphone-2 headphone heart-1 heart-2
  heart-angel heart-broken heart-minus heart-plus heartpulse heavy-rain helicopter hide hierarchy-1
  hierarchy-2 hierarchy-3 hierarchy-4 hierarchy-5 hierarchy-6 hierarchy-7 horizontal-flick horizontal-page
  hospital-1 hospital-2 hospital-sign-1 hospital-sign-2 hospital-sign-3 hot-drinks-glass hotdog hotspot-1
  hotspot-2 hourglass-1 hourglass-2 house-1 house-2 house-3 house-4 html html5 ice-cream-1 ice-cream-2
  ice-cream-3 ice-drinks-galss ice id-1 id-2 id-3 id-4 id-5 id-6 id-7 id-8 imac inbox-1 inbox-2 inbox-3
  inbox-4 increase-indent-1 increase-indent-2 infinity info information ink instore inventory ipad-1 ipad-2
  ipod issues italic joystick-1 joystick-2 joystick-3 juicer justify key-1 key-2 keyboard-1 keyboard-2
  keynote kindle-1 kindle-2 kitchen-timer lamp-1 lamp-2 lamp-3 lamp-4 laptop-1 laptop-2 layers-1 layers
  leaderboard-1 leaderboard leading-1 leading-2 leaf left-flick left-indent left letter-1 letter-2 letter-3
  letter-4 letter-5 letter-icon-1 letter-icon library light-eco light-house lightbulb-1 lightbulb-2 link-1
  link-2 link-3 link-broken-1 link-broken-2 link list-1-1 list-1 list-2-1 list-2 list-3 list-4 loading
  location-1 location locations lock-1 lock-2 lock-3 lock-4 lock-5 lock-unlock-1 lock-unlock-2 log-out-1
  log-out-2 logout loop-1 loop-2 loop-3 magic-wand-1 magic-wand-2 magician-hat magnet magnifier mail-1
  mail-2 mail-add mail-attention mail-block mail-box-1 mail-box-2 mail-box-3 mail-checked mail-compose
  mail-delete mail-favorite mail-inbox mail-lock mail-minus mail-read mail-recieved-1 mail-recieved-2
  mail-search-1 mail-search-2 mail-sent-1 mail-sent-2 mail-setting mail-star mail-sync mail-time male map-1
  map-location map-marker-1-1 map-marker-1 map-marker-2 map-marker-3 map-marker-pin map-pin map marker-1-1
  marker-1 marker-2-1 marker-2 marker-pin-1 marker-pin-2 marker-pin-location marker master-card
  measuring-tape medicine megaphone-1 megaphone-2 memory-card menu message microphone-1 microphone-2
  microphone-3 microscope milk mine-cart minus-1 minus-2 minus-3 minus-4 minus-marker-1-1 minus-marker-1
  minus-marker-2-1 minus-marker-2 minus-marker-3 minus-tag missile mobile-phone-1 mobile-phone-2
  mobile-phone money monocle-1 monocle-2 moon-cloud mortar-and-pestle mountain-bike mouse-1 mouse-2
  move-diagonal-1 move-diagonal-2 move-horizontal-1 move-horizontal-2 move-vertical-1 move-vertical-2
  movie-play-1 movie-play-2 movie-play-3 movie-play-4 mp3player mui-download mui-gps music-note-1
  music-note-2 music-note-3 music-note-4 necktie network-1-1 network-1 network-2-1 network-2 new-window new
  newspaper-1 newspaper-2 next-1-1 next-1 next-2-1 next-2 note-paper-1 note-paper-2 note-paper-add
  note-paper-attention note-paper-block note-paper-checked note-paper-delete note-paper-download
  note-paper-edit note-paper-favorite note-paper-lock note-paper-minus note-paper-search note-paper-sync
  note-paper-upload notes-1 notes-2 notes nuclear-1 nuclear-2 omnidirectional-drag omnidirectional-flick
  omnidirectional-swipe orange ordervalidation osa osa outbox-1 outbox-2 oven pacman-ghost pacman page-down
  page-up palette pan-fry paper-plane-icon paper-plane paragraph parking-meter paste pause-1 pause-2 pen-1
  pen-2 pen-3 pen-4 pen-5 pen-6 pencil-1 pencil-2 pencil-3 pepper-salt percent-1 percent-2 percent-3
  percent-4 percent-5 percent-up phone-1 phone-2 phone-3 phone-4 phone-vibration photo-1 photo-2 photo-frame
  photos-1 photos-2 piano pickup pie-chart-1 pie-chart-2 pie piggy-bank pin-1 pin-2 pin pinch pisa pizza
  plane-1 plane-2 plane-landing plane-paper-1 plane-paper-2 plane-takeoff planner plaster play-1 play-2
  player playlist plug-1 plug-2 plug-slot plugins-1 plugins-2 plus polaroid popcorn potted-plant-1
  potted-plant-2 pound-currency-1 pound-currency-2 pound-currency-3 pound-currency-4 power-1-1 power-1
  power-2-1 power-2 power-3 power-4 present preview-1 preview-2 previous-1 previous-2 print-preview print
  printer productflow profile-1 profile-2 profile-3 profile-4 profile-5 profile-6 profile-athlete
  profile-bussiness-man profile-chef profile-cop profile-doctor-1 profile-doctor-2 profile-gentleman-1
  profile-gentleman-2 profile-graduate profile-king profile-lady-1 profile-lady-2 profile-man
  profile-nurse-2 profile-nurse1 profile-prisoner profile-serviceman-1 profile-serviceman-2 profile-spy
  profile-teacher profile-thief projector pulse-graph-1 pulse-graph-2 pulse-graph-3 pulse purse-1 purse-2
  qr-code quality question-mark quill quote radar radio-1 radio-2 rain-lightning rain rank-1 rank-2
  receipt-1 receipt-2 receipt-3 receipt-4 record-1 record-2 recorder recycle red-cross reflect refresh
  registry-1 registry-2 remote repeat reply-mail-1 reply-mail-2 report return-1 return ribbon right-flick
  right-indent right ring road-bike road rocket roller rotate-clockwise rotate-counterclockwise router rss-1
  rss-2 ruler-1 ruler-2 sad-smiley sad safe-1 safe-2 safety-helmet satellite save saxophone scale-1
  scale-all-1 scale-center scale-diagonal-1 scale-diagonal-2 scale-horizontal-1 scale-horizontal-2
  scale-horizontal scale-reduce-1 scale-reduce-2 scale-reduce-3 scale-spread-1 scale-spread-2 scale-spread-3
  scale-tool-1 scale-tool-2 scale-tool-3 scale-vertical-1 scale-vertical-2 scale-vertical scale scan
  scissor-1 scissor-2 scooter screen-1 screen-2 screen-3 screen-4 screw-driver script scroll-horizontal-1
  scroll-horizontal-2 scroll-omnidirectional-1 scroll-omnidirectional-2 scroll-vertical-1 scroll-vertical-2
  scuba-tank search server-1 server-2 server-3 serving setting-adjustment setting-gear setting-gears-1
  setting-gears-2 setting-wrenches settings-1 settings shear-tool shield-1 shield-2 shield-3 shift-1 shift-2
  ship shirt-1 shirt-2 shirt-3 shop shopping-1 shovel shuffle sign-1 sign-new-1 sign-new-2 sign-parking sign
  signal-camera-1 signal-camera-2 signal-fine signal-full signal-high signal-no signal-poor signal-star
  signal-weak sketchbook skull-1 skull-2 skyscraper slate small-caps smartphone-1 smartphone smiley-happy-1
  smiley-happy-2 smiley-happy-3 smiley-happy-4 smiley-happy-5 smiley-relax smiley-sad smiley-surprise
  smileys smoke-no sneakers snorkel snow soda-can-1 soda-can-2 soda sofa-1 sofa-2 sofa-3 sombrero sound-book
  speaker-1 speaker-2 speaker-3 specialevents split spray spread srp stamp star-1 star-10 star-2 star-3
  star-4 star-5 star-6 star-7 star-8 star-9 stationery-1 stationery-2 stationery-3 steam stethoscope stop-1
  stop-2 strikethrough suitcase-1 suitcase-2 sun-cloud sun sunglasses swipe-down swipe-horizontal swipe-left
  swipe-right swipe-up swipe-vertical switch-1 switch-2 switch-button switch sync-1 sync-2 syringe tab tag-1
  tag-2 tag-add tag-delete tag tags-1 tags-2 tall-hat tap-hold tap tape-1 tape target tea-pot television-1
  television temple tetris text-wrapping-1 text-wrapping-2 text-wrapping-3 text thermometer-high
  thermometer-low thermometer-medium thermometer thinking-1 thinking-2 third-quarter-moon thumbnails-1
  thumbnails-2 tick-1 tick ticket-1 ticket-2 ticket-3 time timer-1 timer-3-quarter-1 timer-3-quarter-2
  timer-full-1 timer-full-2 timer-half-1 timer-half-2 timer-half-3 timer-half-4 timer-quarter-1
  timer-quarter-2 timer torch traffic-cone traffic-light-1 traffic-light-2 train tram transfer-1-1
  transfer-1 transfer-10 transfer-11 transfer-12 transfer-2 transfer-3 transfer-4 transfer-5 transfer-6
  transfer-7 transfer-8 transfer-9 transfer trash treasure-chest-1 treasure-chest-2 treasure-map tree-pine
  tree trolley-1 trolley-2 trolley-3 trolley-load trolley-off trolley trophy trousers trowel truck-1 truck-2
  trumpet type-1 type-2 type-3 type-4 typewriter-1 typewriter-2 umbrella underline up upload-1 upload-10
  upload-11 upload-12 upload-2 upload-3 upload-4 upload-5 upload-6 upload-7 upload-8 upload-9 usb-1 usb-2
  usb user-1 user-2 user-add-1 user-add-2 user-block-1 user-block-2 user-checked-1 user-checked-2
  user-delete-1 user-delete-2 user-edit-1 user-edit-2 user-heart-1 user-heart-2 user-lock-1 user-lock-2
  user-minus-1 user-minus-2 user-photo user-search-1 user-search-2 user-setting-1 user-setting-2 user-star-1
  user-star-2 vector vertical-flick vertical-page video-camera-1 video-camera-2 virus visa-card
  volume-down-1 volume-down-2 volume-loud-1 volume-loud-2 volume-low-1 volume-low-2 volume-medium-1
  volume-medium-2 volume-mute-1 volume-mute-2 volume-mute-3 volume-up-1 volume-up-2 votedown voteup
  walking-stick walkman wallet-1 wallet-2 wallet-3 wand waning-crescent-moon waning-gibbous-moon watch-1
  watch-2 water watering-can waxing-crescent-moon waxing-gibbous-moon webcam weigh window-1 window-2
  window-3 window-add window-alert window-check window-code-1 window-code-2 window-code-3 window-column
  window-delete window-denied window-download-1 window-download-2 window-edit window-favorite window-graph-1
  window-graph-2 window-hand window-home window-like window-list-1 window-list-2 window-lock window-minimize
  window-minus window-refresh window-register window-search window-selection window-setting window-sync
  window-thumbnails-1 window-thumbnails-2 window-time window-upload-1 window-upload-2 windows-selection wine
  wireless-router-1 wireless-router-2 wireless-signal wrench yen-currency-1 yen-currency-2 yen-currency-3
  yen-currency-4 yin-yang zoom-area zoom-in zoom-out
`
  .trim()
  .split(/\s+/);
