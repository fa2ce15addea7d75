#pragma once
// A ButtonOpenWindow that takes its door from a fixed list of those that need no connection, and
// notes for tracking where the player came from.

#include "engine/data/Names.h"
#include "ui/windows/ButtonOpenWindow.h"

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

class WGConnectionlessPopupButton : public ButtonOpenWindow {
 public:
  WGConnectionlessType ConnectionlessType = WGConnectionlessType::NONE;

  void OnButtonClick() override;

 protected:
  std::string_view door() const override;
};
