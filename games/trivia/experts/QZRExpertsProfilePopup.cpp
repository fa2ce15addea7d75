/*
 * Shows one expert with its rarity, its next requirement and the buttons to upgrade, visit the
 * store or close. Init keeps pointers to the expert and its record, so both must outlive the
 * popup. An upgrade goes through the experts controller, which changes that same record, and the
 * display is then filled again from it.
 */
#include "games/trivia/experts/QZRExpertsProfilePopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(QZRExpertsProfilePopup, Component) {
  REQUIRED(eDisplay, upgradeButton, closeButton, storeButton, upgradeSection, upgradeCostText,
           upgradeCardsText, rarityText);
}

// Any rarity not tested for here reads as common.
static std::string WordFor(QZRExpertRarites rarity) {
  using enum QZRExpertRarites;
  if (rarity == Epic) return Localization::Localize("experts_rarity_epic", "EPIC");
  if (rarity == Rare) return Localization::Localize("experts_rarity_rare", "RARE");
  if (rarity == Uncommon) return Localization::Localize("experts_rarity_uncommon", "UNCOMMON");
  return Localization::Localize("experts_rarity_common", "COMMON");
}

void QZRExpertsProfilePopup::Init(const QZRExpert& expert, const QZRExpertProgressData& data) {
  displayingExpert = &expert;
  progData = &data;
  rarityText->SetText(WordFor(expert.rarity));
  DisplayExpertData(expert, data, false);
  upgradeButton->clicked.Set(this, &QZRExpertsProfilePopup::Upgrade);
  closeButton->clicked.Set(this, &QZRExpertsProfilePopup::Close);
  storeButton->clicked.Set(this, &QZRExpertsProfilePopup::OpenStore);
}

void QZRExpertsProfilePopup::DisplayExpertData(const QZRExpert& expert,
                                               const QZRExpertProgressData& data,
                                               bool fromUpgrade) {
  QZRExpertsController& experts = *QZRExpertsController::Instance();
  const ExpertLevelReq* const req = experts.getEcon().getReqFromExpert(expert, &data);
  eDisplay->Init(expert, &data, fromUpgrade, true);
  // Without a requirement for a next level the whole section is hidden, and the texts below are
  // left unset.
  upgradeSection->SetActive(req);
  // The order of the test matters: readiness implies that `req` is not null, so the coins are read
  // only then. The button is hidden, not greyed, when cards or coins fall short.
  upgradeButton->object()->SetActive(experts.IsReadyToUpgrade(expert) &&
                                     App::Player()->credits() >= req->coinsNeeded);
  if (!req) return;
  upgradeCostText->SetText(AmountText(req->coinsNeeded));
  upgradeCardsText->SetText(Format("{0}/{1}", data.cardsOwned, req->cardsNeeded));
}

void QZRExpertsProfilePopup::Upgrade() {
  // A refused upgrade leaves the display as it is, without a sound.
  if (!QZRExpertsController::Instance()->UpgradeExpert(displayingExpert->expertName)) return;
  DisplayExpertData(*displayingExpert, *progData, true);
  PlaySound("ExpertLevelUp");
}

void QZRExpertsProfilePopup::OpenStore() {
  // The action is emptied before it runs, so it cannot run twice. It comes before Close, which
  // runs onClose as well.
  std::exchange(onOpenStore, {})();
  Close();
}

void QZRExpertsProfilePopup::Close() {
  std::exchange(onClose, {})();
  KVQWindow::CloseWindow(object());
}
