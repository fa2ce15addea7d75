#pragma once
// Knobs: settings by which the game server tunes a running game. They come in named groups and are
// kept from one run to the next. What a feature follows all the time stands in its FeatureKnobs
// (see app/econ/FeatureEcon.h); this is for what counts at one moment only, such as an update to
// offer. Until the server has sent a group it is null, which answers every question with the
// fallback.
//
// Each call reads the group anew, so keep it while you need several values.

#include "engine/data/Json.h"

#include <string_view>

class KnobsModel {
 public:
  static Json Get(std::string_view group);  // null unless it is an object
  static void Set(std::string_view group, const Json& value);

  static Json getUpdatePromptConfiguration() { return Get("update_prompt"); }
  static Json getGenericNofications() { return Get("generic_notifications"); }
  static Json getInstallRecapture() { return Get("installrecapture"); }
  static Json getGameplayKnobs() { return Get("gameplay"); }
  static Json getWordGameplayKnobs() { return Get("word_gameplay"); }
  // Nothing calls these yet.
  static Json getPawlexaGameplayKnobs() { return Get("pawlexa_gameplay"); }
  static Json getSalesLogic() { return Get("sales_logic"); }
  static Json getSudokuGameplayKnobs() { return Get("sudoku_gameplay"); }
  static Json getMinigameKnobs() { return Get("minigame_data"); }
};
