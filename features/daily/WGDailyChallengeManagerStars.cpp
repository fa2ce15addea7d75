// Stars, and what they bring: the gifts of week and month, and zoo tiles.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/econ/GiftRewards.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "app/support/KVQDebug.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "engine/data/Clock.h"
#include "engine/data/Text.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/zoo/ZooTile.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

#include <algorithm>

// ---- within a level ----

void WGDailyChallengeManager::OnPointsGained(std::string_view word) {
  // CurrentLevel() must hand out a reference here, since the point is added to that level itself
  // and saved before returning.
  DailyChallengeGameLevel& level = CurrentLevel();
  ++level.points;
  // A point counts even when no word is given; only a named word joins the found ones.
  if (!word.empty()) level.found.emplace_back(word);
  level.Save();
}

// A fraction, not a percentage: 3 points in a level of 12 words give 0.25. A missing level or one
// without words gives 0, which also keeps the division from dividing by zero.
float WGDailyChallengeManager::GetProgressPercentage() {
  const DailyChallengeGameLevel& level = CurrentLevel();
  const int words = level.gameLevel ? level.gameLevel->actualWordCount : 0;
  return words == 0 ? 0 : static_cast<float>(level.points) / static_cast<float>(words);
}

const std::vector<int>& WGDailyChallengeManager::StarThresholds() const {
  // Static, because a reference is returned and must outlive the call when there is no definition.
  static const std::vector<int> none;
  return challengeDefinition() ? challengeDefinition()->StarThresholds : none;
}

// The thresholds are percentages and are divided by 100 to be comparable with
// GetProgressPercentage(). With thresholds 30, 60 and 90, an index of 1 gives 0.6. A negative
// index counts as 0, and one past the list gives 1, which progress cannot exceed while there are
// no more points than words.
float WGDailyChallengeManager::GetNextProgressTarget() {
  const std::vector<int>& thresholds = StarThresholds();
  const auto next = static_cast<size_t>(std::max(CurrentLevel().progressDefinitionsIndex, 0));
  return next < thresholds.size() ? static_cast<float>(thresholds[next]) / 100 : 1;
}

void WGDailyChallengeManager::HandleStarProgress() {
  DailyChallengeGameLevel& level = CurrentLevel();
  // The stars and the index of the next threshold rise together, one for each call. Both are saved
  // before OnStarsEarned hears of the star.
  ++level.stars;
  ++level.progressDefinitionsIndex;
  level.Save();
  OnStarsEarned(level.stars);
}

int WGDailyChallengeManager::GetGoldenAppleReward() {
  if (dcRevamp()) return DailyHooks::Get().lastCompletedLevel().goldenCurrency;
  if (!challengeDefinition()) return 0;
  // The list is indexed by the number of stars, so its first entry is for none. With rewards 0, 5
  // and 10, two stars give 10, and three, being past the end, give 0.
  const std::vector<int>& rewards = challengeDefinition()->GoldenRewards;
  const auto stars = static_cast<size_t>(CurrentLevel().stars);
  return stars < rewards.size() ? rewards[stars] : 0;
}

// ---- the history ----

static DateTime InThisMonth(int day) {
  // Days count from 1 and the month begins on day 1, so day 3 is two days after its beginning.
  return WGDailyChallengeManagerHelper::MonthBeginTime().AddDays(day - 1);
}

// Into month and week; how many stars that adds.
int WGDailyChallengeManager::Book(int day, bool morning, int stars) {
  const DateTime date = InThisMonth(day);
  // A day of this month may lie before the current week. It then counts for the month alone, or
  // its stars would help open a gift of the wrong week.
  if (dcRevamp() && date >= WGDailyChallengeManagerHelper::WeekBeginTime())
    WeekHistory.Raise(static_cast<int>(date.dayOfWeek()), morning, stars);
  // Only the month's gain is returned, so that a star entered in both histories is not counted
  // twice.
  return MonthHistory.Raise(day, morning, stars);
}

