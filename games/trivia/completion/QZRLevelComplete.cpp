// The three views. The cards and the ways out have files beside this one.

#include "games/trivia/completion/QZRLevelComplete.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/ads/AdsManager.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "events/frame/WordGameEventsController.h"
#include "features/cardpick/ChestCardGame.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/challenge/ChallengeFriendController.h"
#include "games/trivia/completion/QZRStarMultiplierPicker.h"
#include "games/trivia/completion/QuizChapterGift.h"
#include "games/trivia/completion/UnopenedChest.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/events/special/SpecialCategoriesViews.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRStreakManager.h"
#include "net/PanelryNetworkedButton.h"
#include "social/tournaments/TournamentsButton.h"
#include "ui/audio/Play.h"

DESCRIBE(QZRLevelComplete, Component) {
  REQUIRED(levelFailureGroup, levelFailureProgressBar, failurePointRewardText,
           failureLevelProgressText, failureTryAgainCost, failureStarMultiplierText,
           failureLevelProgressBar, tryAgainButton, levelSuccessGroup, chestGroup, streakGroup,
           preCrazyCategoriesPointParent, categoryText, pregameCointext, pregameStarText,
           preCrazyCategoriesPointsAmount, streakReward, cardGame, redrawButton, noThanksButton,
           postMinigameGroup, progressBarParent, postMinigameNextButtonGroup,
           postMinigameNextGameText, postMinigameChapterProgressText, postMinigameTryAgainCost,
           postMinigameStarMultiText, postMinigameChestImage, postMinigameChapterProgressBar,
           postMinigameNextButton, summary, levelCompleteRewardParent, multiplierPicker,
           levelCompleteRewardMoldkit, starStatView, coinStatView, gemStatView, sp, ccp, gp,
           storeButton, gemStoreButton, homeButton, noAdButton, videoButton, tournamentsButton,
           challengeFriendGroup, challengeFriendButton, completionTimeText, categoryImage);
  FIELDS(statViews);
  // The counterpart of the observer added in OnCreated: when another multiplier is picked, the
  // shown cost and stars are worked out again.
  Function(QZRStarMultiplierPicker::kChanged, &QZRLevelComplete::ShowEntryCost);
}

// One memory for normal levels and one for the event, whose progress is counted separately. The
// start value of -1 matches no level, so the first view animates.
static int& lastLevelCompleteAnimShownAt = PerWorld(-1);
static int& lastEventLevelCompleteAnimShownAt = PerWorld(-1);

QZRQuizProgress& QZRLevelComplete::quiz() {
  // There has to be a current game. OnStart closes the window if there is none, and the views rely
  // on that.
  return *QZRMainController::getCurrentGame();
}

// True once per level: at level 12 the first call stores 12 and returns true, the next finds 12
// and returns false. Asking uses it up, so each view asks once and passes the answer on.
bool QZRLevelComplete::TakeAnimation() {
  const bool event = quiz().isEventQuiz();
  const auto& special = QZRSpecialCategoriesEventHandler::Instance;
  const int eventLevel = special ? special->getQuizProgress() : 0;
  const int key = event ? eventLevel : App::Player()->level();
  return std::exchange(event ? lastEventLevelCompleteAnimShownAt : lastLevelCompleteAnimShownAt,
                       key) != key;
}

// ---- the chapter ----

int QZRLevelComplete::chapterLength() {
  // Used as a divisor below, so a configured zero becomes one.
  return std::max(1, QZREcon::Get().levelsPerChapter);
}

bool QZRLevelComplete::CompletedChapterCycle() {
  // With chapters of ten, level 20 ends a chapter and level 21 does not.
  return App::Player()->level() % chapterLength() == 0;
}

bool QZRLevelComplete::ChapterRewardAvailable() {
  // Either a gift is already won, or the chapter is complete and the level stored at the last
  // collection is not this one. Nothing stored reads as -1, which is no level.
  return QuizChapterGift::IsWon() ||
         (CompletedChapterCycle() &&
          CKeystash::GetInt(lastChapterCollectedKey, -1) != App::Player()->level());
}

static void ShowChapter(Label& text, Image& bar) {
  const int length = QZRLevelComplete::chapterLength();
  // The remainder is zero at the end of a chapter, so a waiting reward is shown as full. With
  // chapters of ten, level 23 shows "3 / 10", and level 20 shows "10 / 10" until the reward is
  // collected and "0 / 10" after it.
  const int position =
      QZRLevelComplete::ChapterRewardAvailable() ? length : App::Player()->level() % length;
  text.SetText(Format("{0} / {1}", position, length));
  bar.SetFill(static_cast<float>(position) / length);
}

// ---- opening ----

