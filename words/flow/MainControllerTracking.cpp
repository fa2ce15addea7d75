// What analytics hears of a level: one event when it begins, one when it is done.

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "economy/golden/GoldenHooks.h"
#include "engine/data/Json.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"
#include "words/streak/RewardHooks.h"

// A daily challenge comes before any event. Otherwise ofEvent starts at 0 and stays 0 unless a
// step of eventGameMode writes to it, which gives NormalProgression. A step that writes 3 yields
// SpeedChallenge. The number is cast without a check, so steps must write a value of the enum.
MainController::GameModeForTracking MainController::CurrentGameModeForTracking() const {
  if (PlayerHooks::Get().playingDailyChallenge()) return DailyChallenge;
  int ofEvent = 0;
  FlowHooks::Get().eventGameMode.Run(ofEvent);
  return ofEvent ? static_cast<GameModeForTracking>(ofEvent) : NormalProgression;
}

bool MainController::TellsItsLanguage() {
  return Games{GameId::Lexomire, GameId::Pocketril}.HasRunning();
}

// Games outside the two report "es" as a fixed answer; MetaGame is not asked for them.
std::string MainController::CurrentLanguageForTracking() const {
  return TellsItsLanguage() ? MetaGame().GetCurrentLanguage() : "es";
}

// ---- facts of both events ----

static std::string Text(bool value) {
  // Sends words instead of a JSON bool. "Daily Challenge" goes out as a bare bool, so the two
  // forms stand side by side in the same event.
  return value ? "True" : "False";
}

// A level is placed either by its category pack or by "Current Lvl", not by both; the name goes
// out in both cases. withPackEnd is true just for the completion event, as the start of a level
// has no pack end to tell.
static void AddLevel(Json& facts, const std::string& levelWord, bool withPackEnd) {
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  if (packs && BehaviorHooks::Get().playingCategoryPack()) {
    const int pack = packs->current();
    // One is added to the stored progress: a progress of 4 goes out as level 5.
    facts.Set("Category Level", packs->progress(pack) + 1);
    facts.Set("Category Level Pack", pack);
    if (withPackEnd) facts.Set("Category Level Pack Complete", packs->packComplete());
  } else {
    facts.Set("Current Lvl", Player::GetLevelForTracking());
  }
  facts.Set("Current Lvl Name", levelWord);
}

static void AddExtraRequired(Json& facts, MainController& flow) {
  const int words = flow.ExtraRequiredWordsUsed;
  facts.Set("Extra Words", Text(words > 0));
  facts.Set("Extra Words #", words);
  // The flag alone is not enough: with 0 words used this is "False" even if
  // ExtraRequiredWordsPostPurchase is set.
  facts.Set("Extra Words Post Purchase", Text(flow.ExtraRequiredWordsPostPurchase && words > 0));
  facts.Set("Extra Words Levels", flow.GetExtraWordLevels().size());
}

// ---- the level begins ----

void MainController::TrackLevelStart(const std::string& levelWord) {
  Json facts;
  AddLevel(facts, levelWord, false);
  facts.Set("Coin Balance", App::Player()->credits());
  // Without a board the total is left out, so a missing fact does not read as a level of no words.
  if (const WordRegion* const board = WordRegion::instance())
    facts.Set("Total Words", board->GetTotalAcceptableWords());
  facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  AddExtraRequired(facts, *this);
  // Features and the running game add their facts after the common ones and before the event is
  // sent; what they set later would not go with it.
  FlowHooks::Get().levelStartFacts.Run(facts);
  MetaGame().InjectAdditionalLevelStartTrackings(facts);
  App::Tracker()->track(Events::WG_LEVEL_START, facts);
}

// ---- the level is done ----

static const Step hard(kWordGames, FlowHooks::Get().levelCompleteFacts, 60, [](Json& facts) {
  // The hard check goes by the player's level in the progression, which says nothing about a daily
  // challenge, so the fact is left out there.
  if (!PlayerHooks::Get().playingDailyChallenge())
    facts.Set("Hard", MainController::CheckIfLevelIsHard(MetaGame().PlayerLevel()));
});

// Golden apples won with word streaks, with what was added to them.
static void TrackStreakApples(const GameLevel& level) {
  const int apples = level.goldenApplesStreaks;
  // Nothing is sent while the multiplier is in force or when no apple was won with streaks.
  if (GoldenHooks::Get().multiplierInForce() || apples < 1) return;
  // The total grows with each bonus that is listed. With 10 apples on a challenging level and a
  // ticket bonus of 5 it is 10 + 10 + 5 = 25, and the facts name the three parts.
  int total = apples;
  Json facts;
  facts.Set("Base Reward", apples);
  if (level.isChallengingLevel) {  // as it is paid: a change of the setting counts from the next
    facts.Set("Challenge Bonus", apples);
    total += apples;
  }
  if (const int bonus = level.goldenApplesStreaksSubBonus; bonus > 0) {
    facts.Set("Golden Ticket Bonus", bonus);
    total += bonus;
  }
  // These steps run even when letters pay; then just the reward itself goes untracked.
  FlowHooks::Get().streakAppleFacts.Run(facts);
  if (!RewardHooks::Get().lettersPay())
    App::Player()->TrackNonCoinReward("Gameplay", Concat("streak_", level.highestWordStreak),
                                      "Golden Currency", ToText(total), facts);
}

// Takes what the player did from counters_ and what he won from gameLevel. The latter is read
// without a check, so a level must have been chosen before this is called.
void MainController::TrackLevelComplete(const std::string& levelWord) {
  Json facts;
  AddLevel(facts, levelWord, true);
  facts.Set("Hints Used", counters_.hintsUsed);
  facts.Set("Hints Used Picker", counters_.pickerHintsUsed);
  facts.Set("Hints Used Mega", counters_.megarHintsUsed);
  facts.Set("Free Hints Used", counters_.freeHintUsed);
  facts.Set("Extra Words Found", counters_.extraWordsFound);
  facts.Set("Words Completed", counters_.wordsCompleted);
  facts.Set("Shuffles Used", counters_.shufflesUsed);
  facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  // There are two modes only: a daily challenge outside a pack is sent as "Progression" and told
  // apart by the fact above.
  facts.Set("Mode", BehaviorHooks::Get().playingCategoryPack() ? "Categories" : "Progression");
  AddExtraRequired(facts, *this);
  // The sum of three sources: 12 from streaks, 3 from extra words and 5 for difficulty make 20.
  // The ticket bonus is not among them; it goes out with the streak apples.
  facts.Set("League Points Earned", gameLevel->goldenApplesStreaks +
                                        gameLevel->goldenApplesExtraWords +
                                        gameLevel->goldenApplesExtraDifficulty);
  facts.Set("Largest Word Streak", gameLevel->highestWordStreak);
  facts.Set("Trial Hints Used", counters_.trialHintsUsed);
  facts.Set("Hints Used Struggle", counters_.struggleHintsUsed);
  facts.Set("Struggle Hint Provided", counters_.struggleHintProvided);
  // These apples are already in the sum above. They are sent on their own as well where the game
  // has a list of extra words.
  if (MetaGame().supportsExtraWordsList())
    facts.Set("League Points Extra Words Earned", gameLevel->goldenApplesExtraWords);
  // The step that adds "Hard" runs here, so this has to come before track().
  FlowHooks::Get().levelCompleteFacts.Run(facts);
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE, facts);
  TrackStreakApples(*gameLevel);
}