void WGDailyChallengeManager::UpdateMonthHistory() {
  // Reset first, so that the early return for an invalid challenge does not leave the gain of the
  // level before.
  RecentStarGained = 0;
  if (!IsPlayingValid()) return DailyChallengeGameLevel::EndOtherMonths();  // its price comes back
  const int day = DayPlayed(), stars = CurrentLevel().stars;
  NoteFinished(day, PlayingMorning);
  if (IsToday(day)) {
    DailyChallengeSimplifiedLevel& challenge = TodaysProgress.Challenge(PlayingMorning);
    challenge.done = true;
    // A challenge can be played again, and a worse result must not lower the best one: 3 stars
    // followed by 1 stay 3.
    challenge.stars = std::max(challenge.stars, stars);
    challenge.Save();
  }
  RecentStarGained = Book(day, PlayingMorning, stars);
  // Without a gain nothing below can have changed: no gift, no lifetime stars, no tile and nothing
  // to tell the server.
  if (RecentStarGained == 0) return;
  KeepGifts();
  {
    const Ledger::Once ofLife(
        Concat("stars of ", DailyChallengeGameLevel::ChallengeOf(day, PlayingMorning)));
    // The lifetime total grows by the gain, not by the stars of this round. Going from 1 star to 3
    // adds 2.
    App::Player()->dcStars += RecentStarGained;
    App::Player()->SaveState();
  }

  Json update = Json().Set("stars", stars).Set("day", day);
  const ZooTile* const tile = ZooTilePool::Monthly(MonthHistory.tile);
  // Asked only after Book() has entered the new stars. A tile that is already owned is passed
  // over, so more stars in the same month do not announce it again.
  if (tile && !Holds(monthZooTileCollection, tile) && MonthHistory.stars >= MonthTileStars()) {
    WGDailyChallengeV2Popup::SetNewZooTile(tile);
    OwnMonthTile(tile->name);
    update.Set("current_month_tile", tile->name);
    OnZooTileEarned();
  }
  KeepWon();
  UpdateToSever(update);
}

bool WGDailyChallengeManager::IsMorningChallengePerfectCompletion() const {
  return TodaysProgress.morningChallenge.stars >= REQUIRED_STARS;
}

bool WGDailyChallengeManager::IsEveningChallengePerfectCompletion() const {
  return TodaysProgress.eveningChallenge.stars >= REQUIRED_STARS;
}

// Looks back from yesterday for the latest day that lacks stars in its two halves together, and
// returns the distance as a negative number. If today is the 10th and day 8 is the first such day
// on the way back, the result is -2. Zero means that no earlier day of this month lacks any, as on
// the 1st, when the loop does not run.
int WGDailyChallengeManager::GetMatchingDayDistance() const {
  for (int day = Status.todayOnCalendar - 1; day >= 1; --day) {
    const DailyChallenge_DayProgress best = MonthHistory.Day(day);
    if (best.stars_m + best.stars_e < 2 * REQUIRED_STARS) return day - Status.todayOnCalendar;
  }
  return 0;
}

bool WGDailyChallengeManager::PlayingCurrentWeek() const {
  return IsPlayingValid() &&
         InThisMonth(DayPlayed()) >= WGDailyChallengeManagerHelper::WeekBeginTime();
}

// ---- gifts ----

// In another time zone it may be tomorrow. A later time is a wrong clock's, and would lock all
// gifts until then.
static bool IsToCome(DateTime time) {
  return TrueTime::MendKept(time, DateTimeCheat::Now().AddDays(1));
}

DateTime WGDailyChallengeManager::GiftCollected(std::string_view gift) {
  const DateTime time = Prefs::GetTime(gift);
  // A time that is still to come is read as a default DateTime, so it does not count as a
  // collection.
  return IsToCome(time) ? DateTime() : time;
}

// The later time counts, wherever it comes from.
void WGDailyChallengeManager::NoteGiftCollected(std::string_view gift, DateTime time) {
  if (IsToCome(time) || time <= GiftCollected(gift)) return;
  // The kept prize goes together with the note of its collection, or the lobby could still offer
  // what has been taken. Its id is built from the collection time, so that time must lie in the
  // week or month of the gift.
  Winnings::Remove(KeptGiftId(gift, time));
  Prefs::SetTime(gift, time);
}