void QZRLevelComplete::OnCreated() {
  storeButton->clicked.Add(this, &QZRLevelComplete::StoreButtonClicked);
  gemStoreButton->clicked.Add(this, &QZRLevelComplete::GemStoreButtonClicked);
  homeButton->clicked.Add(this, &QZRLevelComplete::HomeButtonClicked);
  noAdButton->clicked.Add(this, &QZRLevelComplete::NoAdButtonClicked);
  videoButton->OnConnectionClick.Add(this, &QZRLevelComplete::PostLevelVideoButtonClicked);
  tournamentsButton->ExternalClickCallback = {this, &QZRLevelComplete::OnTournamentsClicked};
  challengeFriendButton->clicked.Add(this, &QZRLevelComplete::ChallengeFriend);
  tryAgainButton->clicked.Add(this, &QZRLevelComplete::NextQuizButtonClicked);
  postMinigameNextButton->clicked.Add(this, &QZRLevelComplete::NextQuizButtonClicked);
  cardGame->pregameOpenButton->clicked.Add(this, &QZRLevelComplete::StartMinigame);
  cardGame->picked.Add(this, &QZRLevelComplete::MultiplierPicked);
  redrawButton->OnConnectionClick.Add(this, &QZRLevelComplete::RedrawMultiplier);
  noThanksButton->clicked.Add(this, &QZRLevelComplete::KeepFirstPick);
  NotificationCenter::DefaultCenter()->AddObserver(this, QZRStarMultiplierPicker::kChanged);
}

void QZRLevelComplete::OnStart() {
  // The later steps all read the current quiz, so without one the window closes before any view is
  // set up.
  if (!QZRMainController::getCurrentGame()) return Close(false, false);  // the next has begun
  cardGame->Show(quiz().myChest);
  // The quiz itself says which view is due. A won quiz whose chest was collected earlier goes
  // straight to the last view, without the streak or the cards.
  if (!quiz().successfullyCompletedQuiz()) return SetupLevelFailureState();
  if (!quiz().hasCollectedChest) return SetupPreGameState();
  StartRoutine(SetupPostMinigameState());
}

// ---- a lost quiz; its stars are paid ----

void QZRLevelComplete::SetupLevelFailureState() {
  levelFailureGroup->SetActive(true);
  tryAgainButton->object()->SetActive(true);
  ShowSummary(false);
  failurePointRewardText->SetText(AmountText(quiz().finalStarReward));
  ShowChapter(*failureLevelProgressText, *failureLevelProgressBar);
  const bool animate = TakeAnimation();
  if (animate) {
    // The balance already contains these stars. The counter is lowered first, so that the flight
    // has something to bring back.
    HoldBack(*starStatView, quiz().finalStarReward);
    StartRoutine(
        Fly(sp, failurePointRewardText->object(), starStatView, quiz().totalPointsGained()));
  }
  HandlePostMinigameEventSetup(animate);
  // Nothing has to be collected here, so the events hear of the end without a pause.
  StartRoutine(OnRewardAnimFinished(0));
}

// ---- a won quiz, before its chest is opened ----

void QZRLevelComplete::SetupPreGameState() {
  UnopenedChest::Remember(quiz());
  const std::vector<int>& multipliers = QZREcon::Get().variableMultipliers;
  // Event quizzes and an index past the end of the list count once. Otherwise, with a multiplier
  // of 3, 12 points and a streak bonus of 5 give 36 stars and a bonus of 15.
  const bool raised = !quiz().isEventQuiz() && quiz().starMultiplierIndex < std::ssize(multipliers);
  const int entry = raised ? multipliers[quiz().starMultiplierIndex] : 1;
  const int stars = entry * quiz().totalPointsGained();
  const int bonus = entry * QZRStreakManager::GetBonusStarReward();

  categoryText->SetText(QZRCategorySelection::ToUpperCategory(quiz().quizCategory));
  categoryImage->SetSprite(QZRUtils::Instance()->GetCategoryIcon(quiz().quizCategory));
  pregameCointext->SetText(AmountText(quiz().GetQuizBaseReward()));
  pregameStarText->SetText(AmountText(stars));
  streakReward->SetText(Concat("+ ", AmountText(bonus)));
  preCrazyCategoriesPointParent->SetActive(QZRCrazyCategoriesEventHandler::BonusStarsEligable());
  preCrazyCategoriesPointsAmount->SetText(AmountText(quiz().totalPointsGained()));
  // The chest can't be opened until PlayStreakAnimation has ended, which turns the button on
  // again.
  cardGame->pregameOpenButton->SetInteractable(false);
  chestGroup->SetActive(false);
  levelSuccessGroup->SetActive(true);
  StartRoutine(PlayStreakAnimation(stars, bonus));
}

