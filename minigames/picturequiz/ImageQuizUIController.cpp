/*
 * Connects the quiz's rules and its level loader to what the player sees. PlayMinigame waits until
 * a level is there and calls BeginGame, whose event comes back as DisplayLevel; the end of a word
 * comes back as OnLevelComplete or OnMinigameEnd. IsGameInputAllowed is the shared gate, open only
 * while a level can be answered. On the first word a guide also runs, moved on by each processed
 * input.
 */
#include "minigames/picturequiz/ImageQuizUIController.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/picturequiz/ImageQuizDataManager.h"
#include "minigames/picturequiz/ImageQuizDisplayWord.h"
#include "minigames/picturequiz/ImageQuizLetterButtons.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"
#include "minigames/picturequiz/ImageQuizWidgets.h"
#include "net/tracking/TrackerPurchasePoints.h"

namespace KVQ::Minigames::ImageQuiz {

DESCRIBE(ImageQuizUIController, Component) {
  REQUIRED(gameplayUIGroup, clueImageDisplay, wordInputDisplay, letterButtonGrid, hintButton,
           hintCostLabel, loadingIndicator, pauseOverlay, pauseMenuButtonResume,
           pauseMenuButtonQuit, ftuxMessageBlurb, ftuxPointerMoldkit);
}

void ImageQuizUIController::OnStart() {
  // Without a session the scene still starts; it just hears no pause clicks from the frame.
  if (auto* const session = MinigameManager::Instance())
    session->OnPauseClicked.Add(this, &ImageQuizUIController::OnPauseClicked);
  Levels().OnDataBegin.Add(this, &ImageQuizUIController::OnMinigameDataLoadBegin);
  Levels().OnDataLoaded.Add(this, &ImageQuizUIController::OnMinigameDataLoadComplete);
  Game().OnMinigameBegin.Add(this, &ImageQuizUIController::DisplayLevel);
  Game().OnLevelComplete.Add(this, &ImageQuizUIController::OnLevelComplete);
  Game().OnMinigameEnd.Add(this, &ImageQuizUIController::OnMinigameEnd);
  wordInputDisplay->OnInputProcessed.Add(this, &ImageQuizUIController::ShowFTUXStep);
  hintButton->clicked.Add(this, &ImageQuizUIController::OnHintButtonClicked);
  pauseMenuButtonResume->clicked.Add(this, &ImageQuizUIController::OnResumeClicked);
  pauseMenuButtonQuit->clicked.Add(this, &ImageQuizUIController::OnQuitClicked);
}

// ---- waiting for pictures ----

void ImageQuizUIController::OnMinigameDataLoadBegin() {
  // Loading that starts while a game is active or over must not blank the screen.
  if (Game().MinigameState != GameState::Preparation) return;
  // Also ends a MarkWrong still in its wait, which would otherwise show an answer on the new
  // game's screen.
  StopAllRoutines();
  EndFTUX();
  ShowGameplay(false);
  loadingIndicator->Show(true);
}

// One picture is enough to begin with.
void ImageQuizUIController::OnMinigameDataLoadComplete(bool) {
  // The success flag is ignored because PlayWhenReady looks at whether there is a level: a failed
  // load that left one still leads to a game.
  if (Game().MinigameState == GameState::Preparation) PlayMinigame();
}

void ImageQuizUIController::PlayMinigame() {
  // An earlier wait is stopped first, so that two of them cannot both call BeginGame.
  StopAllRoutines();
  ShowGameplay(false);
  StartRoutine(PlayWhenReady());
}

Routine ImageQuizUIController::PlayWhenReady() {
  if (!Game().HasLevelData()) loadingIndicator->Show(true);
  // Waits frame by frame until a level arrives or the loader stops. The level is asked for again
  // afterwards, since the loop can end either way.
  while (!Game().HasLevelData() &&
         Levels().DataLoaderState == ImageQuizDataManager::LoaderState::Loading)
    co_await NextFrame();
  loadingIndicator->Show(false);
  if (Game().HasLevelData())
    Game().BeginGame();
  else
    ShowLoadErrorMessage();
}

void ImageQuizUIController::ShowLoadErrorMessage() {
  pauseOverlay->SetActive(false);
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowLevelLoadError();
}

// ---- a level ----

void ImageQuizUIController::DisplayLevel() {
  ImageQuizLevelInfo& level = Game().GetCurrentQuizLevel();
  clueImageDisplay->ToggleResultOverlay(false);
  clueImageDisplay->UpdateClueDisplay();
  // The answer and the keys are set up before ShowGameplay opens input, and the guide comes last
  // because it looks up keys and places in them.
  wordInputDisplay->Initialize(int(level.word.size()));
  letterButtonGrid->Initialize(level.LetterPool());
  ShowGameplay(true);
  hintButton->object()->SetActive(!Game().IsFTUX());
  if (Game().IsFTUX()) StartFTUX();
}

// Besides fading the group, this opens or shuts the gate that hint clicks and the solver check.
void ImageQuizUIController::ShowGameplay(bool shown) {
  IsGameInputAllowed = shown;
  ShowField(gameplayUIGroup->object(), shown);
  gameplayUIGroup->SetBlocksInput(shown);
}

void ImageQuizUIController::OnLevelComplete() {
  // The game's state stays Active after a right word, so this flag is what keeps hints out while
  // the mark shows.
  IsGameInputAllowed = false;
  clueImageDisplay->ToggleResultOverlay(true, true);
  Audio().PlayGameSpecificSound("Correct", 0, 1);
}

void ImageQuizUIController::OnMinigameEnd() {
  IsGameInputAllowed = false;
  StartRoutine(MarkWrong());
}

Routine ImageQuizUIController::MarkWrong() {
  clueImageDisplay->ToggleResultOverlay(true, false);
  Audio().PlayGameSpecificSound("Wrong", 0, 1);
  // Has to match the first part of the delay given to Lost, so that the answer gets its full time
  // on screen.
  co_await Seconds(ImageQuizMinigameManager::kMarkSeconds);
  clueImageDisplay->ToggleResultOverlay(false);
  wordInputDisplay->ShowAnswer();
}

// ---- buttons ----

void ImageQuizUIController::OnHintButtonClicked() {
  // TakesHints is asked before any purchase, so the player does not pay for a hint that has no
  // place to go.
  if (!IsGameInputAllowed || !wordInputDisplay->TakesHints()) return;
  Audio().PlayButtonSound();
  // When IsFound is true, BuyHint is not called and the hint is free; otherwise a purchase that
  // fails ends the click here.
  if (!wordInputDisplay->IsFound() &&
      !RunPurchases::BuyHint(ImageQuizEcon::HintCost(),
                             TrackerPurchasePoints::MG_Imagequiz_Hint_OOC))
    return;
  wordInputDisplay->GiveLetterHint();
}

// Done each frame because both the price and IsFound can change while the level is shown.
void ImageQuizUIController::OnUpdate() {
  RunPurchases::ShowHintCost(*hintCostLabel, ImageQuizEcon::HintCost(),
                             wordInputDisplay->IsFound());
}

void ImageQuizUIController::OnPauseClicked() {
  Audio().PlayButtonSound();
  pauseOverlay->SetActive(true);
}

void ImageQuizUIController::OnResumeClicked() {
  Audio().PlayButtonSound();
  pauseOverlay->SetActive(false);
}

void ImageQuizUIController::OnQuitClicked() {
  // A second click, after the first has closed the overlay, does nothing.
  if (!pauseOverlay->active()) return;
  OnResumeClicked();
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowGameOver();
}

// ---- the first word ----

void ImageQuizUIController::StartFTUX() {
  // The hand is copied once and used again in later games.
  if (!ftuxPointer) {
    ftuxPointer = SceneObject::Copy(ftuxPointerMoldkit, gameplayUIGroup->object())
                      ->Get<ImageQuizFTUXPointer>();
  }
  ftuxPointer->object()->SetActive(false);
  guiding_ = true;
  // No caret stands at -1, so the first step is not taken for a repeated one.
  previousFTUXStep = -1;
  ShowFTUXStep();
}

void ImageQuizUIController::ShowFTUXStep() {
  if (!guiding_) return;
  ftuxPointerShowTween.Kill();
  ftuxMessageBlurb->SetActive(true);
  const int caret = wordInputDisplay->CaretPosition();
  // The guide ends when the caret has not moved since the last step. Going from 1 to 2, the
  // exchange returns 1 and place 2 is pointed out; called again at 2, it returns 2 and the guide
  // is over.
  if (std::exchange(previousFTUXStep, caret) == caret) return EndFTUX();  // that was the last one
  FtuxHighlightAction(caret);
}

void ImageQuizUIController::FtuxHighlightAction(int letterIndex) {
  // Relies on the letter pool containing the whole word, so that an unused key is there for the
  // letter at the caret.
  ImageQuizLetterButton* const wanted =
      letterButtonGrid->GetButton(Game().GetCurrentQuizLevel().word[letterIndex], true);
  // Every other key is locked, and erasing is switched off below, so the player can only go
  // forward along the word.
  for (const ImageQuizLetterButton* const key : letterButtonGrid->LetterButtons())
    key->button->SetInteractable(key == wanted);
  wanted->SetHighlight(HighlightState::GivenLetter);
  wordInputDisplay->AllowErase = false;
  ftuxPointer->object()->SetActive(false);
  // The first waits only until the grid has put its buttons in their places.
  ftuxPointerShowTween =
      Tween::Delay(wanted, letterIndex == 0 ? 0.1f : 3, [this, wanted] { PointAt(wanted); });
}

void ImageQuizUIController::PointAt(const ImageQuizLetterButton* key) const {
  ftuxPointer->object()->SetActive(true);
  ftuxPointer->PointAt(key->object());
}

void ImageQuizUIController::EndFTUX() {
  // Makes a second call harmless, and protects the lines below when no guide has run, as
  // ftuxPointer does not exist before StartFTUX.
  if (!std::exchange(guiding_, false)) return;
  ftuxPointerShowTween.Kill();
  ftuxMessageBlurb->SetActive(false);
  ftuxPointer->Stop();
  ftuxPointer->object()->SetActive(false);
}

}  // namespace KVQ::Minigames::ImageQuiz
