/*
 * Opens the board's lesson and walks it through its steps. The helper opens the window after a
 * frame's wait, and the window keeps its place in the manager's GameplayTutorialStep. A found word
 * or the "got it" button raises the step, ProgressSoon takes the spotlight away and waits, and
 * Progress shows what the new step calls for. Closing the window ends the board's part through the
 * helper.
 */
#include "features/daily/tutorial/DailyChallengeTutorialGameplayWindow.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "features/daily/level/WGDailyChallengeMainController.h"
#include "features/daily/level/WGDailyChallengeWordRegion.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "ui/stage/ToggleEnabledByPlayerLevel.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/LineWord.h"
#include "words/input/LineDrawer.h"
#include "words/input/Pan.h"
#include "words/input/TextPreview.h"

DESCRIBE(DailyChallengeTutorialGameplayHelper, Component) {}
DESCRIBE(DailyChallengeTutorialGameplayWindow, Popup) {}

// Null both when no region exists and when the one that does is of another type.
static WGDailyChallengeWordRegion* DCWordRegion() {
  return dynamic_cast<WGDailyChallengeWordRegion*>(WordRegion::instance());
}

static WGDailyChallengeMainController* DCMainController() {
  return WGDailyChallengeMainController::SpecificInstance();
}

static void Post(std::string_view notice) {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
}

// ---- the helper ----

Routine DailyChallengeTutorialGameplayHelper::wait_ShowFTUX() {
  co_await EndOfFrame();
  WGWindowManager& windows = *WGWindowManager::Instance();
  // Where words have already been found, IN may be among them, so the lesson is not begun there.
  // Nor is a second window opened over the first.
  if (!DCWordRegion() || !DCWordRegion()->GetCompletedWords().empty() ||
      windows.ShowingWindow<DailyChallengeTutorialGameplayWindow>())
    co_return;
  windows.CloseCurrentWindow();
  MetaGame().ShowPanelryMonolith<DailyChallengeTutorialGameplayWindow>();
}

void DailyChallengeTutorialGameplayHelper::HandleGameplayTutorialComplete() {
  DailyChallengeTutorialManager::Instance()->HandleGameplayTutorialComplete();
  Post(ToggleEnabledByPlayerLevel::ON_REFRESH_NOTIFICATION);
  Post(LineDrawer::Event_OnEnableAllLetters);
}

// ---- the window ----

int& DailyChallengeTutorialGameplayWindow::state() {
  // A reference into the manager, so ++state() also moves the step that GetSunMoonWordIndex and
  // GetAllowedLettersForPan read.
  return DailyChallengeTutorialManager::Instance()->GameplayTutorialStep;
}

void DailyChallengeTutorialGameplayWindow::OnEnabled() {
  state() = 1;
  if (DCWordRegion())
    DCWordRegion()->addOnWordFoundAction(this, &DailyChallengeTutorialGameplayWindow::OnWordFound);
  ProgressSoon();
}

void DailyChallengeTutorialGameplayWindow::OnWordFound(const std::string& foundWord) {
  ++state();
  if (currentTargetWord.empty() || foundWord == currentTargetWord) ProgressSoon();
}

void DailyChallengeTutorialGameplayWindow::OnGotItClicked() {
  ++state();
  ProgressSoon();
}

void DailyChallengeTutorialGameplayWindow::ProgressSoon() {
  spotlight_.Close();
  currentTargetWord.clear();
  After(1.1f, "progress", {this, &DailyChallengeTutorialGameplayWindow::Progress});
}

void DailyChallengeTutorialGameplayWindow::Progress() {
  const WGDailyChallengeMainController* const controller = DCMainController();
  // AskForWord and ShowStars both dereference the marked word. Without one, or on a finished
  // level, the step therefore jumps to 5, which has no case of its own and closes the window.
  if (!controller || controller->IsLevelComplete() || !DCWordRegion()->GetCurrentSunMoonWord())
    state() = 5;
  switch (state()) {
    case 1:
      return AskForWord(Localization::Localize("dc_ftux_gameplay1",
                                               "Play the word IN to collect the SUN or the MOON!"));
    case 2:
      return AskForWord(
          Localization::Localize("dc_ftux_gameplay2", "Great! Now play the word TIN."));
    case 3:
      return ShowStars();
    // Step 4 ends here in the usual course: finding IN raises 1 to 2, TIN raises 2 to 3, and the
    // button raises 3 to 4.
    default:
      return CloseWindow();
  }
}

// Lifted, the wheel and the word under the finger work as ever.
void DailyChallengeTutorialGameplayWindow::AskForWord(const std::string& text) {
  const LineWord& line = *DCWordRegion()->GetCurrentSunMoonWord();
  // Taken from the board's line and not from the text shown, so OnWordFound compares with the word
  // that is really marked.
  currentTargetWord = line.answer;
  SceneObject* const preview = TextPreview::instance()->object();
  spotlight_.Show({line.object(), Pan::instance()->object(), preview},
                  DCWordRegion()->object()->parent(),
                  {.text = text, .topToolTip = false, .showPick = false, .maxFontSize = 60});
}

void DailyChallengeTutorialGameplayWindow::ShowStars() {
  Post(LineDrawer::Event_OnEnableAllLetters);
  SceneObject* const bar = DCMainController()->GetProgressBarGroup();
  spotlight_.Show(
      {DCWordRegion()->GetCurrentSunMoonWord()->object(), bar}, bar,
      {.text = Localization::Localize(
           "dc_ftux_gameplay3", "Solve the word with the SUN or MOON first to gain more STARS!"),
       .topToolTip = false,
       .showGotItButton = true,
       .gotItCallback = {this, &DailyChallengeTutorialGameplayWindow::OnGotItClicked},
       .maxFontSize = 60});
}

void DailyChallengeTutorialGameplayWindow::OnDisabled() {
  CancelTimers();
  spotlight_.Close(true);
  if (DCWordRegion())
    DCWordRegion()->removeOnWordFoundAction(this,
                                            &DailyChallengeTutorialGameplayWindow::OnWordFound);
  // The helper clears only GameplayTutorialActive. TutorialActive stays set, and that is what lets
  // the calendar's step begin later.
  if (DailyChallengeTutorialGameplayHelper* const helper =
          DailyChallengeTutorialGameplayHelper::Instance();
      helper && DailyChallengeTutorialManager::Instance())
    helper->HandleGameplayTutorialComplete();
}