bool WGDailyChallengeManager::IsWeekRewardAvailable() const {
  // One collection closes the gift until the next week begins: the last one must lie before the
  // current beginning.
  return WGDailyChallengeManagerHelper::WeekBeginTime() > lastWeekRewardCollected();
}

bool WGDailyChallengeManager::IsMonthRewardAvailable() const {
  return WGDailyChallengeManagerHelper::MonthBeginTime() > lastMonthRewardCollected();
}

static void RefuseGift(std::string_view which) {
  KVQDebug::Log(Concat("Error: trying to collect Daily Challenge ", which,
                       " Reward before it's ready. Aborting."),
                "#FF0000", true);
}

// Stars of a week or month that has ended open no gift of the next.
bool WGDailyChallengeManager::WeekGiftWaits() const {
  // Without Econ the number of stars needed is unknown, and no gift waits.
  return IsWeekRewardAvailable() && historyDay_ >= WGDailyChallengeManagerHelper::WeekBeginTime() &&
         Econ && WeekHistory.stars >= Econ->RequiredWeeklyStars;
}

bool WGDailyChallengeManager::MonthGiftWaits() const {
  return IsMonthRewardAvailable() &&
         historyDay_ >= WGDailyChallengeManagerHelper::MonthBeginTime() && Econ &&
         MonthHistory.stars >= Econ->RequiredMonthlyStars;
}

// Any time within the same week or month gives the same id, which is how keeping, opening and
// collecting a gift find the same prize. For a week, a day whose dayOfWeek() is 3 goes back three
// days; for a month, the day becomes the 1st.
std::string WGDailyChallengeManager::KeptGiftId(std::string_view gift, DateTime time) {
  const DateTime day = time.date();
  const DateTime begin = gift == kWeekGift ? day.AddDays(-static_cast<int>(day.dayOfWeek()))
                                           : DateTime(day.year(), day.month(), 1);
  return Concat(gift, " ", begin.Format("yyyy-MM-dd"));
}

// Whoever does not take them in time gets them by a notice in the lobby.
void WGDailyChallengeManager::KeepGifts() const {
  if (!dcRevamp()) return;
  const auto keep = [](GiftRewardSource source, std::string_view gift, DateTime end) {
    const LXQGiftRewardManager& gifts = LXQGiftRewardManager::Instance();
    const std::string id = KeptGiftId(gift, DateTimeCheat::Now());
    WonPrize prize{.id = id,
                   .wonIn = Localization::Localize("daily_challenge_upper", "DAILY CHALLENGE"),
                   .offeredUntil = Clock::ToUtc(end),
                   .once = id};
    // This runs after every gain of stars, and the gift goes on waiting until it is collected. A
    // prize already known by its id must therefore not be filled and kept again.
    if (Winnings::Knows(id)) return;
    const SameDraw draw(id);
    gifts.AddNextRewards(prize, source);
    Winnings::Keep(prize);
  };
  if (WeekGiftWaits())
    keep(GiftRewardSource::DailyChallenge_WeeklyReward, kWeekGift,
         WGDailyChallengeManagerHelper::WeekBeginTime().AddDays(7));
  if (MonthGiftWaits())
    keep(GiftRewardSource::DailyChallenge_MonthlyReward, kMonthGift,
         WGDailyChallengeManagerHelper::MonthBeginTime().AddMonths(1));
}

// The condition is asked again at the moment of collecting, whatever the caller has shown before.
void WGDailyChallengeManager::CollectWeeklyReward() {
  if (!WeekGiftWaits()) return RefuseGift("Weekly");
  OpenGift(GiftRewardSource::DailyChallenge_WeeklyReward, kWeekGift);
}

