// What the debug page can do to the daily challenge.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/zoo/ZooTile.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

// Counts REQUIRED_STARS for both challenges of a day, so 7 days add 14 times that number. The
// total also picks the star tier when the next level is generated, so a filled count changes the
// levels that follow.
static void AddPerfectDays(int days) {
  App::Player()->dcStars += days * 2 * WGDailyChallengeManager::REQUIRED_STARS;
  App::Player()->SaveState();
}

// The stored winnings go first. Otherwise the server's next answer would be completed from them,
// and the tile would be taken back into the collection and reported as lacking.
void WGDailyChallengeManager::Hack_ResetMonthTileOnServer() {
  Prefs::DeleteKey(kWon);
  UpdateToSever(Json().Set("reset_month_tile", true));
}

// The player's total grows at once. The histories of month and week follow when the server answers
// the update.
void WGDailyChallengeManager::Hack_FillStars(int days) {
  AddPerfectDays(days);
  UpdateToSever(Json().Set("fill_stars", days));
}

// The device forgets as well, or its stars and gifts would outlast the server's.
void WGDailyChallengeManager::Hack_ResetDailyChallenge() {
  // Leaving saves a level that is still open, so it has to come before the deletions, or that save
  // would bring back what they removed.
  LeaveChallenge();
  TodaysProgress.Delete();
  TodaysProgress = {};
  DiscardStoredLevel();
  Prefs::DeleteKey(kWeekGift);
  Prefs::DeleteKey(kMonthGift);
  Prefs::DeleteKey(kWon);
  UpdateToSever(Json().Set("reset_progress", true));
  Hack_ResetLastPlayedTime();
}

void WGDailyChallengeManager::Hack_MonthTileCollection() {
  UpdateToSever(Json().Set("hack_collection", true));
}

void WGDailyChallengeManager::Hack_CompleteMonthStars() {
  const DateTime now = DateTimeCheat::UtcNow();
  // The length of the month sets the count: 30 days add 60 times REQUIRED_STARS.
  AddPerfectDays(DateTime::DaysInMonth(now.year(), now.month()));
  UpdateToSever(Json().Set("hack_month_stars", true));
}

void WGDailyChallengeManager::Hack_CompleteWeekStars() {
  AddPerfectDays(7);
  UpdateToSever(Json().Set("hack_week_stars", true));
}

// Wraps the value in a rich-text colour tag and ends the line, so that the reports below are built
// by plain joining. The colour is six hex digits without the leading sign.
static std::string Line(std::string_view name, std::string_view color, const auto& value) {
  return Concat(name, ": <color=#", color, ">", value, "</color>\n");
}

std::string WGDailyChallengeManager::Hack_GetLevelInfo() {
  const DailyChallengeGameLevel& level = CurrentLevel();
  const GameLevel words = level.gameLevel ? *level.gameLevel : GameLevel();
  std::string info = Line("Word", "F2240D", words.word) + Line("Answers", "D5CF01", words.answers) +
                     Line("Extra", "77BB66", words.extraWords) + "\n";
  if (!level.tier.Probabilities.empty()) info += Line("Star tier", "F2240D", level.tier.ToJSON());
  // The rules exist once an economy has been read. They hold the size drawn last by
  // RunLevelGenerationPrep, which need not be that of the level shown above.
  if (!Econ || !Econ->ChallengeDefinition) return info;
  const DailyChallengeDefinition& rules = *Econ->ChallengeDefinition;
  return info + Line("Word length", "D5CF01", rules.LettersLength) +
         Line("Min words", "77BB66", rules.MinRequiredWordsAmount) +
         Line("Max words", "77FF66", rules.MaxRequiredWordsAmount);
}

std::string WGDailyChallengeManager::Hack_GetTileInfo() const {
  Json pool = Json::EmptyArray(), owned = Json::EmptyArray();
  // Tiles are compared by address, so the loop must take references into the pool. A copy would
  // never be found in the collection.
  for (const ZooTile& tile : ZooTilePool::MonthlyZooTiles)
    if (!Holds(monthZooTileCollection, &tile)) pool.Add(tile.name);
  for (const ZooTile* const tile : ZooTileCollection()) owned.Add(tile->name);
  return Concat(Line("Current month tile", "F2240D", MonthHistory.tile), "\n",
                Line("Available month tiles (pool)", "D5CF01", pool), "\n",
                Line("All Tile Collection", "77BB66", owned), "\n");
}
