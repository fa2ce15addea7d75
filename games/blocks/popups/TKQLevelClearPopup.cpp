/*
 * Shows the chapter's progress after a win and leads on from there. Setup must come before
 * OnStart, as it stores the counts from which OnStart builds one timed sequence for background,
 * content, bar and continue button. In a complete chapter, collecting swaps the content, pays the
 * reward and opens the chest. Continuing closes the window and tells GameProgressManager which of
 * the two ends it was.
 */
#include "games/blocks/popups/TKQLevelClearPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/effects/CRotate.h"
#include "common/meters/ExtraProgress.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/purchases/PurchaseProxy.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levels/ChapterReward.h"
#include "games/blocks/save/GameProgressManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/CloseOnce.h"

#include <algorithm>

namespace Tessarock {

DESCRIBE(TKQLevelClearPopup, Component) {
  REQUIRED(background, contentGroup, progressPercentText, rainbowProgressOutline, chapterIndexText,
           rewardAmountText, chapterProgressBar, chapterProgressBarText, levelClearContent,
           chapterClearContent, freeCoinGroup, continueButton, continueCanvasGroup, coinAnimation,
           cheerText, chest, lid);
  FIELDS(freeCoinsButton);
  FUNCTIONS(OnCollectPressed, OnContinuePressed);
}

// Without an ads controller there is no offer. Otherwise both of its checks must agree, and the
// cap on reward videos must not be reached.
static bool FreeCoinsAreDue() {
  const auto* const ads = AdsUIController::Instance();
  return ads && ads->CanShowPostLevelOffer() &&
         ads->CanShowPostLevelRewardedVideo(MetaGame().PlayerLevel() - 1) &&
         !AdsManager::Instance()->rewardVideoCapReached();
}

void TKQLevelClearPopup::Setup(bool isChapterComplete, int chapterId, int chapterPlayerLevel,
                               int chapterMinLevel, int chapterMaxLevel) {
  chapterComplete = isChapterComplete;
  // At least one level, because ShowProgress divides by this number.
  levelsInChapter_ = std::max(1, chapterMaxLevel - chapterMinLevel + 1);
  // For levels 11 to 15 and a player level of 13 this gives 3 of 5. The lower bound of 1 lets the
  // bar start one level back without falling below zero.
  levelsDone_ = std::clamp(chapterPlayerLevel - chapterMinLevel + 1, 1, levelsInChapter_);
  chapterIndexText->SetText(Format("Chapter {0}", chapterId));
  levelClearContent->SetActive(!chapterComplete);
  chapterClearContent->SetActive(chapterComplete);
  if (chapterComplete) cheerText->SetText(Format("CHAPTER {0} CLEAR!", chapterId));
  rewardAmountText->SetText(ToText(SlabwiseGameEcon::Instance()->ChapterClearedReward().Round()));

  const bool offer = FreeCoinsAreDue() && !chapterComplete;
  freeCoinGroup->SetActive(offer);
  // Counted as seen only when it is really shown, which a complete chapter prevents.
  if (offer) AdsUIController::SawPostLevelOffer();
}

// The board has its ripple first.
void TKQLevelClearPopup::OnStart() {
  // The one button that is not required, so it may be absent.
  if (freeCoinsButton)
    freeCoinsButton->clicked.Add(this, &TKQLevelClearPopup::OnFreeCoinsButtonClicked);
  const auto done = float(levelsDone_);
  chapterProgressBar->target = 1;
  // The bar starts one level back and fills up later: at 3 of 5 it goes from 40% to 60%.
  ShowProgress(done - 1);
  // The outline turns faster as the chapter fills: 64.8 at 3 of 5, 108 at the end.
  rainbowProgressOutline->Get<CRotate>()->speed = 360 * 0.3f * done / float(levelsInChapter_);
  // The background takes 2.5 seconds, the content fades in until 2.8, the bar fills until 3.8, and
  // the continue button comes last.
  entrance_ =
      Sequence(this)
          .Insert(0, Tween::Alpha(background->object(), 1, 2.5f).SetEase(Ease::kInExpo))
          .Insert(2.5f, Tween::Alpha(contentGroup->object(), 1, 0.3f)
                            .OnStart(this, [this] { contentGroup->SetBlocksInput(true); }))
          .Insert(2.8f,
                  Tween::Number(this, done - 1, done, 1, {this, &TKQLevelClearPopup::ShowProgress}))
          .Insert(3.8f, Tween::Alpha(continueCanvasGroup->object(), 1, 0.25f).OnStart(this, [this] {
            continueCanvasGroup->SetBlocksInput(true);
            continueButton->SetInteractable(true);
            if (chapterComplete) chest->Play("Come");
          }));
}

// Once the finger is lifted, so that it presses nothing which only now comes into sight.
void TKQLevelClearPopup::OnUpdate() {
  if (Input::released()) entrance_.Complete();
}

void TKQLevelClearPopup::ShowProgress(float levelsDone) {
  const auto levels = float(levelsInChapter_);
  chapterProgressBar->SetCurrent(levelsDone / levels);
  rainbowProgressOutline->SetAlpha(levelsDone / levels);
  // The fraction is cut off, not rounded: 2 of 3 levels read as 66%.
  chapterProgressBarText->SetText(Format("{0}%", int(levelsDone * 100 / levels)));
}

void TKQLevelClearPopup::OnCollectPressed() {
  levelClearContent->SetActive(true);
  chapterClearContent->SetActive(false);
  entrance_.Complete();
  // Pay runs before the routine starts, so the payment does not depend on the chest's clips
  // playing to their end.
  StartRoutine(OpenChest(ChapterReward::Pay()));
}

// A quick tap comes before the chest.
Routine TKQLevelClearPopup::OpenChest(Decimal reward) {
  while (chest->playing()) co_await NextFrame();
  lid->Play("Open");
  co_await Seconds(lid->Length("Open"));
  if (reward > 0) coinAnimation->PlayGain(reward, {}, rainbowProgressOutline->object());
}

void TKQLevelClearPopup::OnContinuePressed() {
  // A refused close ends here, so progress is not reported for it.
  if (!CloseOnce(this)) return;
  if (chapterComplete)
    GameProgressManager::OnChapterClearClosed();
  else
    GameProgressManager::OnLevelClearClosed();
}

void TKQLevelClearPopup::OnFreeCoinsButtonClicked() {
  PurchaseProxy::SetCurrentPurchasePoint(TrackerPurchasePoints::Post_Level_Rewarded_Offer);
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::os_levelclear_free_button;
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>()) {
    popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, "ad_seen_rewarded_level_complete",
                       CurrencyRewardType::Coins);
  }
}

}  // namespace Tessarock