Routine QZRLevelComplete::PlayStreakAnimation(int stars, int bonus) {
  // Both groups start invisible and are faded in below; the chest comes only after the streak has
  // gone.
  chestGroup->Get<FadeGroup>()->SetAlpha(0);
  streakGroup->Get<FadeGroup>()->SetAlpha(0);
  streakReward->object()->SetActive(false);
  co_await Seconds(0.3f);
  Tween::Alpha(streakGroup, 1, 0.1f);
  co_await Seconds(0.3f);
  streakReward->object()->SetActive(true);
  Tween::PunchScale(streakReward->object(), {1.01f, 1.01f}, 0.2f);
  co_await SecondsOrTouch(0.7f);
  // Counts the bonus into the stars. The half rounds to the nearest whole: with 36 stars and a
  // bonus of 15, the middle shows 36 + 8 = 44 and the end 51.
  Tween::Number(
      this, 0, 1, 0.5f,
      {this,
       [this, stars, bonus](float part) {
         pregameStarText->SetText(AmountText(stars + static_cast<int>(bonus * part + 0.5f)));
       }})
      .SetEase(Ease::kLinear);
  co_await SecondsOrTouch(1);
  Tween::Alpha(streakGroup, 0, 0.2f);
  co_await Seconds(0.15f);
  chestGroup->SetActive(true);
  Tween::Alpha(chestGroup, 1, 0.2f);
  cardGame->pregameOpenButton->SetInteractable(true);
}

// ---- and after it ----

Routine QZRLevelComplete::SetupPostMinigameState() {
  const bool animate = TakeAnimation();
  // The group is active only when the player comes from the chest; otherwise there is nothing to
  // fade and no wait.
  if (levelSuccessGroup->active()) co_await Tween::Alpha(levelSuccessGroup, 0, 0.3f);
  levelSuccessGroup->SetActive(false);

  // While a chapter reward waits, the next button collects it instead of starting a quiz. So its
  // text changes, the price is hidden and the way home is closed.
  const bool gift = ChapterRewardAvailable();
  postMinigameGroup->SetActive(true);
  postMinigameNextButtonGroup->SetActive(true);
  ShowSummary(true);
  // Has to follow ShowSummary, which turns the home button on in any case.
  homeButton->object()->SetActive(!gift);
  cardGame->setChestSprite(*postMinigameChestImage, false);
  ShowChapter(*postMinigameChapterProgressText, *postMinigameChapterProgressBar);
  postMinigameNextGameText->SetText(
      gift ? Localization::Localize("collect_reward_upper", "COLLECT REWARD")
           : Localization::Localize("next_quiz_upper", "NEXT QUIZ"));
  postMinigameTryAgainCost->object()->parent()->SetActive(!gift);
  postMinigameStarMultiText->object()->parent()->SetActive(NextMultipliesStars());

  const int card = quiz().selectedMulitplier;
  AddReward({Localization::Localize("coin_reward", "Coin Reward"), quiz().finalCoinReward,
             QZRLevelReward::coins, card},
            animate);
  AddReward({Localization::Localize("star_reward", "Star Reward"), quiz().finalStarReward,
             QZRLevelReward::stars, card},
            animate);
  HandlePostMinigameEventSetup(animate);
  if (!animate) co_return;
  // Blocked so that the player doesn't leave before the rewards have flown; OnRewardAnimFinished
  // frees it after 1.5 seconds or a touch.
  postMinigameNextButton->SetInteractable(false);
  PlaySound("QZRQuizCompleteCollect");
  StartRoutine(OnRewardAnimFinished(1.5f));
}

// Used after a lost quiz as well as a won one. The order of the calls is the order in which the
// events add their rows.
void QZRLevelComplete::HandlePostMinigameEventSetup(bool animate) {
  Get<QZRSpecialCategoriesLevelComplete>()->Init(quiz(), *this);
  QZRCrazyCategoriesEventHandler::AddRow(*this);
  QZRSpecialCategoriesLevelComplete::AddRow(*this, animate);
  if (const auto& bet = QZRYouBetchaEventHandler::Instance) bet->AddRow(*this, animate);
}

Routine QZRLevelComplete::OnRewardAnimFinished(float delay) {
  co_await SecondsOrTouch(delay);
  // The events are told only after the wait, when the quiz's own rewards have had their time on
  // the screen.
  if (auto* const events = WordGameEventsController::Instance())
    events->OnLevelCompleteRewardAnimFinished();
  postMinigameNextButton->SetInteractable(true);
}

// ---- what both ends show ----

