/*
 * Draws a chest's reward either as an icon with its amount or as a row with progress or a lock.
 * Both take the picture from ShowPicture and the plain amount from AmountOf. An icon for acorns
 * also listens for multiplier trails that have landed: each notification takes the front of
 * multiplierAnimQueue, adds its amount to multiplierSuffix and redraws the label.
 */
#include "games/forest/wordchest/RewardIcons.h"

#include "app/NotificationCenter.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/forest/level/GVQManagerGameplay.h"

namespace Groveline {

using enum GVQRewardType;

DESCRIBE(GVQWordChestItemIcon, Component) {
  REQUIRED(canvasGroup, iconImage, iconLabel);
  FUNCTIONS(OnAcornMultiplierTrailParticleCompleted);
}
DESCRIBE(GVQChestRewardItem, Component) {
  REQUIRED(rewardIcon, rewardLabel, progressText, rootCanvasGroup, groupUnlocked, groupLocked,
           progressBar);
}

// A type without an entry in the table leaves the image's sprite as it was.
static void ShowPicture(Image& image, GVQRewardType type) {
  static constexpr std::pair<GVQRewardType, std::string_view> kPictures[] = {
      {Acorn, "economy/golden/acorn"},
      {Coin, "ui/currencies/coin"},
      {AcornMultiplier, "games/forest/acorns"},
      {Shield, "games/forest/shield"},
      {Raid, "games/forest/raid"},
      {Attack, "games/forest/axe"},
      {IslandParadiseSymbol, "games/forest/hibiscus"},
  };
  for (const auto& [known, picture] : kPictures)
    if (known == type) image.SetSprite(picture);
}

// An amount of 3 reads "x3" for a multiplier and "+3" for any other type.
static std::string AmountOf(const GVQRewardData& reward) {
  return Concat(reward.rewardType == AcornMultiplier ? "x" : "+", reward.amount);
}

// ---- the icon ----

void GVQWordChestItemIcon::Initialize(const GVQRewardData& rewardData) {
  // The reward is stored first because UpdateLabel reads it from itemData.
  itemData = rewardData;
  UpdateLabel();
  if (itemData.rewardType == Acorn)
    NotificationCenter::DefaultCenter()->AddObserver(
        this, GVQManagerGameplay::ACORN_MULTIPLIER_TRAIL_PARTICLE_COMPLETED);
}

void GVQWordChestItemIcon::UpdateLabel() {
  const GVQRewardType type = itemData.rewardType;
  ShowPicture(*iconImage, type);
  // With 50 acorns, a sum of 3 reads "+50 x3", while a sum of 1 or less keeps the plain "+50".
  if (type != AcornMultiplier && multiplierSuffix > 1)
    iconLabel->SetText(Format("+{0} x{1}", itemData.amount, multiplierSuffix));
  else
    iconLabel->SetText(type == IslandParadiseSymbol ? "" : AmountOf(itemData));
  iconLabel->object()->SetActive(type != Shield && type != Raid && type != Attack);
}

void GVQWordChestItemIcon::OnAcornMultiplierTrailParticleCompleted() {
  if (multiplierAnimQueue.empty()) return;
  // The entry leaves the queue even if the type check below rejects it, so one notification uses
  // up one entry.
  const GVQRewardData arrived = multiplierAnimQueue.front();
  multiplierAnimQueue.pop_front();
  if (arrived.rewardType != AcornMultiplier || itemData.rewardType != Acorn) return;
  // Multipliers are summed, not multiplied: 2 followed by 3 raises the suffix by 5.
  multiplierSuffix += arrived.amount;
  UpdateLabel();
}

void GVQWordChestItemIcon::FadeOff(float duration) {
  Tween::Scale(object(), 1.3f, duration);
  Tween::Alpha(canvasGroup->object(), 0, duration);
}

// ---- the row ----

void GVQChestRewardItem::Initialize(const GVQRewardData& reward) {
  rewardData = reward;
  const GVQRewardType type = reward.rewardType;
  // The data is kept for every type, but one outside these three leaves the picture and label
  // untouched.
  if (type != Acorn && type != Coin && type != AcornMultiplier) return;
  ShowPicture(*rewardIcon, type);
  rewardLabel->SetText(AmountOf(reward));
}

// SetProgress writes the same root alpha, so whichever of the two runs last decides how dim the
// row is.
void GVQChestRewardItem::SetLockStatus() {
  groupLocked->SetActive(true);
  groupUnlocked->SetActive(false);
  rootCanvasGroup->SetAlpha(0.5f);
}

void GVQChestRewardItem::SetProgress(int currentAmount, int targetAmount) {
  progressText->SetText(Format("{0}/{1}", currentAmount, targetAmount));
  // A target of 0 gives an empty bar instead of a division by zero. The cast keeps the fraction: 3
  // of 4 fills 0.75, where whole numbers would give 0.
  progressBar->SetValue(targetAmount > 0 ? static_cast<float>(currentAmount) / targetAmount : 0);
  rootCanvasGroup->SetAlpha(currentAmount < 1 ? 0.5f : 1);
}

}  // namespace Groveline
