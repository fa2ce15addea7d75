#pragma once
// Decides whether a newcomer still needs the tutorial of the first level, and opens the game's demo
// window once the level stands. Also knows the two ways past the first levels: skipping the
// tutorial, and the offer for players who know such games. Board, wheel and hints ask here whether
// a demo runs. One stands in each game scene.

#include "app/KestrelSingleton.h"

#include <string_view>

class FTUXDemoWindow;
class FeatureKnobs;

class WGFTUXManager : public KestrelSingleton<WGFTUXManager> {
 public:
  // ---- the tutorial ----
  static int FTUX_LEVEL_LIMIT();  // the last level that may have it
  static bool timeToShow();       // here and now, if it is switched on
  static bool isEnabled();
  static bool CanShow() { return timeToShow() && isEnabled(); }
  static bool IsDue();  // and the player has found no word yet; hints stay away meanwhile
  static bool IsShowing();
  FTUXDemoWindow* currDemoWindow() const;  // while it is seen

  void OnMainControllerLoaded();  // board and wheel stand
  void ShowFTUX();                // due or not
  void SkipTutorial();

  // Set by who leads the level.
  Callback<void(int)> SkipToLevelCallback;  // takes the player's new level
  Action SkipTutorialCallback;
  void SkipToLevel(int level) { SkipToLevelCallback(level); }

  // ---- the offer to skip many levels ----
  static constexpr std::string_view FTUX_SKIP_PROMPTED = "Ftux_Skip_Prompted";
  bool CheckAvailable() const;     // at this level
  bool ShowAdvancedPlayerPopup();  // false when it was made before

  // ---- tuned by the server; an empty answer leaves all as it was ----
  bool DisplaySkipTutorial() const;  // never in games that have to be learnt
  int SkipTutorialLevel = 3;         // where skipping the tutorial leads
  bool DisplayAdvancedPlayerPopup = false;
  int DisplayAdvancedPlayerLevel = 0;  // with the offer
  int AdvancedPlayerLevelSkip = 0;     // where the offer leads
  void OnServerSync();

 private:
  void InitKestrelSingleton() override;
  static const FeatureKnobs knobs;

  void OnOfferClosed();

  bool displaySkipTutorial_ = true;
};
