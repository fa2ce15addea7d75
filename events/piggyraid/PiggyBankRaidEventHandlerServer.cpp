// What the piggy bank raid tells the server, and what it believes of the answers.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/timing/TrueTime.h"
#include "common/RandomSet.h"
#include "engine/data/Random.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/kit/EventData.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "net/Logger.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "social/identity/SocialManager.h"

#include <algorithm>

using KVQ::Social::SocialManager;

// One mark serves whichever run is on, since the key holds no event id and lies outside the
// progress record.
static constexpr std::string_view kNewsMarkKey = "lxq_news_lastproc_ts";

static std::string_view GetPlatformId() {
  return "a";
}

// Each call builds a new object, so callers can add their own fields to it without touching
// another request.
static Json WhoAsks() {
  const Player& player = *App::Player();
  return Json()
      .Set("bucket", player.playerBucket)
      .Set("user_id", player.id)
      .Set("p", GetPlatformId());
}

// ---- the player's own bank ----

void PiggyBankRaidEventHandler::UpdateProgressToServer() {
  progressData.Report();
}

// The server only lowers the coins, for raids, and only raises the level, for other devices.
void PiggyBankRaidEventHandler::ParsePlayerProgressFromServer(const Json& eventData) {
  if (!eventData.IsObject()) return;
  if (CompanyDevices::CompanyDevice()) {
    debugLastPayLoad = Json::EmptyObject();
    for (const char* key : {"coins", "progress"})
      if (eventData.Has(key)) debugLastPayLoad.Set(key, eventData[key]);
  }
  // This has to come first. A mark that lies ahead would make ProcessRaidNews skip real raids as
  // already seen, and the coins given back here must be in the bank before TakeServerCoins
  // compares.
  TakeBackTheFuture();
  const EventData data(eventData), progress = data["progress"];
  // Coins are taken before the news, so that the bank reported with each tracked raid is the one
  // after the server's value.
  if (Decimal coins; data.Read("coins", coins)) TakeServerCoins(coins);
  ProcessRaidNews(PiggyBankRaidNewsArticle::ListOf(progress["news"].json()));
  // Without a level in the answer the default is our own, and nothing changes. With level 3 here,
  // a 2 from the server leaves 3 and a 4 makes it 4.
  int& level = progressData.player.bankLevel;
  level = std::max(level, progress.Get("level", level));
}

// Raids at a time that lies ahead again never were.
void PiggyBankRaidEventHandler::TakeBackTheFuture() {
  // A minute of leeway keeps raids whose time is just slightly ahead of this clock.
  const DateTime latest = DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(1);
  DateTime mark = GetLastProcessedNewsTimestamp();
  if (!TrueTime::MendKept(mark, latest)) return;
  SetLastProcessedNewsTimestamp(mark);
  // The predicate also gives back the coins, which works because erase_if asks once for each
  // element. With 300 in the bank and a raid of 50 dated tomorrow, the bank goes to 350 and the
  // raid leaves the list.
  std::erase_if(progressData.raidNewsList, [&](const PiggyBankRaidNewsArticle& raid) {
    if (raid.time > latest) progressData.player.coins += raid.coins;
    return raid.time > latest;
  });
}

// The same data come here again after every upload of any event. Less than the bank holds means a
// raid only when the server knows of all the loot.
void PiggyBankRaidEventHandler::TakeServerCoins(const Decimal& coins) {
  const Decimal before = PiggyBankCoins();
  // While a report for this event waits, the server may not know of loot that is already here, and
  // its lower number would look like a raid.
  if (coins == before || coins == supersededCoins_ || GameEventsManager::reportWaits(myEvent->id))
    return;
  // The result stays between zero and what the bank held. From 500, a server value of 420 gives
  // 420, 600 leaves 500, and -10 gives 0.
  progressData.player.coins = std::max(std::min(before, coins), Decimal());
  AddToCoinLog(Format("Value '{0}' from server, final coins: {1} (Was: {2})", coins,
                      PiggyBankCoins(), before));
}

