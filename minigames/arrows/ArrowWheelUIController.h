/*
 * Keeps the parts of the screen as references and gives the field short calls for its marks; check
 * and cross both go through ShowMark and share one timer. The handlers are public, the wiring is
 * not.
 */
#pragma once
// The screen of Word Arrows: takes the taps, and shows hearts, marks, instruction and pause.

#include "app/KestrelSingleton.h"
#include "minigames/frame/hud/MinigamePause.h"

namespace KVQ::Minigames {
class MinigameLivesDisplay;
}

namespace KVQ::Minigames::ArrowWheel {

class ArrowWheelUIController : public KestrelSingleton<ArrowWheelUIController> {
 public:
  Ref<Canvas> GameScreen;
  Ref<SceneObject> PauseScreen, InfoText, CheckMark, XMark;
  Ref<MinigameLivesDisplay> HeartsDisplay;
  Ref<Button> TapArea, ButtonContinue, ButtonQuit, ButtonResume;

  void UpdateUIHearts(int currentHearts);
  void SetActiveInfoText(bool active) { InfoText->SetActive(active); }
  void ShowCheck() { ShowMark(CheckMark); }
  void ShowX() { ShowMark(XMark); }
  // Takes both down, whichever was up.
  void HideFeedbacks();

  void OnTapped();
  void OnPauseClicked();
  // A restart can come while the game is paused, so the pause screen has to go.
  void OnRestartClicked() { ShowPause(false); }
  void OnResumeButtonClicked();
  void OnQuitButtonClicked();
  void OnContinueButtonClicked();
  void OnPlayingStateChanged(bool isPlaying);

 private:
  void InitKestrelSingleton() override;
  void ShowMark(SceneObject* mark);
  void ShowPause(bool paused);
};

}  // namespace KVQ::Minigames::ArrowWheel