void QZRLevelComplete::ShowSummary(bool won) {
  // The parts that both ends share. What depends on the chapter or on a chest is set by the caller
  // afterwards.
  for (SceneObject* const counter : statViews) counter->SetActive(true);
  homeButton->object()->SetActive(true);
  summary->SetActive(true);
  failurePointRewardText->object()->parent()->SetActive(!won);
  levelFailureProgressBar->SetActive(!won);
  progressBarParent->SetActive(won);
  noAdButton->object()->SetActive(AdsManager::ShowAdsControlButtons(false));
  videoButton->object()->SetActive(RewardedVideo::Offered());
  multiplierPicker->SetActive(NextMultipliesStars());
  failureStarMultiplierText->object()->parent()->SetActive(NextMultipliesStars());
  ShowEntryCost();
  ShowChallenge();
}

void QZRLevelComplete::ShowEntryCost() {
  const QZREcon& econ = QZREcon::Get();
  // The multiplier for the next quiz, not the one just played. A value of 3 reads "3X STARS".
  const std::string stars = Format("{0}X {1}", econ.variableMultipliers[econ.currentMultiplier()],
                                   Localization::Localize("qzr_stars_upper", "STARS"));
  failureStarMultiplierText->SetText(stars);
  postMinigameStarMultiText->SetText(stars);
  entryCost_ = NextEntryCost();
  // Both views get the price, whichever is open. A cost of zero is shown as a word instead of a
  // number.
  for (Label* const cost : {&*failureTryAgainCost, &*postMinigameTryAgainCost})
    cost->SetText(entryCost_ > 0 ? AmountText(entryCost_)
                                 : Localization::Localize("free_upper", "FREE"));
}

void QZRLevelComplete::ShowChallenge() {
  const auto* const friends = ChallengeFriendController::Instance();
  // There is a challenge only after a won quiz on a level that makes one; otherwise the whole
  // group is hidden.
  const bool shares = friends && friends->ChallengeToShare();
  challengeFriendGroup->SetActive(shares);
  if (!shares) return;
  completionTimeText->SetText(
      GenericStringExtentions::ToString(friends->ChallengeToShare()->timespan));
}

void QZRLevelComplete::ChallengeFriend() {
  // The button hands itself over, because the link may still lack its id and the button then has
  // to show the wait.
  ChallengeFriendController::Instance()->ShareChallenge(*challengeFriendButton);
}

// ---- rows of rewards ----

void QZRLevelComplete::AddReward(const QZRLevelReward& reward, bool anim) {
  StartRoutine(SetupReward(levelCompleteRewardParent, reward, anim));
}

// The arguments are taken by value because the routine may go on after its caller has returned,
// when references to the caller's temporaries would be dead.
Routine QZRLevelComplete::SetupReward(Ref<SceneObject> parent, QZRLevelReward reward, bool anim) {
  // The description serves as the key, so a second reward with the same text adds no row and moves
  // no counter.
  if (!spawnedRewards.insert(reward.desc).second) co_return;
  auto* const row =
      SceneObject::Copy(levelCompleteRewardMoldkit, parent)->Get<QZRLevelCompleteReward>();
  row->object()->SetName(Concat("Reward", spawnedRewards.size()));
  row->Init(reward);
  if (!anim) co_return;
  const Ref<CurrencyStatView> counter = reward.Choose(coinStatView, starStatView, gemStatView);
  // Lowered before the flight starts, so the player doesn't see the final amount first.
  HoldBack(*counter, reward.value);
  // One particle stands for ten of the reward, so 250 coins send 25.
  StartRoutine(
      Fly(reward.Choose(ccp, sp, gp), row->rewardCurrencyLocation(), counter, reward.value / 10));
}

// The counter shows the real balance again when something has flown to it.
void QZRLevelComplete::HoldBack(CurrencyStatView& counter, int amount) {
  // A count still running would write over the lowered number.
  counter.text->HaltImmediate();
  // Sums add up per counter, as several rewards can go to the same one: from a balance of 1000,
  // rewards of 200 and 50 show 800 and then 750. It never shows less than zero.
  counter.SetBalanceNow(std::max(counter.balance() - (heldBack_[&counter] += amount), Decimal()));
}

Routine QZRLevelComplete::Fly(Ref<CurrencyParticles> kind, Ref<SceneObject> from,
                              Ref<CurrencyStatView> to, int count) {
  co_await Seconds(0.25f);  // until the rows stand
  // A copy flies, so the original stays ready and several flights can run side by side.
  auto* const flying = SceneObject::Copy(kind->object(), object())->Get<CurrencyParticles>();
  flying->SetOrigin(from);
  flying->PlayParticles(to->AppleIcon()->worldPosition(), count, true);
}
