/*
 * Brightens the border, speeds up its sparks and turns a star behind the board as a streak grows.
 * PlayEffects hands the streak length to Change, which uses it as an index into three lists of
 * values and tweens towards them; StopEffects goes back to the first entry and hides the parent
 * object when that fade ends. Both rely on playing_, which also decides whether the effect comes
 * back after the store or the leagues close.
 */
#include "words/streak/GoldenApplesEffectController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/effects/CRotate.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/stage/StagePart.h"

DESCRIBE(GoldenApplesEffectController, Component) {
  REQUIRED(effectParent, borderGlow, starTexture, starRotation, borderAlphaValues,
           particleRateOverTimeValues, starRotationSpeedValues);
  FIELDS(borderParticles, tweeningDuration);
}

static const StagePart goldenApplesEffectPart(kWordGames.Except(GameId::Groveline),
                                              StagePart::Board, 0, "words/streak/StreakLight");

static const std::string_view kGoldenApplesEffectFade = "streak";

void GoldenApplesEffectController::InitKestrelSingleton() {
  if (SceneDictator* const scenes = SceneDictator::Instance()) {
    scenes->OnSceneLoaded.Add(this, &GoldenApplesEffectController::OnSceneLoaded);
    scenes->OnSceneUnloaded.Add(this, &GoldenApplesEffectController::OnSceneUnloaded);
  }
}

void GoldenApplesEffectController::OnStart() {
  object()->MoveToBack();  // behind the cells of the board
  StopEffects();
  OnCanvasResized();
}

void GoldenApplesEffectController::OnCanvasResized() {
  const Rect screen = Screen::visible();
  effectParent->SetSize(screen.size());
  effectParent->SetWorldPosition(screen.centre());
}

// ---- with the streak ----

void GoldenApplesEffectController::PlayEffects(int streak) {
  const int first = MetaGame().WordStreakStartCount();
  if (streak < first) return StopEffects();
  if (!playing_) {
    playing_ = true;
    SetShown(true);
    FadeStar(0.77f);
  }
  // A streak of 11 reads index 10 of the lists. A streak of 12 changes nothing, which also keeps
  // at() from running past lists of eleven values.
  if (streak <= effectLevelCount) Change(streak);  // the last look stays
}

void GoldenApplesEffectController::StopEffects() {
  // Cleared before Change runs, because Change reads it to decide whether its fade ends by hiding
  // the parent.
  playing_ = false;
  FadeStar(0);
  Change(1);
}

void GoldenApplesEffectController::FadeStar(float alpha) {
  // Ends a fade in the other direction, so that two tweens don't pull at the same alpha.
  Tween::KillAll(starTexture->object());
  Tween::Alpha(starTexture->object(), alpha, tweeningDuration);
}

// The light, the turning and the sparks of that step.
void GoldenApplesEffectController::Change(int streak) {
  const auto step = static_cast<size_t>(streak - 1);
  // A fade out that is still running would otherwise hide the parent in the middle of a new
  // streak.
  Tween::KillAll(this, kGoldenApplesEffectFade);
  for (Particles* const sparks : borderParticles)
    sparks->rate = particleRateOverTimeValues.at(step);
  Sequence fade(this);
  fade.Append(Tween::Alpha(borderGlow->object(), borderAlphaValues.at(step), tweeningDuration))
      .Join(Tween::Number(this, starRotation->speed, starRotationSpeedValues.at(step),
                          tweeningDuration,
                          {this, [this](float speed) { starRotation->speed = speed; }}));
  fade.SetName(kGoldenApplesEffectFade);
  if (!playing_) fade.Call(this, [this] { SetShown(false); });
}

// ---- not in front of the store or the clubs ----

static bool Covers(SceneType type) {
  return type == SceneType::Leagues || type == SceneType::Store;
}

void GoldenApplesEffectController::OnSceneLoaded(SceneType type) {
  if (Covers(type)) SetShown(false);
}

void GoldenApplesEffectController::OnSceneUnloaded(SceneType type) {
  // A streak that was stopped meanwhile leaves the parent hidden.
  if (Covers(type)) SetShown(playing_);
}
