#pragma once
// The screen that ends every quiz. A won one shows its chest, lets the player pick a card that
// multiplies the rewards, and lists them; a lost one lists its stars at once. From here the next
// quiz is paid. It closes for the store and other windows and is built anew after them, so all that
// must last is in the quiz.

#include "economy/ads/RewardedVideo.h"
#include "engine/scene/Component.h"
#include "games/trivia/completion/QZRLevelCompleteReward.h"

#include <map>
#include <set>

class ChestCardGame;
class CurrencyParticles;
class CurrencyStatView;
class PanelryNetworkedButton;
class PickerGameButton;
class QZRQuizProgress;
class TournamentsButton;

using QZRPickerGameButton = PickerGameButton;

class QZRLevelComplete : public Component {
 public:
  static constexpr std::string_view lastChapterCollectedKey = "LCCK";

  // ---- a lost quiz ----
  Ref<SceneObject> levelFailureGroup, levelFailureProgressBar;
  Ref<Label> failurePointRewardText, failureLevelProgressText, failureTryAgainCost,
      failureStarMultiplierText;
  Ref<Image> failureLevelProgressBar;
  Ref<Button> tryAgainButton;
  // ---- a won one, before and with the cards ----
  Ref<SceneObject> levelSuccessGroup, chestGroup, streakGroup, preCrazyCategoriesPointParent;
  Ref<Label> categoryText, pregameCointext, pregameStarText, preCrazyCategoriesPointsAmount,
      streakReward;
  Ref<ChestCardGame> cardGame;
  Ref<PanelryNetworkedButton> redrawButton;
  Ref<Button> noThanksButton;
  // ---- and after them ----
  Ref<SceneObject> postMinigameGroup, progressBarParent, postMinigameNextButtonGroup;
  Ref<Label> postMinigameNextGameText, postMinigameChapterProgressText, postMinigameTryAgainCost,
      postMinigameStarMultiText;
  Ref<Image> postMinigameChestImage, postMinigameChapterProgressBar;
  Ref<Button> postMinigameNextButton;
  // ---- beside the rewards of either ----
  Ref<SceneObject> summary, levelCompleteRewardParent, multiplierPicker;
  SceneObject* levelCompleteRewardMoldkit = nullptr;
  std::vector<Ref<SceneObject>> statViews;
  Ref<CurrencyStatView> starStatView, coinStatView, gemStatView;
  Ref<CurrencyParticles> sp, ccp, gp;  // stars, coins, gems
  Ref<Button> storeButton, gemStoreButton, homeButton, noAdButton;
  Ref<PanelryNetworkedButton> videoButton, challengeFriendButton;
  Ref<TournamentsButton> tournamentsButton;
  Ref<SceneObject> challengeFriendGroup;
  Ref<Label> completionTimeText;
  Ref<Image> categoryImage;

  Action playNextLevelAction;  // starts the quiz that was paid for, in the place of the offer

  static int chapterLength();
  static bool CompletedChapterCycle();
  static bool ChapterRewardAvailable();
  static bool RerollBonusToday();  // today's guarantee of a better second card is used up
  static void Reopen();            // behind the windows that wait

  // Lists what has been credited, each title once; `anim`: it flies to its counter.
  void AddReward(const QZRLevelReward& reward, bool anim);
  void Close(bool showAd, bool load);  // `load`: on to the lobby

  void NextQuizButtonClicked();
  void StoreButtonClicked();
  void GemStoreButtonClicked();
  void HomeButtonClicked();
  void NoAdButtonClicked();
  void PostLevelVideoButtonClicked(bool connected);
  void OnTournamentsClicked(bool isConnected);
  void ChallengeFriend();
  void ShowEntryCost();

  void OnCreated() override;
  void OnStart() override;

 private:
  static QZRQuizProgress& quiz();
  static bool TakeAnimation();  // true once for each quiz

  void SetupLevelFailureState();
  void SetupPreGameState();
  Routine PlayStreakAnimation(int stars, int bonus);
  Routine SetupPostMinigameState();
  void ShowSummary(bool won);
  void ShowChallenge();
  void HandlePostMinigameEventSetup(bool animate);
  Routine OnRewardAnimFinished(float delay);
  Routine SetupReward(Ref<SceneObject> parent, QZRLevelReward reward, bool anim);
  void HoldBack(CurrencyStatView& counter, int amount);
  Routine Fly(Ref<CurrencyParticles> kind, Ref<SceneObject> from, Ref<CurrencyStatView> to,
              int count);

  // ---- the cards ----
  void StartMinigame();
  void MultiplierPicked(int multi, QZRPickerGameButton& selectedButton);
  int Guarantee(int multi, QZRPickerGameButton& selectedButton);
  Routine animateReveal(Ref<QZRPickerGameButton> selected, bool rerollAvailable);
  void OfferRedraw(bool shown);
  void AllowRedraw(bool allowed);
  void RedrawMultiplier(bool connected);
  void OnVideoResponse(VideoOutcome outcome);
  void KeepFirstPick();
  void Grant(int multi);

  // ---- ways out ----
  void OpenChapterGift();
  static bool NextIsEventLevel();
  static bool NextMultipliesStars();  // no gift, event level or way home comes first
  static int NextEntryCost();         // as things stand now
  void ShowPaidEntry(int cost);
  Routine WaitForCoinAnimation();

  int entryCost_ = 0;                                // that of the next quiz, as it is shown
  bool guaranteed_ = false;                          // the second card beats the first
  std::set<std::string> spawnedRewards;              // by title
  std::map<const CurrencyStatView*, int> heldBack_;  // won, but not yet shown on that counter
};
