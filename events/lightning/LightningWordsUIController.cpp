/*
 * Draws the struck word and drives its countdown. ApplyLightningEffects copies an effect onto each
 * cell and starts regular calls of UpdateEffects, which reads the time from LightningWordsHandler,
 * pauses or resumes it, and takes everything down once it is over. When a word has counted, the
 * handler calls UpdateEventButton, which lets the button glow before its progress is refreshed.
 */
#include "events/lightning/LightningWordsUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "engine/ui/graphics/Particles.h"
#include "events/lightning/LightningFlyouts.h"
#include "events/lightning/LightningWordsHandler.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

DESCRIBE(LightningWordsUIController, Component) {
  REQUIRED(wordLightningEffectMoldkit, glowMoldkit);
}
static const StagePart lightningWordsPart(kWordGames, StagePart::Board, 41,
                                          "events/lightning/words");

// ---- coming and going ----

void LightningWordsUIController::ApplyLightningEffects(int wordIndex) {
  // Clears the previous word first, so its effects do not remain beside the new ones. An index
  // outside the board then leaves nothing shown.
  DestroyLightningEffects();
  const WordRegion* const board = WordRegion::instance();
  if (!board || wordIndex < 0 || wordIndex >= std::ssize(board->lines)) return;
  word = board->lines[wordIndex];
  for (const Cell* const cell : word->cells)
    wordEffects.emplace_back(SceneObject::Copy(wordLightningEffectMoldkit, cell->object()));
  ShowCountdown();
  // Must be set before UpdateEffects is called, which otherwise returns at once.
  showing_ = true;
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &LightningWordsUIController::UpdateEffects};
  UpdateEffects();
}

void LightningWordsUIController::DestroyLightningEffects() {
  showing_ = false;
  GetOrAdd<FrameSkipper>()->updateLogic = nullptr;
  for (SceneObject* const effect : std::exchange(wordEffects, {}))
    if (effect) effect->Destroy();
  RemoveCountdown();
  CloseStrikeFlyout();
}

void LightningWordsUIController::ShowFTUX() {
  if (!word) return;
  if (auto* const flyout = MetaGame().ShowPanelryMonolith<WGLightningWordsFTUXFlyout>())
    flyout->ShowFTUX(wordEffects, word->cells.front()->object(),
                     WordRegion::instance()->safeAreaWithinParent);
}

// ---- the countdown ----

void LightningWordsUIController::UpdateEffects() {
  if (!showing_) return;
  LightningWordsHandler* const handler = LightningWordsHandler::Instance;
  if (!handler) return DestroyLightningEffects();
  const int left = handler->GetLightningCountDown();
  // Time run out, word found, or event about to end: each takes the effects down, and the reset
  // then clears the found flag and the end time for the next strike.
  if (left < 0 || handler->IsLightningWordJustFound() || handler->InExpireInterval()) {
    DestroyLightningEffects();
    handler->ResetLightningWordJustFoundStatus();
    return handler->UpdateProgress();
  }
  HandleTimerPause(isAppPaused || IsLevelCovered());
  KeepCountdownFirst();
  if (countdownButton)
    countdownButton->SetupCountdownText(":" + TwoDigits(std::min(left, handler->econ.duration)), 0);
}

void LightningWordsUIController::HandleTimerPause(bool paused) {
  LightningWordsHandler* const handler = LightningWordsHandler::Instance;
  if (!handler || !showing_) return;
  if (!paused)
    handler->ResumeLightningCountDownTimer();
  else if (handler->GetLightningCountDown() >= 1)
    handler->PauseLightningCountDownTimer();
}

// No frame may follow, so it does not wait for the next tick.
void LightningWordsUIController::OnPause(bool paused) {
  isAppPaused = paused;
  // Only pausing is done at once. Resuming is left to UpdateEffects, which also checks whether the
  // level is still covered.
  if (paused) HandleTimerPause(true);
}

// ---- a word has counted ----

void LightningWordsUIController::UpdateEventButton() {
  RemoveCountdown();
  StartProgressHighlightingAnim();
  PlaySound("Progress Update");
}

void LightningWordsUIController::StartProgressHighlightingAnim() {
  // A second word may count while the glow still plays, so the old one goes first.
  if (glowEffect) glowEffect->Destroy();
  if (!eventButton) return;
  glowEffect = SceneObject::Copy(glowMoldkit, eventButton);
  After(glowEffect->Get<Particles>()->duration, "glow",
        {this, &LightningWordsUIController::OnProgressHighlightingAnimFinished});
}

void LightningWordsUIController::OnProgressHighlightingAnimFinished() {
  if (glowEffect) glowEffect->Destroy();
  // The handler may have gone while the glow played, so it is looked up again here.
  if (LightningWordsHandler::Instance) LightningWordsHandler::Instance->UpdateProgress();
}
