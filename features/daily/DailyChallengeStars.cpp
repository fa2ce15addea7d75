/*
 * Books the stars of daily challenges by month and, when revamped, by week, and turns them into
 * zoo tiles and gifts. Win raises the histories, keeps them on the device and then reports to the
 * server. An answer replaces the histories through ReadHistories, which afterwards adds what is
 * still unsent and what only the device remembers. A gift waits once its stars reach the goal in
 * Econ and it was not collected since its week or month began.
 */
#include "features/daily/DailyChallengeStars.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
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
#include "engine/data/Log.h"
#include "features/daily/DailyChallengeProgress.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/zoo/ZooTile.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "words/levels/Lists.h"

#include <algorithm>

bool DailyChallengeStars::dcRevamp() {
  return MetaGame().DailyChallengeRevamped();
}

// The default is worked out at each call, so Week() and Month() follow the clock and may change
// between two calls around midnight.
static DateTime Week(DateTime of = DateTimeCheat::Now()) {
  return WGDailyChallengeManagerHelper::WeekBeginTime(of);
}

static DateTime Month(DateTime of = DateTimeCheat::Now()) {
  return WGDailyChallengeManagerHelper::MonthBeginTime(of);
}

// ---- counting ----

int DailyChallengeStars::Book(int day, bool morning, int stars) {
  // Day 1 is the first itself, hence the - 1. A day of the running week also counts there, under
  // its weekday: a Tuesday goes to 2.
  const DateTime date = Month().AddDays(day - 1);
  if (dcRevamp() && date >= Week())
    WeekHistory.Raise(static_cast<int>(date.dayOfWeek()), morning, stars);
  // Only the month's gain is returned, so a star counted in both histories is not reported twice.
  return MonthHistory.Raise(day, morning, stars);
}

void DailyChallengeStars::Win(int day, bool morning, int stars) {
  RecentStarGained = Book(day, morning, stars);
  // Repeating a challenge without beating its best adds no lifetime stars and sends nothing.
  if (RecentStarGained == 0) return;
  WinForLife(DailyChallengeGameLevel::ChallengeOf(day, morning), RecentStarGained);

  Json update = Json().Set("stars", stars).Set("day", day);
  const ZooTile* const tile = ZooTilePool::Monthly(MonthHistory.tile);
  // Checked after Book, which has just raised MonthHistory.stars. A tile already held is not won
  // again.
  if (tile && !Holds(monthZooTileCollection, tile) && MonthHistory.stars >= MonthTileStars()) {
    WGDailyChallengeV2Popup::SetNewZooTile(tile);
    OwnMonthTile(tile->name);
    update.Set("current_month_tile", tile->name);
    OnZooTileEarned();
  }
  // Kept on the device before it is sent, so the save has the stars whatever becomes of the
  // update.
  KeepWon();
  UpdateToSever(update, morning);
}

void DailyChallengeStars::WinForLife(std::string_view challenge, int stars) {
  const Ledger::Once once(Concat("stars of ", challenge));
  App::Player()->dcStars += stars;
  App::Player()->SaveState();
}

// Week and month are judged apart, since a week may span two months: for histories of Wednesday
// the 31st, Thursday the 1st clears the month but not the week. A history day later than today
// means the clock went back, and clears both.
void DailyChallengeStars::ForgetPastDays() {
  const DateTime today = DateTimeCheat::Today();
  if (historyDay_ < Week() || historyDay_ > today) WeekHistory = {};
  if (historyDay_ < Month() || historyDay_ > today) MonthHistory = {};
}

// ---- what the server knows, and what the save holds ----

bool DailyChallengeStars::ReadHistories(const Json& reply) {
  if (reply.Has("economy")) {
    // Read into a local first, so that an economy that cannot be read leaves the former Econ and
    // the histories untouched.
    std::optional<DailyChallengeEconomy> economy = DailyChallengeEconomy::Read(reply["economy"]);
    if (!economy) {
      Log::Error("WGDailyChallengeManager: the economy cannot be read: ", reply["economy"]);
      return false;
    }
    Econ = std::move(economy);
  } else if (!Econ) {
    Log::Error("WGDailyChallengeManager: Econ is null and we did not get an economy json in the ",
               "response. Aborting UpdateDataFromServer");
    return false;
  }

  historyDay_ = DateTimeCheat::Today();
  const auto read = [&](DailyChallengeHistory& history, std::string_view days,
                        std::string_view gift) {
    history.Read(reply[days]);
    NoteCollected(gift, KVQDateTime::Parse(reply[days][gift].Text(), {}));
  };
  read(MonthHistory, "month_data", kMonthGift);
  if (dcRevamp()) read(WeekHistory, "week_data", kWeekGift);
  monthZooTileCollection.clear();
  for (const Json& name : reply["zoo_tile_data"]["collection"]) OwnMonthTile(name.Text());
  // These two come last, because the reading above has replaced the histories. Unsent updates go
  // first, so that their stars do not count as lacking in the step after.
  AddUnsentUpdates();
  AddWhatServerLacks();
  return true;
}

