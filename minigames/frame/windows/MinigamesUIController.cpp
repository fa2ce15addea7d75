/*
 * Opens the frame's windows through one window manager and makes the two managers of this scene
 * available as hosts for word-game windows and flyouts. The controller listens to the window
 * manager and passes openings and closings on through ToggleExclusivePopup. The Show methods need
 * a living MinigamesWindowManager, because Windows() follows its instance without a check. The end
 * of a game is also counted, and a running round is told to give way before its window opens.
 */
#include "minigames/frame/windows/MinigamesUIController.h"

#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/Round.h"
#include "minigames/frame/windows/MinigamesContinue_Window.h"
#include "minigames/frame/windows/MinigamesGameOver_Window.h"
#include "minigames/frame/windows/ProgressWindows.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/DescribeWindowManager.h"

namespace KVQ::Minigames {

DESCRIBE(MinigamesUIController, Component) {}
static const auto describedWindows = DescribeWindowManager<MinigamesWindowManager, MinigamesWindow>(
    "MinigamesWindowManager", "MinigamesWindow");
static const auto describedFlyouts =
    DescribeWindowManager<MinigamesFlyoutManager, MinigamesFlyoutWindow>("MinigamesFlyoutManager",
                                                                         "MinigamesFlyoutWindow");

// Below the store nobody would see them.
template <class T>
static WindowHost* HostInSight() {
  // Null means that this manager can't host a window now, either because there is none or because
  // an overlay hides it.
  T* const manager = T::Instance();
  return manager && !OverlayScene::IsHidden(manager->object()) ? manager : nullptr;
}

// The routes get the address of HostInSight rather than a host, so the manager is looked up at
// each call and not when these constants are built.
static const WindowRoute windows(kWordGames, WindowRoutes::Windows(), 10,
                                 &HostInSight<MinigamesWindowManager>);
static const WindowRoute flyouts(kWordGames, WindowRoutes::Flyouts(), 10,
                                 &HostInSight<MinigamesFlyoutManager>);

static MinigamesWindowManager& Windows() {
  return *MinigamesWindowManager::Instance();
}

void MinigamesUIController::InitKestrelSingleton() {
  // An opening is passed on just for exclusive windows, but a closing sends false for any window.
  Windows().onWindowOpened.Add(this, &MinigamesUIController::OnMonolithWindowOpened);
  Windows().onWindowClosed.Add(this, &MinigamesUIController::OnMonolithWindowClosed);
}

void MinigamesUIController::ShowContinue() {
  Windows().ShowPanelryMonolith<MinigamesContinue_Window>();
}

void MinigamesUIController::ShowCheckpoint() {
  Windows().ShowPanelryMonolith<MinigamesCheckpoint_Window>();
}

void MinigamesUIController::ShowRankup() {
  Windows().ShowPanelryMonolith<MinigamesRankup_Window>();
}

void MinigamesUIController::ShowGameOver() {
  // GameOverSeenCt() loads the stored count if need be, so with 4 stored the first call here makes
  // it 5.
  _GameOverSeenCt = GameOverSeenCt() + 1;
  if (Round* const round = Round::Current()) round->GiveWay(Round::Window::kEnd);
  Windows().ShowPanelryMonolith<MinigamesGameOver_Window>();
}

void MinigamesUIController::ShowMessage(std::string_view titleTxt, std::string_view messageTxt,
                                        const std::vector<bool>& shownButtons,
                                        const std::vector<std::string>& buttonTexts, bool showClose,
                                        std::vector<Callback<bool()>> buttonCallbacks) {
  // ShowNext may give no popup, and then the message is dropped and the callbacks are not used.
  if (auto* const message = Windows().ShowNext<WGMessagePopup>())
    message->SetupMessage(titleTxt, messageTxt, shownButtons, buttonTexts, showClose,
                          std::move(buttonCallbacks), -1, "credits");
}

void MinigamesUIController::ShowLevelLoadError() {
  const auto goHome = [] {
    MinigameManager::Instance()->HandleHomeClicked(false);
    return true;
  };
  // Close is off and the second button is hidden, so its text is a mere filler and one callback is
  // enough.
  ShowMessage(Localization::Localize("minigames_error", "ERROR"),
              Localization::Localize("minigames_no_level", "Failed to load new level."),
              {true, false}, {Localization::Localize("home_upper", "HOME"), "NULL"}, false,
              {goHome});
}

int MinigamesUIController::GameOverSeenCt() {
  // -1 marks a count that has not been read yet; later calls answer from memory.
  if (_GameOverSeenCt == -1) _GameOverSeenCt = Prefs::GetInt(pref_seen_game_over_count);
  return _GameOverSeenCt;
}

}  // namespace KVQ::Minigames
