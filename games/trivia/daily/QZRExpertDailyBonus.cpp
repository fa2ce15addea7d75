#include "games/trivia/daily/QZRExpertDailyBonus.h"

#include "app/InPlaceOf.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/screen/QuizAudio.h"

using This = QZRExpertDailyBonus;
using Reward = QZRDailyBonusReward;

static const auto described = Describe<This, WGDailyBonusPopup>("QZRExpertDailyBonus");
static const auto describedReward = Describe<Reward, Component>("QZRDailyBonusReward")
                                        .Required("coinRewardParent", &Reward::coinRewardParent)
                                        .Required("expertRewardParent", &Reward::expertRewardParent)
                                        .Required("rewardText", &Reward::rewardText)
                                        .Required("expertDisplay", &Reward::expertDisplay);
static const InPlaceOf<WGDailyBonusPopup, This> inPlace(kTrivia);

void This::OnRewardButtonClick(SceneObject* gift) {
  WGDailyBonusManager& bonus = *WGDailyBonusManager::Instance();
  if (bonus.revealedRewardInfo) return;
  rewardBtn = gift;
  const std::optional<GiftRewardSource> source = bonus.SourceOfPick();
  if (!source) {
    if (timerGroup)
      Tween::ShakeScale(timerGroup, 0.25f, 1).OnComplete([this] { timerGroup->SetScale(1); });
    return;
  }
  QZRGiftRewardPopup* const popup = QZRGiftRewardPopup::Offer(*source);
  if (!popup) return;
  popup->ComeFrom(*gift);
  bonus.revealedRewardInfo = {static_cast<int>(gift->index())};
  bonus.giftPopup = popup->object();
  QuizAudio::Play("SelectGift");
  ClosePopup();
}

void Reward::InitCoinReward(int coins) {
  coinRewardParent->SetActive(true);
  expertRewardParent->SetActive(false);
  rewardText->SetText(ToText(coins));
}

void Reward::InitExpertReward(const QZRExpert& expert, const QZRExpertProgressData* progress) {
  coinRewardParent->SetActive(false);
  expertRewardParent->SetActive(true);
  expertDisplay->Init(expert, progress, false, true);
}