void DailyChallengeStars::AddUnsentUpdates() {
  for (const Json& update : Orders::AllOpen(kPath)) {
    // An update has only the number of its day, which would land in the present month, so those
    // sent in another month are passed over. One without stars raises nothing, as 0 beats no best.
    // Tiles count from any month.
    if (update["today"].Text().starts_with(DateTimeCheat::Today().Format("yyyy-MM")))
      Book(update["day"].Int(), update["period"].Text() == "m", update["stars"].Int());
    OwnMonthTile(update["current_month_tile"].Text());
  }
}

void DailyChallengeStars::AddWhatServerLacks() {
  const Json won = Prefs::GetJson(kWon);
  const size_t tiles = monthZooTileCollection.size();
  for (const Json& name : won["tiles"]) OwnMonthTile(name.Text());
  // OwnMonthTile drops those already held, so a longer list means the server did not tell of some.
  bool lacks = monthZooTileCollection.size() > tiles;
  for (const auto& [text, best] : won["stars"].Members()) {
    const DateTime day = KVQDateTime::Parse(text, {});
    for (const bool morning : {true, false}) {
      const int stars = best[morning ? "m" : "e"].Int();
      // A day of this month goes through Book, which sees to the week too. One before it can count
      // for the week alone: with the 1st on a Wednesday, Monday the 30th does. Using |= keeps
      // every booking running; a short-circuiting || would skip those after the first gain.
      if (day >= Month() && day < Month().AddMonths(1))
        lacks |= Book(day.day(), morning, stars) > 0;
      else if (dcRevamp() && day >= Week() && day < Month())
        lacks |= WeekHistory.Raise(static_cast<int>(day.dayOfWeek()), morning, stars) > 0;
    }
  }
  // One open update with the whole save is enough, so answers that come before it is sent do not
  // add more.
  const auto tells = [](const Json& update) { return update.Has(kWon); };
  if (lacks && std::ranges::none_of(Orders::AllOpen(kPath), tells))
    UpdateToSever(Json().Set(kWon, won));
}

// All stars of this month and week, by date, and all animals: a server that was put back to a
// backup gets them from here.
void DailyChallengeStars::KeepWon() {
  if (!Econ) return;  // no answer has come yet, and so the histories are not whole
  MonthHistory.tile = GetMonthTileName();
  Json stars = Json::EmptyObject(), tiles = Json::EmptyArray();
  // Turns day numbers into dates. Key 3 is Wednesday in a week that counts from 0, but the 3rd in
  // a month that counts from 1.
  const auto add = [&](const DailyChallengeHistory& history, DateTime first, int firstNumber) {
    for (const auto& [day, best] : history.progress)
      stars.Set(first.AddDays(Json(day).Int() - firstNumber).Format("yyyy-MM-dd"),
                Json().Set("m", best.stars_m).Set("e", best.stars_e));
  };
  add(WeekHistory, Week(), 0);
  // After the week, so that for a date in both the month's stars stand.
  add(MonthHistory, Month(), 1);
  for (const ZooTile* const tile : monthZooTileCollection) tiles.Add(tile->name);
  const Json won = Json().Set("stars", stars).Set("tiles", tiles);
  if (won != Prefs::GetJson(kWon)) Prefs::SetJson(kWon, won);
  if (!dcRevamp()) return;
  // Gifts are looked at here because new stars may just have reached a goal.
  Keep(WeekGift());
  Keep(MonthGift());
}

// ---- gifts ----

DailyChallengeStars::Gift DailyChallengeStars::WeekGift() const {
  // `end` is the first moment of the next week. Without Econ the goal is 0, but that opens
  // nothing, since Waits asks for Econ as well.
  return {
      kWeekGift,         "Weekly",          GiftRewardSource::DailyChallenge_WeeklyReward, Week(),
      Week().AddDays(7), WeekHistory.stars, Econ ? Econ->RequiredWeeklyStars : 0};
}

DailyChallengeStars::Gift DailyChallengeStars::MonthGift() const {
  return {kMonthGift,
          "Monthly",
          GiftRewardSource::DailyChallenge_MonthlyReward,
          Month(),
          Month().AddMonths(1),
          MonthHistory.stars,
          Econ ? Econ->RequiredMonthlyStars : 0};
}

// In another time zone it may be tomorrow. A later time is a wrong clock's, and would lock all
// gifts until then.
static bool IsToCome(DateTime time) {
  return TrueTime::MendKept(time, DateTimeCheat::Now().AddDays(1));
}

static DateTime LastCollected(std::string_view gift) {
  const DateTime time = Prefs::GetTime(gift);
  // A time that cannot be right counts as never collected, so the gift is not locked by it.
  return IsToCome(time) ? DateTime() : time;
}

bool DailyChallengeStars::IsAvailable(const Gift& gift) {
  // Collected on Tuesday, this week's gift is gone, as its Sunday is not later; next Sunday is,
  // and opens the next one.
  return gift.begin > LastCollected(gift.key);
}

