# Beside it all: complete and tested, but nothing in the game calls it. Only tests and ./picture link it.
room(spare/basics STANDS_ON platform)
room(spare/containers STANDS_ON platform)
room(spare/pools STANDS_ON spare_containers)
room(spare/widgets STANDS_ON ui_widgets)
# Values as text, and where they are kept.
room(spare/records STANDS_ON platform)
room(spare/dates STANDS_ON platform)
room(spare/touch STANDS_ON platform)
room(spare/pictures STANDS_ON platform)
room(spare/pager STANDS_ON platform)
room(spare/logs STANDS_ON rewards spare_containers
  TESTS_NEED town_services)
room(spare/updates STANDS_ON analytics
  TESTS_NEED town_services)
room(spare/consent STANDS_ON consent
  TESTS_NEED startup pages level_files)
room(spare/store STANDS_ON store_purchase spare_records
  TESTS_NEED startup pages)
# Another way to run a level, and what stands round it.
room(spare/puzzle STANDS_ON puzzle_control player analytics
  TESTS_NEED rewards)
# A phone's half of the machine.
room(spare/android STANDS_ON platform
  TESTS_NEED startup pages level_files)
# Accounts, addresses and mails for other programs.
room(spare/links STANDS_ON cloudcopy
  TESTS_NEED town_services)
# What the studio's servers can do besides, and what they and the clock give.
room(spare/servers STANDS_ON events_rush events_league
  TESTS_NEED town_services)
room(spare/presents STANDS_ON spare_servers presents
  TESTS_NEED startup town_services level_files)
# Screens beside the stack of the game's own, and those that nothing opens.
room(spare/popups STANDS_ON ui_screens
  TESTS_NEED startup pages level_files)
room(spare/pages STANDS_ON spare_popups spare_pictures)
room(spare/team STANDS_ON team_screens events_chest events_battle spare_popups
  TESTS_NEED startup town_services pages level_files)
room(spare/screens STANDS_ON lobby spare_team spare_pages spare_servers
  TESTS_NEED startup town_services pages level_files)
# What makers could have besides.
room(spare/autoplay STANDS_ON autoplay_counted)
room(spare/editor STANDS_ON editor
  TESTS_NEED startup)
room(spare/cheats STANDS_ON debug spare_pages
  TESTS_NEED startup pages level_files)

target_link_libraries(spare_servers PUBLIC messages)
