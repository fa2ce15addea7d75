#pragma once
// Opens one of a fixed set of windows that need no connection, chosen in the template. Windows that
// need more than being shown plug in their own way to open, from their own .cpp:
//
//   static const ConnectionlessAction gems(WGConnectionlessType::STORE_GEMS, [] { ... });

#include "common/controls/MyButton.h"
#include "engine/data/Names.h"

enum class WGConnectionlessType {
  NONE,
  STORE,
  SETTINGS,
  EXTRA,
  FREE_HINT,
  HOW_TO_PLAY,
  ADS_CONTROL,
  HOW_TO_PLAY_2,
  MENU,
  MINIGAMES,
  STARS,
  LEAGUES,
  EVENTS,
  WORD_IQ_MAIN,
  WORD_IQ_INFO,
  SETTINGS_MINI,
  PETS_FOOD_STORE,
  STORE_GEMS,
  FREE_HINT_GEMS,
  STORE_COINS,
  FOREST,
};
ENUM_NAMES(WGConnectionlessType, NONE, STORE, SETTINGS, EXTRA, FREE_HINT, HOW_TO_PLAY, ADS_CONTROL,
           HOW_TO_PLAY_2, MENU, MINIGAMES, STARS, LEAGUES, EVENTS, WORD_IQ_MAIN, WORD_IQ_INFO,
           SETTINGS_MINI, PETS_FOOD_STORE, STORE_GEMS, FREE_HINT_GEMS, STORE_COINS, FOREST)

struct ConnectionlessAction {
  ConnectionlessAction(WGConnectionlessType type, void (*open)());
};

class WGConnectionlessPopupButton : public MyButton {
 public:
  WGConnectionlessType ConnectionlessType = WGConnectionlessType::NONE;

  void OnButtonClick() override;
};