// Stars of a week or month that has ended open no gift of the next.
bool DailyChallengeStars::Waits(const Gift& gift) const {
  return IsAvailable(gift) && historyDay_ >= gift.begin && Econ && gift.stars >= gift.goal;
}

// That of the week or month of this time.
std::string DailyChallengeStars::KeptId(std::string_view gift, DateTime time) {
  // Any time within the same week or month gives the same id, so the moment of collecting in
  // NoteCollected and the beginning in Keep name one prize.
  return Concat(gift, " ", (gift == kWeekGift ? Week(time) : Month(time)).Format("yyyy-MM-dd"));
}

// Whoever does not take it in time gets it by a notice in the lobby.
void DailyChallengeStars::Keep(const Gift& gift) const {
  const std::string id = KeptId(gift.key, gift.begin);
  // Called whenever something is won, so a prize already known must not be drawn and filed again.
  if (!Waits(gift) || Winnings::Knows(id)) return;
  WonPrize prize{.id = id,
                 .wonIn = Localization::Localize("daily_challenge_upper", "DAILY CHALLENGE"),
                 .offeredUntil = Clock::ToUtc(gift.end),
                 .once = id};
  const SameDraw draw(id);
  LXQGiftRewardManager::Instance().AddNextRewards(prize, gift.source);
  Winnings::Keep(prize);
}

// The later time counts, wherever it comes from.
void DailyChallengeStars::NoteCollected(std::string_view gift, DateTime time) {
  if (IsToCome(time) || time <= LastCollected(gift)) return;
  // The id comes from the time itself: a collection last month marks last month's prize, not the
  // present one.
  Winnings::MarkHad(KeptId(gift, time));
  Prefs::SetTime(gift, time);
}

void DailyChallengeStars::Collect(const Gift& gift) {
  if (!Waits(gift))
    return KVQDebug::Log(Concat("Error: trying to collect Daily Challenge ", gift.name,
                                " Reward before it's ready. Aborting."),
                         "#FF0000", true);
  auto* const popup = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>();
  // Nothing has been marked yet, so without a popup the gift goes on waiting.
  if (!popup) return;
  // A box that is opened after midnight is still the one asked for before.
  const auto markPaid = [this, key = gift.key, time = DateTimeCheat::Now()] {
    // Noted on the device first, so the gift is no longer available by the time the listeners and
    // the server hear of it.
    NoteCollected(key, time);
    OnWeeklyMonthlyRewardCollected();
    UpdateToSever(Json().Set(key, KVQDateTime::SerializeInvariant(time)));
  };
  const std::string id = KeptId(gift.key, gift.begin);
  popup->Setup(gift.source, {&self(), markPaid}, id);
  if (const auto kept = Winnings::Find(id)) Winnings::Keep(*kept, popup);
}

// ---- zoo tiles ----

void DailyChallengeStars::OwnMonthTile(std::string_view name) {
  const ZooTile* const tile = ZooTilePool::Monthly(name);
  // Names without a tile and tiles already held are passed over, so callers may hand in whatever
  // an update or save contains.
  if (tile && !Holds(monthZooTileCollection, tile)) monthZooTileCollection.push_back(tile);
}

int DailyChallengeStars::MonthTileStars() const {
  return Econ ? Econ->RequiredMonthlyStars : ZooTilePool::MonthlyZooTiles.front().requiredStars;
}

std::string DailyChallengeStars::GetMonthTileName() const {
  constexpr std::string_view kTile = "dc_month_tile", kMonth = "dc_month_tile_last_saved_time";
  if (monthZooTileCollection.size() == ZooTilePool::MonthlyZooTiles.size()) return "";
  const std::string stored = Prefs::GetString(kTile);
  // The choice stands for the whole month, even once the tile is won; choosing anew would then
  // pass over it and set another goal.
  if (Prefs::GetTime(kMonth) == Month()) return stored;

  const std::string name(ZooTilePool::ForMonth(Month(), monthZooTileCollection, stored)->name);
  // Before the server has told which ones are owned, it is only a guess.
  if (!Econ) return name;
  Prefs::SetString(kTile, name);
  // Written after the name, as this time is what makes the stored name count.
  Prefs::SetTime(kMonth, Month());
  return name;
}

DailyChallengeStars::Tiles DailyChallengeStars::ZooTileCollection() const {
  Tiles owned = monthZooTileCollection;
  // Lifetime tiles are worked out from dcStars each time and are not stored in the collection;
  // `owned` is a copy.
  for (const ZooTile& tile : ZooTilePool::LifetimeZooTiles)
    if (App::Player()->dcStars >= tile.requiredStars) owned.push_back(&tile);
  std::ranges::sort(owned, {}, &ZooTile::name);
  return owned;
}

const ZooTile* DailyChallengeStars::GetNextLifetimeTile() {
  // With tiles at 50 and 100 and 50 stars, the first is owned and the second is next: > here is
  // the counterpart of >= above. It is the first such tile in the order of the list, and none once
  // all are reached.
  for (const ZooTile& tile : ZooTilePool::LifetimeZooTiles)
    if (tile.requiredStars > App::Player()->dcStars) return &tile;
  return nullptr;
}
