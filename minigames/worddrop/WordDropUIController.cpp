#include "minigames/worddrop/WordDropUIController.h"

#include "common/Localization.h"
#include "common/controls/InputEventsHandler.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/worddrop/WordDropController.h"

namespace KVQ::Minigames::WordDrop {

using This = WordDropUIController;
static const auto described = Describe<This, Component>("WordDropUIController")
                                  .Required("canvas", &This::canvas)
                                  .Required("pauseCanvas", &This::pauseCanvas)
                                  .Required("resumeButton", &This::resumeButton)
                                  .Required("quitButton", &This::quitButton)
                                  .Required("minigameLivesDisplay", &This::minigameLivesDisplay)
                                  .Required("scoopsDisplay", &This::scoopsDisplay)
                                  .Required("inputEventsHandler", &This::inputEventsHandler);

void This::OnStart() {
  MinigameManager::Instance()->OnPauseClicked.Add(this, &This::OnClick_Pause);
  resumeButton->clicked.Add(this, &This::OnClick_Resume);
  quitButton->clicked.Add(this, &This::OnClick_Quit);
  UpdateScoopsDisplay(0);
}

InputEventsHandler* This::GetInputEventsHandler() const {
  return inputEventsHandler;
}

void This::UpdateScoopsDisplay(int scoops) const {
  scoopsDisplay->SetText(Format(Localization::Localize("word_drop_scoops", "Scoops: {0}"), scoops));
}

void This::UpdateLivesDisplay(int lives) const {
  MinigamesCheckpointSlider::Instance()->UpdateUI();
  minigameLivesDisplay->UpdateLivesDisplay(lives);
}

void This::ToggleUI(bool shown) const {
  ShowField(canvas->object(), shown);
}

void This::ShowPause(bool paused) const {
  MinigameAudioController::Instance()->PlayButtonSound();
  pauseCanvas->SetActive(paused);
  WordDropManager::Instance()->HandlePause(paused);
}

void This::OnClick_Quit() {
  MinigameManager::Instance()->HandleHomeClicked(false);
}

// ---- the lesson ----

using Lesson = WordDropFTUXManager;
static const auto describedLesson = Describe<Lesson, Component>("WordDropFTUXManager")
                                        .Required("wordDropController", &Lesson::wordDropController)
                                        .Required("FTUXText1", &Lesson::FTUXText1)
                                        .Required("FTUXText2", &Lesson::FTUXText2)
                                        .Required("FTUXswipe", &Lesson::FTUXswipe);

void Lesson::FirstLevelFTUX() {
  wordDropController->BeginDrops();
  FTUXText1->SetActive(true);
  FTUXText2->SetActive(false);
}

void Lesson::SecondLevelFTUX() const {
  FTUXText1->SetActive(false);
  FTUXText2->SetActive(true);
}

void Lesson::EndFTUX() {
  ftux = true;
  for (SceneObject* const part : {FTUXText1, FTUXText2, FTUXswipe}) part->SetActive(false);
}

void Lesson::RestartFTUX() {
  ftux = false;
  wordDropController->ResetDrops();
}

}  // namespace KVQ::Minigames::WordDrop
