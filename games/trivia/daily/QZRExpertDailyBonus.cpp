/*
 * Stands in for the general daily bonus window in this game. A tap on a box finds the source of
 * the pick, opens a gift popup for it, records the pick with the manager and closes the window.
 */
#include "games/trivia/daily/QZRExpertDailyBonus.h"

#include "app/InPlaceOf.h"
#include "app/due/SameDraw.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "ui/audio/Play.h"

DESCRIBE(QZRExpertDailyBonus, WGDailyBonusPopup) {}
DESCRIBE(QZRDailyBonusReward, Component) {
  REQUIRED(coinRewardParent, expertRewardParent, rewardText, expertDisplay);
}
static const InPlaceOf<WGDailyBonusPopup, QZRExpertDailyBonus> inPlace(kTrivia);

void QZRExpertDailyBonus::OnRewardButtonClick(SceneObject* gift) {
  WGDailyBonusManager& bonus = *WGDailyBonusManager::Instance();
  // A recorded pick blocks further taps, so one window cannot open two boxes.
  if (bonus.revealedRewardInfo) return;
  rewardBtn = gift;
  const std::optional<GiftRewardSource> source = bonus.SourceOfPick();
  if (!source) {
    if (timerGroup)
      Tween::ShakeScale(timerGroup, 0.25f, 1).OnComplete([this] { timerGroup->SetScale(1); });
    return;
  }
  const std::string id = bonus.IdOfPick(*source);
  // Has to stand before Offer, which may draw the gift. The popup then gets the same id as its
  // `once`.
  const SameDraw draw(id);
  QZRGiftRewardPopup* const popup = QZRGiftRewardPopup::Offer(*source);
  // Nothing has been recorded with the manager yet, so the player can tap again if no window came
  // up.
  if (!popup) return;
  popup->once = id;
  popup->ComeFrom(*gift);
  bonus.revealedRewardInfo = {static_cast<int>(gift->index())};
  bonus.giftPopup = popup->object();
  PlaySound("SelectGift");
  ClosePopup();
}

void QZRDailyBonusReward::InitCoinReward(int coins) {
  coinRewardParent->SetActive(true);
  expertRewardParent->SetActive(false);
  rewardText->SetText(ToText(coins));
}

void QZRDailyBonusReward::InitExpertReward(const QZRExpert& expert,
                                           const QZRExpertProgressData* progress) {
  coinRewardParent->SetActive(false);
  expertRewardParent->SetActive(true);
  expertDisplay->Init(expert, progress, false, true);
}
