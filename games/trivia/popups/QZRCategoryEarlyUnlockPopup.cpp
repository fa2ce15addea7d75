/*
 * Sells one subcategory for gems. Open shows the flyout and hands it the name, Init binds that
 * name to the unlock button, and UnlockCat charges, records the unlock and then refreshes the
 * choice of categories underneath. After a sale the flyout stays until the gem animation has run,
 * and then closes itself.
 */
#include "games/trivia/popups/QZRCategoryEarlyUnlockPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "common/Prices.h"
#include "economy/counters/GemCounter.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

DESCRIBE(QZRCategoryEarlyUnlockPopup, Popup) {
  REQUIRED(catImage, catText, unlockCost, unlockButton, closeButton, gca);
}

void QZRCategoryEarlyUnlockPopup::Open(const std::string& cat) {
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<QZRCategoryEarlyUnlockPopup>())
    popup->Init(cat);
}

void QZRCategoryEarlyUnlockPopup::Init(const std::string& cat) {
  closeButton->clicked.Set(this, &QZRCategoryEarlyUnlockPopup::Close);
  // The name is captured by copy, because the reference ends with this call and the tap comes
  // later.
  unlockButton->clicked.Set(this, [this, cat] { UnlockCat(cat); });
  catImage->SetSprite(QZRUtils::Instance()->GetCategoryIcon(cat));
  catText->SetText(QZRCategorySelection::ToUpperCategory(cat));
  // The cost may change while the flyout is open. The label is then rewritten, and UnlockCat reads
  // the cost anew at the tap.
  Prices::changed.AddOnce(this, &QZRCategoryEarlyUnlockPopup::ShowCost);
  ShowCost();
}

void QZRCategoryEarlyUnlockPopup::ShowCost() {
  unlockCost->SetText(ToText(QZREcon::Get().earlyCategoryUnlockCost));
}

void QZRCategoryEarlyUnlockPopup::UnlockCat(const std::string& cat) {
  // A subcategory that is already unlocked early is not charged again.
  if (std::ranges::count(QZRDataParser::Progress().earlyUnlockedCategories(), cat) > 0)
    return Close();
  const Price price{.amount = QZREcon::Get().earlyCategoryUnlockCost,
                    .currency = CurrencyType::gems,
                    .source = "Early Category Unlock",
                    .once = Concat("category ", cat)};
  // Read before the charge, since the animation counts from the old balance to the new one: 100
  // gems and a cost of 30 run from 100 to 70.
  const int gems = App::Player()->gems();
  // As a flyout: the choice of categories holds the place of the main windows.
  if (!WGStoreProxy::Charge(
          price, TrackerPurchasePoints::CategoryUnlockOOG,
          {.asFlyout = true, .onClose = {QZRMainController::Instance(), [cat] { Open(cat); }}}))
    return Close();

  QZRDataParser::Instance()->UnlockCategoryEarly(cat);
  // The unlock is recorded by now. Without the selection window, just its refresh and the
  // animation are left out.
  const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
  auto* const selection = shown ? shown->Get<QZRCategorySelection>() : nullptr;
  if (!selection) {
    Log::Error("MEGA FAIL");
    return Close();
  }
  selection->UpdateCategoryUnlockButton(cat);
  // Stays off while the animation runs, so that a second tap cannot start another purchase.
  unlockButton->SetInteractable(false);
  PlaySound("QZRCategoryUnlocked");
  gca->OnCompleteCallback = {this, &QZRCategoryEarlyUnlockPopup::Close};
  gca->Play(gems, App::Player()->gems(), -1, unlockButton->object(), gca->Counter()->AppleIcon());
}
