/*
 * Follows the words submitted on the board and turns an unbroken run of them into golden apples.
 * OnStart hooks the object to the board and to the level's flow; from then on valid words lengthen
 * currentStreak and go through Pay, while an invalid word, the end of the level or a return from
 * another app sets it to 0. The sums of a level live in the shared GameLevel, so the static
 * readers answer 0 until one has been loaded. Pay has two ways, depending on whether the golden
 * multiplier is available.
 */
#include "words/streak/WordStreak.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "net/tracking/TrackingComponent.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManagerGameplay.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/streak/GoldenApplesEffectController.h"
#include "words/streak/GoldenApplesFeedbackWord.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/RewardHooks.h"

#include <algorithm>

static const SceneManager<WordStreak> wordStreakManager(kWordGames, "WordStreak", SceneType::Game,
                                                        60);

// ---- what others read ----

int WordStreak::CurrentStreak() {
  return Instance() ? Instance()->currentStreak : 0;
}

// Takes a pointer to a member, so that the three readers share one check for a missing level.
static int OfLevel(const std::shared_ptr<GameLevel>& level, int GameLevel::*count) {
  return level ? *level.*count : 0;
}

int WordStreak::LargestStreak() {
  return Instance() ? OfLevel(Instance()->currentLevel, &GameLevel::highestWordStreak) : 0;
}

int WordStreak::ApplesFromStreak() {
  return Instance() ? OfLevel(Instance()->currentLevel, &GameLevel::goldenApplesStreaks) : 0;
}

int WordStreak::ApplesFromStreakSub() {
  return Instance() ? OfLevel(Instance()->currentLevel, &GameLevel::goldenApplesStreaksSubBonus)
                    : 0;
}

// Grows up to the sixth word, then the best three take turns.
std::string WordStreak::Praise(int streak) {
  static constexpr std::pair<std::string_view, std::string_view> kPraise[] = {
      {"streak_upper", "STREAK"},           {"awesome_upper", "AWESOME"},
      {"fantastic_upper", "FANTASTIC"},     {"amazing_upper", "AMAZING"},
      {"spectacular_upper", "SPECTACULAR"}, {"incredible_upper", "INCREDIBLE"},
  };
  if (streak < 1) return {};
  // The sixth word gives index 5. From the seventh on the remainder picks 3, 4 or 5: seven gives 6
  // % 3 + 3 = 3, AMAZING, eight gives 4, nine gives 5, and ten is back at 3.
  const auto& [key, english] = kPraise[streak <= 6 ? streak - 1 : (streak - 1) % 3 + 3];
  return Localization::Localize(key, english);
}

// ---- the course of a level ----

void WordStreak::OnStart() {
  if (WordRegion* const board = WordRegion::instance()) {
    board->addOnValidWordSubmittedAction(this, &WordStreak::OnValidWordSubmitted);
    board->addOnInvalidWordSubmittedAction(this, &WordStreak::OnInvalidWordSubmitted);
    board->addOnLevelLoadedAction(this, &WordStreak::OnLevelLoaded);
  }
  if (MainController* const flow = MainController::instance())
    flow->onLevelComplete.AddOnce(this, &WordStreak::OnLevelComplete);
}

void WordStreak::OnLevelLoaded(const std::shared_ptr<GameLevel>& level) {
  currentLevel = level;
  if (GoldenMultiplierManager::IsAvaialable())
    NotificationCenter::DefaultCenter()->PostNotification(this, STREAK_UPDATED);
}

void WordStreak::OnInvalidWordSubmitted() {
  StopBorderEffects();
  ResetStreak();
}

void WordStreak::OnValidWordSubmitted(const std::string&, bool extra) {
  const bool newRules = MetaGame().ExtraWordGameplayUpdate();
  // Under the old rules an extra word neither lengthens the streak nor breaks it.
  if (extra && !newRules) return;
  ++currentStreak;
  if (currentStreak < MetaGame().WordStreakStartCount()) return StopBorderEffects();
  PlayBorderEffects(false);
  // The new rules pay the length itself, 5 apples for the fifth word. The old ones pay one less
  // and stop at 10: the fifth word brings 4, the eleventh 10, the twentieth still 10.
  Pay(newRules ? currentStreak : std::min(currentStreak - 1, 10));
  // The balance update is posted from here only when no feedback word exists or it answers false.
  auto* const praise = GoldenApplesFeedbackWord::Instance();
  if (!praise || !praise->OnWordStreakUpdated(extra))
    NotificationCenter::DefaultCenter()->PostNotification(
        this, VazezeZudozaZuvivir::ON_BALANCE_UPDATE, CurrencyStatView::GetAnimHT(true));
}

void WordStreak::Pay(int apples) {
  if (currentLevel) {
    currentLevel->goldenApplesStreaks += apples;
    currentLevel->highestWordStreak = std::max(currentLevel->highestWordStreak, currentStreak);
  }
  App::Player()->properties->SetLifetimeLargestStreak(currentStreak);

  if (GoldenMultiplierManager::IsAvaialable()) {
    // Hands over the level's sum so far, not the apples of this word, so the addition above must
    // come first. This way ends here: ticket bonus, reward and difficulty bonus below belong to
    // play without the multiplier.
    GoldenMultiplierManager::Instance()->CurrentLevelWordStreaked(ApplesFromStreak());
    NotificationCenter::DefaultCenter()->PostNotification(this, STREAK_UPDATED);
    return;
  }
  if (currentLevel) currentLevel->goldenApplesStreaksSubBonus += GoldenHooks::TicketBonus(apples);
  Rewards::Give("golden_won", apples, {""});
  if (auto* const difficulty = DifficultySettingManagerGameplay::Instance())
    difficulty->AwardExtraApples(apples);
}

// ---- leaving the game ----

bool WordStreak::AllWordsFound() {
  const WordRegion* const board = WordRegion::instance();
  // A board without lines counts as finished, and a missing board as unfinished.
  return board && std::ranges::all_of(board->lines, [](const LineWord* l) { return l->isShown; });
}

// Asked when he is back: as he goes, tracking has not yet heard of it and knows the reason of the
// time before. After the last word the streak is earned, though its pay may wait until a chest is
// opened.
void WordStreak::OnPause(bool paused) {
  if (!paused && IsBreakingStreak() && !AllWordsFound()) StartRoutine(CheckAndBreakStreak());
}

// OnPause has already decided; this waits a second and carries it out. The hook runs last, so its
// listeners find the streak already reset.
Routine WordStreak::CheckAndBreakStreak() {
  co_await Seconds(1);
  ResetStreak();
  StopBorderEffects();
  RewardHooks::Get().streakBroken.Run();
}

// A pause for which tracking knows an intent, or one that belongs to a purchase, leaves the streak
// alone.
bool WordStreak::IsBreakingStreak() const {
  return TrackingComponent::LastIntent() == TrackingComponent::AppPauseIntent::None &&
         !InAppPurchasesManager::inPurchaseIntent();
}

// ---- what glows around the screen ----

void WordStreak::PlayBorderEffects(bool) {
  if (auto* const effects = GoldenApplesEffectController::Instance())
    effects->PlayEffects(currentStreak);
}

void WordStreak::StopBorderEffects() {
  if (auto* const effects = GoldenApplesEffectController::Instance()) effects->StopEffects();
}
