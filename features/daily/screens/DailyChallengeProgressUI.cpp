/*
 * Shows stars won against a required total as a slider, and swaps that slider for a collect button
 * once the total is reached. The two Initialize methods take their figures from the manager, or
 * hide the object when it has no Econ, and hand them to UpdateUI, which sets the final state at
 * once. TweenProgressBar replays the last stars from there, so UpdateUI has to run before it. A
 * connected tap on the button runs the action that UpdateUI stored.
 */
#include "features/daily/screens/DailyChallengeProgressUI.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>

DESCRIBE(DailyChallengeProgressUI, Component) {
  REQUIRED(progressBar, progressBarText, collectButton, collectButtonText, giftTransform);
}

static constexpr float progressBarTickRate = 0.3f;  // seconds a star
static constexpr float transitionFadeDuration = 0.8f;

void DailyChallengeProgressUI::OnStart() {
  collectButton->OnConnectionClick.Add(this, &DailyChallengeProgressUI::OnCollectButtonClicked);
}

void DailyChallengeProgressUI::InitializeWeeklyProgress() {
  WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  object()->SetActive(manager->Econ.has_value());
  if (!manager->Econ) return;
  UpdateUI(manager->WeekHistory.stars, manager->Econ->RequiredWeeklyStars,
           {manager, &WGDailyChallengeManager::CollectWeeklyReward},
           manager->IsWeekRewardAvailable());
}

void DailyChallengeProgressUI::InitializeMonthlyProgress() {
  WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  object()->SetActive(manager->Econ.has_value());
  if (!manager->Econ) return;
  UpdateUI(manager->MonthHistory.stars, manager->Econ->RequiredMonthlyStars,
           {manager, &WGDailyChallengeManager::CollectMonthlyReward},
           manager->IsMonthRewardAvailable());
}

void DailyChallengeProgressUI::UpdateUI(int current, int max, Action onCollect,
                                        bool rewardAvailable) {
  // Stops a count or fade still running from before, whose next step would overwrite the state set
  // below.
  Tween::KillAll(this);
  // Capped, so that a replayed count ends on the total: 23 stars of 20 stop at 20/20.
  currentProgress = std::min(current, max);
  maxProgress = max;
  onCollectClicked = std::move(onCollect);
  ShowCount(static_cast<float>(current));
  ShowButton(current >= max);
  // A total that is reached but has no reward waiting leaves the button in view, greyed and marked
  // as completed.
  collectButton->SetInteractable(rewardAvailable);
  collectButtonText->SetText(rewardAvailable ? "TAP TO COLLECT!" : "COMPLETED");
}

std::string DailyChallengeProgressUI::GetProgressBarText(int current, int max) {
  return Format("{0}/{1}", current, max);
}

void DailyChallengeProgressUI::ShowCount(float stars) {
  // The cast drops the fraction, so a count at 4.7 still reads 4 and a star shows once it is fully
  // counted.
  progressBarText->SetText(GetProgressBarText(static_cast<int>(stars), maxProgress));
  // The lower bound of 1 avoids dividing by zero before a total is set.
  progressBar->SetValue(stars / static_cast<float>(std::max(maxProgress, 1)));
  progressBar->fill->SetActive(stars > 0);
}

void DailyChallengeProgressUI::ShowButton(bool shown) {
  progressBar->object()->SetActive(!shown);
  collectButton->object()->SetActive(shown);
  // FadeToButton leaves the bar at alpha 0, and it would stay invisible the next time it is shown.
  progressBar->GetOrAdd<FadeGroup>()->SetAlpha(1);
  collectButton->GetOrAdd<FadeGroup>()->SetAlpha(1);
}

void DailyChallengeProgressUI::TweenProgressBar(int amount, float delay) {
  if (amount < 1) return;
  // With 12 stars and an amount of 3, the count runs from 9 to 12 in 0.9 seconds.
  const auto to = static_cast<float>(currentProgress), from = to - static_cast<float>(amount);
  ShowCount(from);
  // UpdateUI may already have put the button up for a full total; the bar has to come back for the
  // count.
  ShowButton(false);
  Tween count = Tween::Number(this, from, to, (to - from) * progressBarTickRate,
                              {this, &DailyChallengeProgressUI::ShowCount});
  count.SetDelay(delay);
  if (currentProgress >= maxProgress)
    count.OnComplete(this, &DailyChallengeProgressUI::FadeToButton);
  Tween::PunchScale(giftTransform, {0.2f, 0.2f}, 0.4f, 2, 0).SetDelay(delay);
}

void DailyChallengeProgressUI::FadeToButton() {
  // Both controls are active while they cross-fade; ShowButton then turns the bar off and resets
  // both alphas.
  collectButton->object()->SetActive(true);
  Tween::Alpha(collectButton->object(), 1, transitionFadeDuration).From(0.f).SetOwner(this);
  Tween::Alpha(progressBar->object(), 0, transitionFadeDuration)
      .SetOwner(this)
      .OnComplete(this, [this] { ShowButton(true); });
  Tween::PunchScale(giftTransform, {0.35f, 0.35f}, 0.4f, 2, 0);
}

void DailyChallengeProgressUI::OnCollectButtonClicked(bool connected) {
  if (!connected) return;
  // Switched off before the action runs, so a second tap can't collect again; UpdateUI decides
  // when it comes back on.
  collectButton->SetInteractable(false);
  onCollectClicked();
}
