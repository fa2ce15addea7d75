/*
 * Reveals a subcategory in two taps on one button. OnEnabled shows a question mark and points the
 * button at UnlockCategory, which shows the name and icon and points it at Close. IsDue can be
 * asked before the window exists, and the name is looked up again at the reveal, not kept.
 */
#include "games/trivia/popups/QZRCategoryUnlockPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

DESCRIBE(QZRCategoryUnlockPopup, Component) {
  REQUIRED(unlockButton, newCategoryText, continueText, categoryImage, revealFlourish);
}

static std::string OpensAtThisLevel() {
  // The level must match exactly, and the first match wins. At level 7 an entry for level 6 is not
  // found, and of two entries for level 7 the later one is passed over.
  for (const auto& [name, level] : QZRDataParser::Instance()->CategoryUnlockLevels())
    if (level == MetaGame().PlayerLevel()) return name;
  return {};
}

bool QZRCategoryUnlockPopup::IsDue() {
  const std::string name = OpensAtThisLevel();
  // A subcategory that was unlocked early is no news, so it is not revealed again.
  return !name.empty() && QZRDataParser::Instance()->IsValidSubCategory(name) &&
         std::ranges::count(QZRDataParser::Progress().earlyUnlockedCategories(), name) == 0;
}

void QZRCategoryUnlockPopup::OnEnabled() {
  unlockButton->clicked.Set(this, &QZRCategoryUnlockPopup::UnlockCategory);
  newCategoryText->SetText("?");
  continueText->SetText(Localization::Localize("qzr_tap_to_reveal", "Tap to Reveal"));
}

void QZRCategoryUnlockPopup::UnlockCategory() {
  const std::string name = OpensAtThisLevel();
  newCategoryText->SetText(name);
  categoryImage->SetSprite(QZRUtils::Instance()->GetCategoryIcon(name));
  Tween::Scale(categoryImage->object(), 1, 0.35f).From(Vec2{0.2f, 0.2f}).SetEase(Ease::kOutBack);
  revealFlourish->Play();
  PlaySound("QZRCategoryUnlocked");
  continueText->SetText(Localization::Localize("qzr_reveal_continue", "Tap to Continue"));
  unlockButton->clicked.Set(this, &QZRCategoryUnlockPopup::Close);
}

void QZRCategoryUnlockPopup::Close() {
  // Off before anything else, so that a quick second tap cannot run the steps below twice.
  unlockButton->SetInteractable(false);
  KVQWindow::CloseWindow(object());
  AdsUIController::ShowBetweenLevels();
  QZRMainController::Instance()->Init();
}
