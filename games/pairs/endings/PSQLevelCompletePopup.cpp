/*
 * Leads from a cleared board to the next level in stages: chest tiles if the level brought some,
 * then stars, then the chest itself if it is full. SetupButtons picks the stage from
 * collectedChestRewards and runs again after FlyChest, when that count is zero. Both star buttons
 * end in SetStarProgress, but skipping claims the stars in its click handler and the video claims
 * them through its pay action. HandleWindowClose can be reached in several ways, so closed_ lets
 * it work only once.
 */
#include "games/pairs/endings/PSQLevelCompletePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/chest/PSQGiftRewardPopup.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionCompletePopup.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/endings/ChestStars.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/audio/Play.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"
#include "words/completion/WGLevelClearPopup.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQLevelCompletePopup, Component) {
  REQUIRED(levelClearPopup, parentGO, levelText, starBar, collectRewardsButton, skipIncentiveButton,
           incentiveButton, starsAdvice, chestRewardsButtonText, incentiveButtonText,
           skipButtonText, chestIconAnim, starIconAnim, targetStarTransform, buttonStarPos);
}

// ---- opening ----

void PSQLevelCompletePopup::ShowWithEffects() {
  levelClearPopup->Setup(true);
  // The index counts from 0, so index 4 is announced as level 5.
  levelText->SetText(Format(Localization::Localize("level_#_complete_upper", "LEVEL {0} COMPLETE!"),
                            PlayedLevel().LevelIndex + 1));
  starBar->InitStarProgess();
  SetupButtons();
}

void PSQLevelCompletePopup::OnEnabled() {
  After(0.1f, "play", {this, &PSQLevelCompletePopup::WaitAndPlayAnim});
}

void PSQLevelCompletePopup::WaitAndPlayAnim() {
  levelClearPopup->PlayStartAnims();
}

void PSQLevelCompletePopup::OnStart() {
  levelClearPopup->levelCompletePopup = this;
  collectRewardsButton->clicked.Add(this, &PSQLevelCompletePopup::OnClick_CollectRewards);
  skipIncentiveButton->clicked.Add(this, &PSQLevelCompletePopup::OnClick_SkipIncentiveReward);
  // The stars are claimed here and not in OnVideoResponse, which only animates them. The action
  // captures nothing of this window and looks the chest up when it runs, so it depends on neither
  // being there.
  incentiveButton->pay = [] {
    if (auto* const chest = PSQTreasureChestController::Instance()) chest->ClaimStars(true);
  };
  incentiveButton->onResponse = {this, &PSQLevelCompletePopup::OnVideoResponse};
}

void PSQLevelCompletePopup::SetupButtons() {
  // Unclaimed chest tiles hide both star buttons and the star count, so the stars cannot be taken
  // first.
  const bool chestsFirst = PlayedLevel().collectedChestRewards > 0;
  collectRewardsButton->SetInteractable(true);
  collectRewardsButton->object()->SetActive(chestsFirst);
  for (SceneObject* const ofStars : {incentiveButton->object(), skipIncentiveButton->object(),
                                     starBar->starProgressText->object()})
    ofStars->SetActive(!chestsFirst);
  chestRewardsButtonText->SetText(Concat(PLUS_CHAR, PlayedLevel().collectedChestRewards));
  // The video's label holds the whole sum, not just the extra: with 20 stars per video and 15 won
  // it reads +35, while the skip button reads +15.
  incentiveButtonText->SetText(
      Concat(PLUS_CHAR, PairsEcon().StarsPerVideo + PlayedLevel().totalStars));
  skipButtonText->SetText(Concat(PLUS_CHAR, PlayedLevel().totalStars));
  if (Chest().IsCompleted())  // a kill has kept it from opening
    starsAdvice->SetText(Localization::Localize("psq_full_chest", "Your chest is full. Open it!"));
}

// ---- chest tiles ----

