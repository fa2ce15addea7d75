#include "games/pairs/endings/PSQLevelCompletePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/chest/PSQGiftRewardPopup.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionCompletePopup.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/endings/ChestStars.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"
#include "words/completion/WGLevelClearPopup.h"

namespace KVQ::Pairsnap {

using This = PSQLevelCompletePopup;

static const auto described = Describe<This, Component>("PSQLevelCompletePopup")
                                  .Required("levelClearPopup", &This::levelClearPopup)
                                  .Required("parentGO", &This::parentGO)
                                  .Required("levelText", &This::levelText)
                                  .Required("starBar", &This::starBar)
                                  .Required("collectRewardsButton", &This::collectRewardsButton)
                                  .Required("skipIncentiveButton", &This::skipIncentiveButton)
                                  .Required("incentiveButton", &This::incentiveButton)
                                  .Required("chestRewardsButtonText", &This::chestRewardsButtonText)
                                  .Required("incentiveButtonText", &This::incentiveButtonText)
                                  .Required("skipButtonText", &This::skipButtonText)
                                  .Required("chestIconAnim", &This::chestIconAnim)
                                  .Required("starIconAnim", &This::starIconAnim)
                                  .Required("targetStarTransform", &This::targetStarTransform)
                                  .Required("buttonStarPos", &This::buttonStarPos);

static PSQLevel& Level() {
  return PSQGameplayController::Instance()->CurrentLevel;
}

static PSQTreasureChestController& Chest() {
  return *PSQTreasureChestController::Instance();
}

// ---- opening ----

void This::ShowWithEffects() {
  levelClearPopup->Setup(true);
  levelText->SetText(Format(Localization::Localize("level_#_complete_upper", "LEVEL {0} COMPLETE!"),
                            Level().LevelIndex + 1));
  starBar->InitStarProgess();
  SetupButtons();
}

void This::OnEnabled() {
  After(0.1f, "play", {this, &This::WaitAndPlayAnim});
}

void This::WaitAndPlayAnim() {
  levelClearPopup->PlayStartAnims();
}

void This::OnStart() {
  levelClearPopup->levelCompletePopup = this;
  collectRewardsButton->clicked.Add(this, &This::OnClick_CollectRewards);
  skipIncentiveButton->clicked.Add(this, &This::OnClick_SkipIncentiveReward);
  incentiveButton->pay = [] {
    if (auto* const chest = PSQTreasureChestController::Instance()) chest->ClaimStars(true);
  };
  incentiveButton->onResponse = {this, &This::OnVideoResponse};
}

void This::SetupButtons() {
  const bool chestsFirst = Level().collectedChestRewards > 0;
  collectRewardsButton->SetInteractable(true);
  collectRewardsButton->object()->SetActive(chestsFirst);
  for (SceneObject* const ofStars : {incentiveButton->object(), skipIncentiveButton->object(),
                                     starBar->starProgressText->object()})
    ofStars->SetActive(!chestsFirst);
  chestRewardsButtonText->SetText(Concat(PLUS_CHAR, Level().collectedChestRewards));
  incentiveButtonText->SetText(Concat(PLUS_CHAR, PairsEcon().StarsPerVideo + Level().totalStars));
  skipButtonText->SetText(Concat(PLUS_CHAR, Level().totalStars));
}

// ---- chest tiles ----

void This::OnClick_CollectRewards() {
  collectRewardsButton->SetInteractable(false);
  Chest().ClaimRewards();
  Level().collectedChestRewards = 0;
  StartRoutine(FlyChest());
}

Routine This::FlyChest() {
  SceneObject* const count = starBar->chestRewardsText->object();
  chestIconAnim->SetActive(true);
  chestIconAnim->SetWorldPosition(collectRewardsButton->object()->worldPosition());
  co_await Tween::MoveWorld(chestIconAnim, count->worldPosition(), 0.7f).SetEase(Ease::kOutQuint);
  chestIconAnim->SetActive(false);
  starBar->ShowRewards();
  Tween::ShakeScale(count->parent(), 0.5f, 0.5f);
  PlaySound("PairsFound");
  co_await Seconds(0.5);
  SetupButtons();
}

// ---- stars ----

void This::OnClick_SkipIncentiveReward() {
  Chest().ClaimStars(false);
  StartRoutine(SetStarProgress(buttonStarPos.at(1)));
}

void This::OnVideoResponse(bool success) {
  if (success) StartRoutine(SetStarProgress(buttonStarPos.at(0)));
}

Routine This::SetStarProgress(Ref<SceneObject> start) {
  incentiveButton->SetInteractable(false);
  skipIncentiveButton->SetInteractable(false);
  starIconAnim->SetActive(true);
  starIconAnim->SetWorldPosition(start->worldPosition());
  co_await EndOfFrame();
  co_await Tween::MoveWorld(starIconAnim, targetStarTransform->worldPosition(), 0.7f)
      .SetEase(Ease::kOutQuint);
  Tween::ShakeScale(starIconAnim, 0.5f, 0.5f);
  // From here on the panel's button can cost nothing, unless the chest is about to open.
  incentiveButton->object()->SetActive(false);
  skipIncentiveButton->object()->SetActive(false);
  levelClearPopup->buttonContinue->object()->SetActive(!Chest().IsCompleted());
  co_await Seconds(0.3);
  starBar->CountStars();
  PlaySound("PairsStars");
  co_await Seconds(1.8);
  OnCompleteStarProgress();
}

// ---- what follows ----

void This::OnCompleteStarProgress() {
  Chest().IsCompleted() ? OpenChest() : HandleWindowClose(false);
}

void This::OpenChest() {
  const Gift rewards = Chest().LevelRewards();
  parentGO->SetActive(false);
  WGFlyoutManager::Instance()->backgroundHandler->SetDarkenedBackgroundAlpha(0);
  auto* const gift = MetaGame().ShowPanelryFlyOut<PSQGiftRewardPopup>();
  gift->Setup(rewards, GiftRewardSource::ChapterReward);
  Chest().CollectRewards(rewards);

  const Component* last = gift;
  if (PSQCollectionsManager::ShowCompletedCollection())
    last = MetaGame().ShowPanelryFlyOut<PSQCollectionCompletePopup>();
  last->Get<KVQWindow>()->Action_OnClose = {this, [this] { HandleWindowClose(false); }};
}

void This::HandleWindowClose(bool) {
  if (std::exchange(closed_, true)) return;
  MetaGame().LoadScene(SceneType::Game, false);
  CloseOnce(this);
  PSQGameplayController::AdsDisplaying = ShowAdBetweenLevels();
}

}  // namespace KVQ::Pairsnap