void PiggyBankRaidEventHandler::ProcessRaidNews(std::vector<PiggyBankRaidNewsArticle> news) {
  if (news.empty()) return;
  // Sorted oldest first, the articles can be appended to raidNewsList in its order, and back() is
  // the newest.
  std::ranges::stable_sort(news, {}, &PiggyBankRaidNewsArticle::time);
  const DateTime mark = GetLastProcessedNewsTimestamp();
  for (const PiggyBankRaidNewsArticle& article : news) {
    // An article of exactly the mark's time counts as seen. With the mark at 10:00 and news of
    // 9:50, 10:00 and 10:05, the last one alone is added, and the mark moves to 10:05.
    if (article.time <= mark) continue;
    progressData.raidNewsList.push_back(article);
    // Such a raid still shows in the history; it is just not tracked.
    if (article.senderUserId.empty() || Contains(article.senderUserId, "dummy")) continue;
    App::Tracker()->track(Events::RAIDED, Json()
                                              .Set("Amount", article.coins)
                                              .Set("Current Piggy Bank", PiggyBankCoins())
                                              .Set("Raider ID", article.senderUserId));
  }
  SetLastProcessedNewsTimestamp(news.back().time);
}

// Reads the text that SetLastProcessedNewsTimestamp writes with ToText, so the two have to change
// together.
DateTime PiggyBankRaidEventHandler::GetLastProcessedNewsTimestamp() {
  DateTime mark;
  FromText(Prefs::GetJson(kNewsMarkKey).Text(), mark);
  return mark;
}

void PiggyBankRaidEventHandler::SetLastProcessedNewsTimestamp(DateTime time) {
  Prefs::SetJson(kNewsMarkKey, ToText(time));
}

// ---- the banks of others ----

void PiggyBankRaidEventHandler::RetrieveRaidPool() {
  // The pool holds a made-up opponent until the answer comes, and keeps it if the answer has no
  // array. An empty array empties the pool, which DrawOpponent covers.
  cachedOpponentPool = {CreateRandomDummyOpponent()};
  const auto takePool = [this](const Json& answer) {
    if (!answer["pool"].IsArray()) return;
    cachedOpponentPool.clear();
    for (const Json& entry : answer["pool"]) cachedOpponentPool.emplace_back().Decode(entry);
  };
  GameEventsManager::Instance()->GetCustomData(
      myEvent->id, "raid_pool", WhoAsks().Set("coins", PiggyBankCoins()), {this, takePool});
}

// Filters a copy at each draw, so the pool itself stays as it came.
PiggyBankRaidEventHandler::Profile PiggyBankRaidEventHandler::DrawOpponent() const {
  std::vector<Profile> worthwhile = cachedOpponentPool;
  std::erase_if(worthwhile,
                [this](const Profile& other) { return other.coins < econ.minimumRaidableCoins; });
  return worthwhile.empty() ? CreateRandomDummyOpponent() : Random().Pick(worthwhile);
}

PiggyBankRaidEventHandler::Profile PiggyBankRaidEventHandler::CreateRandomDummyOpponent() const {
  RandomSet levels;
  for (const auto& [level, weight] : econ.fakeOpponentBankLevelWeights)
    if (level <= PiggyBankLevel() + 1 && weight > 0 && econ.bankMaxCoins.contains(level))
      levels.add(level, static_cast<float>(weight));

  Profile opponent;
  opponent.userId = "dummyId";
  opponent.avatarId = SocialManager::GetRandomAvatarID();
  opponent.name = SocialManager::GetRandomProfileName();
  opponent.isDummyAccount = true;
  // With no candidate the level is 1, so bankMaxCoins must have an entry for level 1.
  opponent.bankLevel = levels.count() > 0 ? levels.roll() : 1;
  opponent.coins = GenerateRandomRaidableCoins(econ.bankMaxCoins.at(opponent.bankLevel));
  return opponent;
}

Decimal PiggyBankRaidEventHandler::GenerateRandomRaidableCoins(const Decimal& upTo) const {
  constexpr int kStep = 20;
  const int least = econ.minimumRaidableCoins.ToInt();
  const int drawn = Random().FromTo(least, std::max(least, upTo.ToInt()));
  // Integer division rounds down to whole steps above the minimum. With a minimum of 100, a draw
  // of 157 gives 100 + 57 / 20 * 20 = 140. A cap below the minimum gives the minimum.
  return econ.minimumRaidableCoins + (drawn - least) / kStep * kStep;
}

void PiggyBankRaidEventHandler::SendRaidResultToServer(const Decimal& stolen) {
  // This also stops profiles without a user id, so receiver_id below is not empty.
  if (!currentOpponent || currentOpponent->IsDummyAccount()) {
    if (Logger::GameEvents)
      Logger::Warn(Format(
          "[RaidEvent] Raid result of {0} coins not sent as opponent isn't real/valid.", stolen));
    return;
  }
  GameEventsManager::Instance()->PostCustomData(
      myEvent->id, "raid",
      WhoAsks().Set("receiver_id", currentOpponent->userId).Set("coins", stolen));
}
