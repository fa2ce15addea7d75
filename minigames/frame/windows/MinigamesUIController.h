#pragma once
// Opens the windows of a mini-game's frame. While one is played, all other windows come here too.

#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowManager.h"

namespace KVQ::Minigames {

class MinigamesWindow : public KVQWindow {};
class MinigamesWindowManager : public KVQWindowManager<MinigamesWindowManager, MinigamesWindow> {};

// In a queue of their own: the way to the store is a window that may wait for a flyout.
class MinigamesFlyoutWindow : public KVQWindow {};
class MinigamesFlyoutManager
    : public KVQWindowManager<MinigamesFlyoutManager, MinigamesFlyoutWindow> {
 public:
  bool isInFront() const override { return true; }
};

class MinigamesUIController : public KestrelSingleton<MinigamesUIController> {
 public:
  static constexpr std::string_view pref_seen_game_over_count = "mini_gmovr_ct";

  Event<bool> ToggleExclusivePopup;

  void ShowContinue();
  void ShowCheckpoint();
  void ShowRankup();
  void ShowGameOver();  // also for who quits from a pause
  void ShowMessage(std::string_view titleTxt, std::string_view messageTxt,
                   const std::vector<bool>& shownButtons,
                   const std::vector<std::string>& buttonTexts, bool showClose,
                   std::vector<Callback<bool()>> buttonCallbacks);
  void ShowLevelLoadError();             // its only button leads home
  bool ShowRedirect() { return false; }  // Nothing calls this yet.
  int GameOverSeenCt();

 private:
  void InitKestrelSingleton() override;
  void OnMonolithWindowOpened(bool exclusive) {
    if (exclusive) ToggleExclusivePopup(true);
  }
  void OnMonolithWindowClosed() { ToggleExclusivePopup(false); }

  int _GameOverSeenCt = -1;
};

}  // namespace KVQ::Minigames
