/*
 * Turns the pack's progress into a bar with ticks and coins, and plays it filling up. Each run
 * takes fresh numbers through Initialize, then goes through one sequence: fade in, fill the bar
 * while PlayWave times the ticks beside it, celebrate a full pack, call back. Bar and ticks are
 * separate tweens that stay in step only because both are timed by kBarsASecond.
 */
#include "features/packs/level/CategoryPackProgressMeter.h"

#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "features/packs/CategoryPacksManager.h"

DESCRIBE(CategoryPackProgressMeter, Component) {
  REQUIRED(slider, meterName, goalImage, meterTicksList, meterCoinsList);
}

// A full bar takes 1 / 0.8 = 1.25 seconds; 40 levels of 100 take 0.5.
constexpr float kBarsASecond = 0.8f;

void CategoryPackProgressMeter::Initialize() {
  constexpr int kCurrent = CategoryPacksManager::kCurrent;
  const CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  // Needs a pack being played whose word bank isn't empty: the bank is dereferenced, and its size
  // is the divisor below.
  const int done = packs.GetPackProgress(kCurrent),
            size = packs.CurrentCategoryPackWordBank()->Size();
  packCompletionRateNormalized = float(done) / float(size);
  // Whole division rounds down, so a fifth counts only when it is full: 39 of 100 gives 195 / 100
  // = 1, and 40 gives 2.
  meterSegmentsCompleted = done * TOTAL_METER_SUBDIVISIONS / size;
  meterName->SetText(
      Format("{0} - {1}/{2}", packs.CurrentCategoryPackInfo->FullTitle(), done, size));
  for (int i = 0; i < std::ssize(meterCoinsList); ++i)
    meterCoinsList[i]->SetActive(i >= packs.GetCurrentChapterForPack(kCurrent));
  for (const Ref<SceneObject>& tick : meterTicksList) tick->SetActive(false);
}

void CategoryPackProgressMeter::ShowLevelCompleteAnimation(float startDelay, bool isChapterComplete,
                                                           Action onComplete) {
  // Comes before Initialize, which turns the ticks off: a delay left from an earlier run would
  // turn them on again.
  Tween::KillAll(this);
  Initialize();
  meterName->object()->SetActive(!isChapterComplete);
  Get<FadeGroup>()->SetAlpha(0);
  slider->SetValue(0);
  // Brings back the coin just earned, so that it can be seen leaving: at 40 of 100 that is index
  // 1. A fifth fifth has no coin, hence the upper bound.
  if (isChapterComplete && meterSegmentsCompleted >= 1 &&
      meterSegmentsCompleted <= std::ssize(meterCoinsList))
    meterCoinsList[meterSegmentsCompleted - 1]->SetActive(true);  // until the bar reaches it

  const float rate = packCompletionRateNormalized;
  Sequence(this)
      .Wait(startDelay)
      .Append(Tween::Alpha(object(), 1, 0.5f))
      .Wait(0.2f)
      .Call([this, isChapterComplete] { PlayWave(isChapterComplete); })
      .Append(Tween::Number(this, 0, rate, rate / kBarsASecond,
                            [this](float value) { slider->SetValue(value); })
                  .SetEase(Ease::kLinear))
      .Call([this] { ShowGoalReached(); })
      .OnComplete(std::move(onComplete));
}

// Each tick pops in as the bar passes the end of its fifth.
void CategoryPackProgressMeter::PlayWave(bool isChapterComplete) {
  for (int fifth = 1; fifth <= meterSegmentsCompleted; ++fifth) {
    const bool coinLeaves =
        isChapterComplete && fifth == meterSegmentsCompleted && fifth <= std::ssize(meterCoinsList);
    // The moment at which the bar gets there: the second fifth comes after 0.4 / 0.8 = 0.5
    // seconds. This holds only while the bar's tween is linear and starts together with this call.
    const float seconds = float(fifth) / TOTAL_METER_SUBDIVISIONS / kBarsASecond;
    Tween::Delay(this, seconds, [this, fifth, coinLeaves] {
      SceneObject* const tick = meterTicksList[fifth - 1].get();
      tick->SetActive(true);
      Tween::Scale(tick, 1, 0.3f).From(Vec2{3, 3}).SetEase(Ease::kOutBack);
      if (!coinLeaves) return;
      SceneObject* const coin = meterCoinsList[fifth - 1].get();
      Tween::Alpha(coin, 0, 0.25f).SetDelay(0.1f).SetEase(Ease::kInCirc);
      Tween::MoveY(coin, 30, 0.4f).Relative();
    });
  }
}

void CategoryPackProgressMeter::ShowGoalReached() {
  // 99 levels of 100 make four fifths and stop here. Past this point the name, hidden for a
  // finished chapter, comes back with the new text.
  if (meterSegmentsCompleted < TOTAL_METER_SUBDIVISIONS) return;
  meterName->SetText(Localization::Localize("category_complete_e_upper", "CATEGORY COMPLETE!"));
  meterName->object()->SetActive(true);
  Tween::PunchScale(goalImage.get(), {0.25f, 0.25f}, 0.3f);
}

void CategoryPackProgressMeter::Hide(float fadeOutDuration) {
  Tween::Alpha(object(), 0, std::max(fadeOutDuration, 0.f));
}
