#pragma once
// After a solved phrase: the chest whose card multiplies the tokens that were left, then what was
// won and the ways on. It gives way to the store and comes back after it.

#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Component.h"

class CardFace;
class ChestCardGame;
class CurrencyParticles;
class CurrencyStatView;
class PickerGameButton;
using SWQPickerGameButton = PickerGameButton;

class SWQLevelCompletePopup : public Component {
 public:
  // ---- the chest ----
  Ref<SceneObject> levelSuccessGroup;
  Ref<Label> phraseText, pregameCointext, pregameStarText;
  Ref<ChestCardGame> cardGame;

  // ---- after it ----
  Ref<SceneObject> postMinigameGroup;
  Ref<Image> postMinigameChestImage;
  Ref<Label> levelRewardAmountText, unusedTokensAmountText, starScoreAmountText,
      eventNameAmountText;
  Ref<SceneObject> unusedTokensRewardGroup, starScoreRewardGroup, eventRewardGroup;
  Ref<CardFace> unusedTokensCardImage, starScoreCardImage;
  Ref<Label> chapterProgressBarText, nextGameButtonText, nextQuizCostText;
  Ref<Image> progressBarImage;
  Ref<Button> nextQuizButton, storeButton, gemStoreButton, homeButton;
  std::vector<Ref<SceneObject>> statViews;
  Ref<CurrencyParticles> coinParticle, goldParticle;
  Ref<CurrencyStatView> starStatView, coinStatView;

  void Close(bool showAd);

  void OnCreated() override;
  void OnStart() override;

 private:
  void SetupPreGameState();
  void StartMinigame();
  void MultiplierPicked(int multi, SWQPickerGameButton& selectedButton);
  Routine animateReveal(Ref<SWQPickerGameButton> selected);

  void SetupPostMinigameState();
  void ShowChapter();
  void ShowWaysOn();
  void ShowFee();  // of the next puzzle
  Routine FlyRewards();
  Routine OnRewardAnimFinished(float delay);

  void NextQuizButtonClicked();
  void OpenChapterGift();
  Routine WaitForCoinAnimation(int fee);
  void StoreButtonClicked();
  void GemStoreButtonClicked();
  void HomeButtonClicked();
};
