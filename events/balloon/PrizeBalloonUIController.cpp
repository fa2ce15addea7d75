#include "events/balloon/PrizeBalloonUIController.h"

#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Particles.h"
#include "events/balloon/WGPrizeBalloonManager.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "words/flow/CoinsWon.h"

DESCRIBE(PrizeBalloonUIController, Component) {
  REQUIRED(balloon, start, end, shreds);
}
static const StagePart part(kWordGames, StagePart::Flying, 10, "events/balloon/Balloon");

static constexpr std::string_view kBurst = "burst";  // the timer from the tap to the end

void PrizeBalloonUIController::InitKestrelSingleton() {
  HideBalloon();
  balloon->clicked.Add(this, &PrizeBalloonUIController::OnBalloonTapped);
}

void PrizeBalloonUIController::Setup(int amount, Action close) {
  if (balloonShowingStepline.running() || HasTimer(kBurst)) return;
  coinReward = amount;
  onClose = std::move(close);
  balloonShowingStepline = StartRoutine(Fly());
}

Routine PrizeBalloonUIController::Fly() {
  SceneObject* const flier = balloon->object();
  flier->SetWorldPosition(start->worldPosition());
  flier->SetActive(true);
  flier->SetRotation(-5);
  balloonTweener =
      Tween::Rotate(flier, 5, 1.4f).SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kBackAndForth);
  PlaySound("BalloonArrives");
  co_await NextFrame();

  const int seconds = PrizeBalloonEcon::Get().BalloonOnScreenInSec + 1;
  for (float way = 0; way < 1;) {
    way = std::min(way + Time::fixedStep() / static_cast<float>(seconds), 1.f);
    const Vec2 from = start->worldPosition();
    flier->SetWorldPosition(from + (end->worldPosition() - from) * way);
    co_await NextFixedStep();
  }
  HideBalloon();
}

void PrizeBalloonUIController::OnBalloonTapped() {
  if (!balloonShowingStepline.running()) return;
  SceneObject* const flier = balloon->object();
  balloon->SetInteractable(false);
  balloonTweener.Kill();
  StopRoutine(balloonShowingStepline);
  WGPrizeBalloonManager::Instance()->CollectReward(coinReward);
  After(2, kBurst, {this, &PrizeBalloonUIController::HideBalloon});

  flier->SetActive(false);
  shreds->object()->SetWorldPosition(flier->worldPosition());
  shreds->Play();
  PlaySound("BalloonBursts");
  ShowCoinsWon(coinReward, flier);
}

void PrizeBalloonUIController::HideBalloon() {
  balloon->SetInteractable(true);
  balloon->object()->SetActive(false);
  balloonTweener.Kill();
  CancelTimer(kBurst);
  StopRoutine(std::exchange(balloonShowingStepline, {}));
  std::exchange(onClose, {})();
}