void PSQLevelCompletePopup::OnClick_CollectRewards() {
  collectRewardsButton->SetInteractable(false);
  Chest().ClaimRewards();
  // This zero makes SetupButtons turn to the stars when the chest icon has landed.
  PlayedLevel().collectedChestRewards = 0;
  StartRoutine(FlyChest());
}

Routine PSQLevelCompletePopup::FlyChest() {
  SceneObject* const count = starBar->chestRewardsText->object();
  chestIconAnim->SetActive(true);
  chestIconAnim->SetWorldPosition(collectRewardsButton->object()->worldPosition());
  co_await Tween::MoveWorld(chestIconAnim, count->worldPosition(), 0.7f).SetEase(Ease::kOutQuint);
  chestIconAnim->SetActive(false);
  // The chest already holds the rewards; its number is redrawn only now, so that it changes as the
  // icon arrives.
  starBar->ShowRewards();
  Tween::ShakeScale(count->parent(), 0.5f, 0.5f);
  PlaySound("PairsFound");
  co_await Seconds(0.5);
  SetupButtons();
}

// ---- stars ----

void PSQLevelCompletePopup::OnClick_SkipIncentiveReward() {
  // Claimed before the animation, because CountStars later reads its end value from the chest.
  Chest().ClaimStars(false);
  StartRoutine(SetStarProgress(buttonStarPos.at(1)));
}

void PSQLevelCompletePopup::OnVideoResponse(bool success) {
  if (success) StartRoutine(SetStarProgress(buttonStarPos.at(0)));
}

Routine PSQLevelCompletePopup::SetStarProgress(Ref<SceneObject> start) {
  // Both buttons go dead before the flight, so the same stars cannot be claimed again while it
  // runs.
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
  // With a full chest the panel's button stays hidden, for closing the window there would pass
  // over OpenChest.
  levelClearPopup->buttonContinue->object()->SetActive(!Chest().IsCompleted());
  co_await Seconds(0.3);
  starBar->CountStars();
  PlaySound("PairsStars");
  // The count takes 0.8 seconds of this, which leaves the final number standing for one more.
  co_await Seconds(1.8);
  OnCompleteStarProgress();
}

// ---- what follows ----

void PSQLevelCompletePopup::OnCompleteStarProgress() {
  Chest().IsCompleted() ? OpenChest() : HandleWindowClose(false);
}

void PSQLevelCompletePopup::OpenChest() {
  // The same gift is shown in the popup and then collected, so what the player sees is what is
  // credited.
  const Gift rewards = Chest().LevelRewards();
  // Only this part is hidden. The window itself has to stay, since the last popup's closing calls
  // back into it.
  parentGO->SetActive(false);
  WGFlyoutManager::Instance()->backgroundHandler->SetDarkenedBackgroundAlpha(0);
  auto* const gift = MetaGame().ShowPanelryFlyOut<PSQGiftRewardPopup>();
  gift->Setup(rewards, GiftRewardSource::ChapterReward);
  Chest().CollectRewards(rewards);

  // The next level must wait for whichever popup comes last, so the close action goes on the
  // collection's popup if there is one and otherwise on the gift's.
  const Component* last = gift;
  if (PSQCollectionsManager::ShowCompletedCollection())
    last = MetaGame().ShowPanelryFlyOut<PSQCollectionCompletePopup>();
  last->Get<KVQWindow>()->Action_OnClose = {this, [this] { HandleWindowClose(false); }};
}

void PSQLevelCompletePopup::HandleWindowClose(bool) {
  // The exchange sets the flag and returns its old value, so a second call, such as the routine
  // ending after the panel's button was used, loads nothing.
  if (std::exchange(closed_, true)) return;
  MetaGame().LoadScene(SceneType::Game, false);
  CloseOnce(this);
  PSQGameplayController::AdsDisplaying = AdsUIController::ShowBetweenLevels();
}

}  // namespace KVQ::Pairsnap
