#include "games/trivia/experts/QZRExpertsProfilePopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/counters/CoinCurrencyStatView.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/screen/QuizAudio.h"
#include "ui/windows/KVQWindow.h"

using This = QZRExpertsProfilePopup;
static const auto described = Describe<This, Component>("QZRExpertsProfilePopup")
                                  .Required("eDisplay", &This::eDisplay)
                                  .Required("upgradeButton", &This::upgradeButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("storeButton", &This::storeButton)
                                  .Required("upgradeSection", &This::upgradeSection)
                                  .Required("upgradeCostText", &This::upgradeCostText)
                                  .Required("upgradeCardsText", &This::upgradeCardsText)
                                  .Required("rarityText", &This::rarityText);

static std::string WordFor(QZRExpertRarites rarity) {
  using enum QZRExpertRarites;
  if (rarity == Epic) return Localization::Localize("experts_rarity_epic", "EPIC");
  if (rarity == Rare) return Localization::Localize("experts_rarity_rare", "RARE");
  if (rarity == Uncommon) return Localization::Localize("experts_rarity_uncommon", "UNCOMMON");
  return Localization::Localize("experts_rarity_common", "COMMON");
}

void This::Init(const QZRExpert& expert, const QZRExpertProgressData& data) {
  displayingExpert = &expert;
  progData = &data;
  rarityText->SetText(WordFor(expert.rarity));
  DisplayExpertData(expert, data, false);
  upgradeButton->clicked.Set(this, &This::Upgrade);
  closeButton->clicked.Set(this, &This::Close);
  storeButton->clicked.Set(this, &This::OpenStore);
}

void This::DisplayExpertData(const QZRExpert& expert, const QZRExpertProgressData& data,
                             bool fromUpgrade) {
  QZRExpertsController& experts = *QZRExpertsController::Instance();
  const ExpertLevelReq* const req = experts.getEcon().getReqFromExpert(expert, &data);
  eDisplay->Init(expert, &data, fromUpgrade, true);
  upgradeSection->SetActive(req);
  upgradeButton->object()->SetActive(experts.IsReadyToUpgrade(expert) &&
                                     App::Player()->credits() >= req->coinsNeeded);
  if (!req) return;
  upgradeCostText->SetText(ToText(req->coinsNeeded));
  upgradeCardsText->SetText(Format("{0}/{1}", data.cardsOwned, req->cardsNeeded));
}

void This::Upgrade() {
  if (!QZRExpertsController::Instance()->UpgradeExpert(displayingExpert->expertName)) return;
  DisplayExpertData(*displayingExpert, *progData, true);
  QuizAudio::Play("ExpertLevelUp");
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        CoinCurrencyStatView::COINS_STAT_UPDATE);
}

void This::OpenStore() {
  std::exchange(onOpenStore, {})();
  Close();
}

void This::Close() {
  std::exchange(onClose, {})();
  KVQWindow::CloseWindow(object());
}
