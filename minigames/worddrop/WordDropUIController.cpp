/*
 * Shows the counts and the pause panel, and switches the hints of the lesson. WordDropManager
 * pushes new numbers in whenever they change. The lesson runs from FirstLevelFTUX, which also
 * starts the drops, through SecondLevelFTUX, called by the drop controller, to EndFTUX, called by
 * a wrong scoop that has fallen past.
 */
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

DESCRIBE(WordDropUIController, Component) {
  REQUIRED(canvas, pauseCanvas, resumeButton, quitButton, minigameLivesDisplay, scoopsDisplay,
           inputEventsHandler);
}

void WordDropUIController::OnStart() {
  MinigameManager::Instance()->OnPauseClicked.Add(this, &WordDropUIController::OnClick_Pause);
  resumeButton->clicked.Add(this, &WordDropUIController::OnClick_Resume);
  quitButton->clicked.Add(this, &WordDropUIController::OnClick_Quit);
  // Replaces the label's text from the scene, so that it shows a count before the first catch.
  UpdateScoopsDisplay(0);
}

void WordDropUIController::UpdateScoopsDisplay(int scoops) const {
  scoopsDisplay->SetText(Format(Localization::Localize("word_drop_scoops", "Scoops: {0}"), scoops));
}

void WordDropUIController::UpdateLivesDisplay(int lives) const {
  minigameLivesDisplay->UpdateLivesDisplay(lives);
}

void WordDropUIController::ToggleUI(bool shown) const {
  ShowField(canvas->object(), shown);
}

void WordDropUIController::ShowPause(bool paused) const {
  Audio().PlayButtonSound();
  // Shows or hides the panel and no more; whether the scoops stand still is up to
  // Game().IsPaused().
  pauseCanvas->SetActive(paused);
}

void WordDropUIController::OnClick_Quit() {
  MinigameManager::Instance()->HandleHomeClicked(false);
}

// ---- the lesson ----

DESCRIBE(WordDropFTUXManager, Component) {
  REQUIRED(wordDropController, FTUXText1, FTUXText2, FTUXswipe);
}

void WordDropFTUXManager::FirstLevelFTUX() {
  wordDropController->BeginDrops();
  FTUXText1->SetActive(true);
  FTUXText2->SetActive(false);
}

// Runs before each wrong scoop of the lesson, so it may be called several times with the same
// result.
void WordDropFTUXManager::SecondLevelFTUX() const {
  FTUXText1->SetActive(false);
  FTUXText2->SetActive(true);
  FTUXswipe->SetActive(false);  // this time the cone is to stay away
}

void WordDropFTUXManager::EndFTUX() {
  ftux = true;
  for (SceneObject* const part : {FTUXText1, FTUXText2, FTUXswipe}) part->SetActive(false);
}

// Leaves the hints as they are: the manager calls this while the lesson is still open, and the
// next drop picks its step from the number of scoops caught.
void WordDropFTUXManager::RestartFTUX() {
  ftux = false;
  wordDropController->ResetDrops();
}

}  // namespace KVQ::Minigames::WordDrop
