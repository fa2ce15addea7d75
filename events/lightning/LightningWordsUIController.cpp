#include "events/lightning/LightningWordsUIController.h"

#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/kit/EventSound.h"
#include "events/lightning/LightningFlyouts.h"
#include "events/lightning/LightningWordsHandler.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

using This = LightningWordsUIController;
using Handler = LightningWordsHandler;
static const auto described =
    Describe<This, Component>("LightningWordsUIController")
        .Required("wordLightningEffectMoldkit", &This::wordLightningEffectMoldkit)
        .Required("glowMoldkit", &This::glowMoldkit);
static const StagePart part(kWordGames, StagePart::Board, 41, "events/lightning/words");

// ---- coming and going ----

void This::ApplyLightningEffects(int wordIndex) {
  DestroyLightningEffects();
  const WordRegion* const board = WordRegion::instance();
  if (!board || wordIndex < 0 || wordIndex >= std::ssize(board->lines)) return;
  word = board->lines[wordIndex];
  for (const Cell* const cell : word->cells)
    wordEffects.emplace_back(SceneObject::Copy(wordLightningEffectMoldkit, cell->object()));
  ShowCountdown();
  showing_ = true;
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateEffects};
  UpdateEffects();
}

void This::DestroyLightningEffects() {
  showing_ = false;
  GetOrAdd<FrameSkipper>()->updateLogic = nullptr;
  for (SceneObject* const effect : std::exchange(wordEffects, {}))
    if (effect) effect->Destroy();
  RemoveCountdown();
  CloseStrikeFlyout();
}

void This::ShowFTUX() {
  if (!word) return;
  if (auto* const flyout =
          WGWindowManager::Instance()->ShowPanelryMonolith<WGLightningWordsFTUXFlyout>(false))
    flyout->ShowFTUX(wordEffects, word->cells.front()->object(),
                     WordRegion::instance()->safeAreaWithinParent->worldRect());
}

// ---- the countdown ----

void This::UpdateEffects() {
  if (!showing_) return;
  Handler* const handler = Handler::Instance;
  if (!handler) return DestroyLightningEffects();
  const int left = handler->GetLightningCountDown();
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

void This::HandleTimerPause(bool paused) {
  Handler* const handler = Handler::Instance;
  if (!handler || !showing_) return;
  if (!paused)
    handler->ResumeLightningCountDownTimer();
  else if (handler->GetLightningCountDown() >= 1)
    handler->PauseLightningCountDownTimer();
}

// No frame may follow, so it does not wait for the next tick.
void This::OnPause(bool paused) {
  isAppPaused = paused;
  if (paused) HandleTimerPause(true);
}

// ---- a word has counted ----

void This::UpdateEventButton() {
  RemoveCountdown();
  StartProgressHighlightingAnim();
  PlayEventSound("Progress Update");
}

void This::StartProgressHighlightingAnim() {
  if (glowEffect) glowEffect->Destroy();
  if (!eventButton) return;
  glowEffect = SceneObject::Copy(glowMoldkit, eventButton);
  After(glowEffect->Get<Particles>()->duration, "glow",
        {this, &This::OnProgressHighlightingAnimFinished});
}

void This::OnProgressHighlightingAnimFinished() {
  if (glowEffect) glowEffect->Destroy();
  if (Handler::Instance) Handler::Instance->UpdateProgress();
}
