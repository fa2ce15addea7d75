#include "games/trivia/popups/QZRCategoryEarlyUnlockPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "economy/counters/GemCounter.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreUI.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QuizAudio.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

using This = QZRCategoryEarlyUnlockPopup;
static const auto described = Describe<This, Component>("QZRCategoryEarlyUnlockPopup")
                                  .Required("catImage", &This::catImage)
                                  .Required("catText", &This::catText)
                                  .Required("unlockCost", &This::unlockCost)
                                  .Required("unlockButton", &This::unlockButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("gca", &This::gca);

void This::Open(const std::string& cat) {
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<This>()) popup->Init(cat);
}

void This::Init(const std::string& cat) {
  closeButton->clicked.Set(this, &This::Close);
  unlockButton->clicked.Set(this, [this, cat] { UnlockCat(cat); });
  catImage->SetSprite(QZRUtils::Instance()->GetCategoryIcon(cat));
  catText->SetText(QZRCategorySelection::ToUpperCategory(cat));
  unlockCost->SetText(ToText(QZREcon::Get().earlyCategoryUnlockCost));
}

void This::UnlockCat(const std::string& cat) {
  if (std::ranges::count(QZRDataParser::Progress().earlyUnlockedCategories(), cat) > 0)
    return Close();
  const int price = QZREcon::Get().earlyCategoryUnlockCost, gems = App::Player()->gems();
  if (gems < price) return LeaveForGems(cat);

  QZRDataParser::Instance()->UnlockCategoryEarly(cat);
  QZRMainController::SpendGems(price, "Early Category Unlock");
  const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
  auto* const selection = shown ? shown->Get<QZRCategorySelection>() : nullptr;
  if (!selection) {
    Log::Error("MEGA FAIL");
    return Close();
  }
  selection->UpdateCategoryUnlockButton(cat);
  unlockButton->SetInteractable(false);
  QuizAudio::Play("QZRCategoryUnlocked");
  gca->OnCompleteCallback = {this, &This::Close};
  gca->Play(gems, gems - price, -1, unlockButton->object(), gca->Counter()->AppleIcon());
}

// As a flyout: the choice of categories holds the place of the main windows.
void This::LeaveForGems(const std::string& cat) {
  PurchasePoint::current = TrackerPurchasePoints::CategoryUnlockOOG;
  GameStoreManager::StoreCategoryFocus = GameStoreUI::GemsTitle();
  if (auto* const store = MetaGame().ShowPanelryFlyOut<WGStoreProxy>())
    store->Init(true, {QZRMainController::Instance(), [cat] { Open(cat); }});
  Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