void WGDailyChallengeManager::CollectMonthlyReward() {
  if (!MonthGiftWaits()) return RefuseGift("Monthly");
  OpenGift(GiftRewardSource::DailyChallenge_MonthlyReward, kMonthGift);
}

void WGDailyChallengeManager::OpenGift(GiftRewardSource source, std::string_view gift) {
  auto* const popup = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>();
  // Without a popup nothing is marked as paid, so the gift goes on waiting.
  if (!popup) return;
  // A box that is opened after midnight is still the one asked for before.
  const auto markPaid = [this, gift, time = DateTimeCheat::Now()] {
    // The time was taken when the popup was asked for, and the same one goes to the preferences
    // and to the server. The gift's name is held as a view, so callers must pass text that
    // outlives the popup.
    NoteGiftCollected(gift, time);
    OnWeeklyMonthlyRewardCollected();
    UpdateToSever(Json().Set(gift, KVQDateTime::SerializeInvariant(time)));
  };
  popup->Setup(source, {this, markPaid});
  // If KeepGifts() has stored a prize for this week or month, it is kept again with the popup
  // attached. Otherwise the popup has only its source to go by.
  if (const auto kept = Winnings::Find(KeptGiftId(gift, DateTimeCheat::Now())))
    Winnings::Keep(*kept, popup);
}

// ---- zoo tiles ----

void WGDailyChallengeManager::OwnMonthTile(std::string_view name) {
  const ZooTile* const tile = ZooTilePool::Monthly(name);
  // An unknown name is ignored, and so is a tile that is owned already. GetMonthTileName() relies
  // on this: it compares sizes to see whether all are owned.
  if (tile && !Holds(monthZooTileCollection, tile)) monthZooTileCollection.push_back(tile);
}

int WGDailyChallengeManager::MonthTileStars() const {
  // Until Econ is there, the first monthly tile stands in with its own number, so that list must
  // not be empty.
  return Econ ? Econ->RequiredMonthlyStars : ZooTilePool::MonthlyZooTiles.front().requiredStars;
}

std::string WGDailyChallengeManager::GetMonthTileName() const {
  constexpr std::string_view kTile = "dc_month_tile", kMonth = "dc_month_tile_last_saved_time";
  // With every tile owned there is none to choose. This must come before ForMonth(), whose result
  // is used without a test.
  if (monthZooTileCollection.size() == ZooTilePool::MonthlyZooTiles.size()) return "";
  const DateTime month = WGDailyChallengeManagerHelper::MonthBeginTime();
  const std::string stored = Prefs::GetString(kTile);
  // Once chosen, the tile stays the same for the whole month, even if the collection changes
  // meanwhile.
  if (Prefs::GetTime(kMonth) == month) return stored;

  const std::string name(ZooTilePool::ForMonth(month, monthZooTileCollection, stored)->name);
  // Before the server has told which ones are owned, it is only a guess.
  if (!Econ) return name;
  // Name and month belong together: the name is trusted only while the month beside it is the
  // current one.
  Prefs::SetString(kTile, name);
  Prefs::SetTime(kMonth, month);
  return name;
}

WGDailyChallengeManager::Tiles WGDailyChallengeManager::ZooTileCollection() const {
  // Monthly tiles come from the stored collection, while lifetime tiles are worked out from the
  // stars on each call and are not stored anywhere here.
  Tiles owned = monthZooTileCollection;
  for (const ZooTile& tile : ZooTilePool::LifetimeZooTiles)
    if (App::Player()->dcStars >= tile.requiredStars) owned.push_back(&tile);
  std::ranges::sort(owned, {}, &ZooTile::name);
  return owned;
}

// The first tile in the pool's order that asks for more than the player has; it is the nearest
// only while that list rises. With 50 stars and tiles at 25, 50 and 100, it is the one at 100,
// since an equal number already owns its tile.
const ZooTile* WGDailyChallengeManager::GetNextLifetimeTile() {
  for (const ZooTile& tile : ZooTilePool::LifetimeZooTiles)
    if (tile.requiredStars > App::Player()->dcStars) return &tile;
  return nullptr;
}
