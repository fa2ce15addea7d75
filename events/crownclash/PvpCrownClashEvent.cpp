/*
 * Keeps the record of one race, a Json saved under kRecord, from its first draw to its payment.
 * Init reads the settings, then loads the record or invents a rival. Apples raise
 * _membershipCrowns while online; the rival's crowns follow from the drawn days and the time.
 * After the end, CheckCalculateReward stores "reward", and CollectReward adds "rewarded" and pays.
 * These two keys tell whether a result is unsettled, waiting or done, and an empty record means
 * that the player has no race.
 */
#include "events/crownclash/PvpCrownClashEvent.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/EventProgression.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/crownclash/EventListItemContentCCPvP.h"
#include "events/crownclash/PvPCrownClashPopup.h"
#include "events/crownclash/RivalDays.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/RunResult.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/contests/ContestText.h"
#include "social/identity/SocialManager.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

using KVQ::Social::SocialManager;
DESCRIBE(PvpCrownClashEvent, WGEventHandler) {}
static const LiveEvent<PvpCrownClashEvent> clash(kAllGames.Except(GameId::Saywheel),
                                                 {.type = PvpCrownClashEvent::kType,
                                                  .trackingName = "ApplePicking",
                                                  .picture = "events/crownclash/basket-apple",
                                                  .color = "#58ab4e",
                                                  .row = EventRow<EventListItemContentCCPvP>});

static constexpr std::string_view kRecord = "ccPvpData";
static constexpr int kMostCrowns = 999'999;

// ---- the run ----

void PvpCrownClashEvent::Init(const EventRecord& record) {
  if (hasInit) return;
  WGEventHandler::Init(record);
  // Must precede CheckData, which may draw a rival from the score limits read here.
  ParseEventData();
  CheckData();
  hasInit = true;
  hasInitLevel = SceneDictator::IsInGameScene();
}

static void ReadScore(const Json& value, int& score, std::string_view which) {
  // A missing score keeps the built-in one, while an unreadable one becomes 0.
  if (value.IsNull() || FromText(value.Text(), score)) return;
  score = 0;
  Log::Warning("unable to parse ai ", which, " score");
}

static void ReadTable(const EventData& amounts, PrizeTable& table) {
  // Without amounts the built-in table stays; otherwise it is emptied first, so that no old rows
  // mix with the new ones.
  if (!amounts) return;
  table = {};
  table.Append(amounts.json());
}

void PvpCrownClashEvent::ParseEventData() {
  if (CompanyDevices::CompanyDevice()) Log::Info(myEvent->eventData.WritePretty());
  const EventData economy = EventData::Economy(*myEvent);
  if (!economy) return Log::Warning("no Crown Clash pvp econ values found");
  ReadScore(economy.json()["ai_min"], aiMinScore, "min");
  ReadScore(economy.json()["ai_max"], aiMaxScore, "max");
  ReadTable(economy["coins"], eventCoinRewards);
  ReadTable(economy["golden"], eventAppleRewards);
}

void PvpCrownClashEvent::CheckData() {
  // Has to come before the read below, which takes whatever record it finds for that of this run.
  EventProgression::ChangeRun({std::string(kRecord)}, CKeystash::GetJson(kRecord)["id"].Text(),
                              ToText(myEvent->id));
  const Json kept = CKeystash::GetJson(kRecord);
  if (!kept.IsNull()) {
    thisEventData = kept;
    _membershipCrowns = std::clamp(kept["playerCrowns"].Int(), 0, kMostCrowns);
    if (!IsEventExpired()) ForgetResult();
    return;
  }
  // Whoever first arrives after the end gets no record, and EventCompleted then reports true.
  if (!IsEventExpired()) GenerateNewEventData();
}

// Not the player's own: the two stand side by side.
static int DrawRivalsAvatar() {
  int avatar = SocialManager::GetRandomAvatarID();
  // Gives up after 20 more draws, so the loop ends even if no other avatar turns up.
  for (int tries = 0; avatar == SocialManager::AvatarID() && tries < 20; ++tries)
    avatar = SocialManager::GetRandomAvatarID();
  return avatar;
}

// The same on each of the player's devices.
void PvpCrownClashEvent::GenerateNewEventData() {
  const SameDraw draw(Concat("rival of ", myEvent->id));
  const int least = std::clamp(aiMinScore, 0, kMostCrowns);
  // The upper limit is excluded: with 375 and 500 the draw adds 0 to 124, giving 375 to 499.
  const int total = least + Random().Below(std::clamp(aiMaxScore, 0, kMostCrowns) - least);
  // A run shorter than a day still counts as one day.
  const int days = std::clamp((myEvent->timeEnd - myEvent->timeStart).days(), 1, 366);
  thisEventData = Json()
                      .Set("name", SocialManager::GetRandomProfileName())
                      .Set("oppAvatar", DrawRivalsAvatar())
                      .Set("dayData", RivalDays::Draw(total, days).Write())
                      .Set("playerCrowns", 0)
                      .Set("id", myEvent->id)
                      .Set("startTime", ToText(DateTimeCheat::UtcNow()));
  // Works only once the record is filled, because it reads the drawn days and the start time from
  // there. The stored score then stands for the rival from the end of the run on.
  const int final = getOpponentCrowns(myEvent->timeEnd);
  thisEventData.Set("finalScore", final);
  // With no hour left the rival would lose to a player who never played.
  if (final == 0 && GetTimeLeft() < TimeSpan::FromDays(1)) thisEventData = {};
  SavePlayerData();
}

void PvpCrownClashEvent::SavePlayerData() {
  // An empty record is never written, so a player without a race leaves nothing behind here.
  if (thisEventData.empty()) return;
  // The running count lives in the member and enters the record only here, so a change to it lasts
  // only if this method follows.
  thisEventData.Set("playerCrowns", _membershipCrowns);
  CKeystash::SetJson(kRecord, thisEventData);
}

bool PvpCrownClashEvent::EventCompleted() {
  // The last test also settles a run that has ended, through IsRewardReadyToCollect.
  return App::Player()->isHacker || thisEventData.empty() || thisEventData.Has("rewarded") ||
         (IsEventExpired() && !IsRewardReadyToCollect());
}

// ---- crowns ----

std::string PvpCrownClashEvent::playerName() const {
  return SocialManager::ProfileName();
}

int PvpCrownClashEvent::playerSprite() const {
  return SocialManager::AvatarID();
}

int PvpCrownClashEvent::getOpponentCrowns() {
  // After the end the stored score counts, online or not, so the display agrees with the one that
  // Outcome compares.
  if (IsEventExpired()) return thisEventData["finalScore"].Int();
  if (NetworkConnectivityPinger::Connected())
    lastKnownCrowns = getOpponentCrowns(DateTimeCheat::UtcNow());
  return lastKnownCrowns;
}

int PvpCrownClashEvent::getOpponentCrowns(DateTime time) const {
  // Also covers an empty record.
  if (!thisEventData.Has("startTime")) return 0;
  return RivalDays::CrownsAt(
      Json::Parse(thisEventData["dayData"].Text()).value_or(Json()), myEvent->timeStart,
      myEvent->timeEnd,
      KVQDateTime::Parse(thisEventData["startTime"].Text(), DateTimeCheat::UtcNow()), time);
}

std::string PvpCrownClashEvent::CrownText(int crowns) {
  if (crowns < 1000) return ToText(crowns);
  // Rounds to hundredths of a thousand in whole numbers: 1234 gives 123 and so 1.23, 1499 gives
  // 150 and so 1.5. The wider type keeps the added 5 from overflowing.
  const double thousands = static_cast<double>((int64_t{crowns} + 5) / 10) / 100;
  return Concat(InPlayersLanguage(ToText(thousands)), "K");
}

bool PvpCrownClashEvent::CanEngageWithEvent() {
  // While the run is on, this also removes a leftover "rewarded", which would otherwise shut the
  // player out below.
  CheckCalculateReward();
  return !App::Player()->isHacker && !IsEventExpired() && !thisEventData.Has("rewarded");
}

void PvpCrownClashEvent::OnAppleAwarded(int apples) {
  if (apples <= 0 || !CanEngageWithEvent()) return;
  CollectApples(apples);
  UpdateProgress();
}

void PvpCrownClashEvent::CollectApples(int apples) {
  // Apples picked offline are not kept for later.
  if (NetworkConnectivityPinger::Connected()) AddHackedCrowns(apples);
}

void PvpCrownClashEvent::AddHackedCrowns(int crowns) {
  // Adds in 64 bits, so that a huge amount is capped instead of overflowing; a negative one stops
  // at 0.
  _membershipCrowns = std::clamp<int64_t>(int64_t{_membershipCrowns} + crowns, 0, kMostCrowns);
  SavePlayerData();
}

// ---- the result ----

bool PvpCrownClashEvent::IsUnpaid() const {
  // The record must exist in the saved data as well as in memory.
  return !thisEventData.empty() && !thisEventData.Has("rewarded") && CKeystash::HasKey(kRecord);
}

// A clock that was ahead may have ended the run.
void PvpCrownClashEvent::ForgetResult() {
  for (const char* const settled : {"reward", "rewarded"}) thisEventData.Remove(settled);
}

// Called from many hooks, so it must bear repetition: before the end it clears any result, and
// after it a stored result stays as it is.
void PvpCrownClashEvent::CheckCalculateReward() {
  if (!IsEventExpired()) return ForgetResult();
  if (!IsUnpaid() || thisEventData.Has("reward")) return;
  // Stored before the announcement, because OfferResult calls CheckCalculateReward again, which
  // then returns at once instead of announcing anew.
  thisEventData.Set("reward", Outcome());
  StartPopups::TellOnceFree({this, &PvpCrownClashEvent::OfferResult});
}

// A tie wins. With the built-in tables, 480 against 450 makes a pool of 930, which reaches "750":
// 250 coins and 70 golden. With 449 against 450 both amounts are 0.
Json PvpCrownClashEvent::Outcome() const {
  int coins = 0, golden = 0;
  if (const int rival = thisEventData["finalScore"].Int(); _membershipCrowns >= rival) {
    const std::string row = eventCoinRewards.Reached(int64_t{_membershipCrowns} + rival);
    if (!eventCoinRewards.Find(row)) Log::Warning("The crown clash has no prize for its pool.");
    coins = eventCoinRewards.AmountAt(row);
    // The coin table chooses the row; if it has none for the pool, no golden ones are given
    // either.
    golden = eventCoinRewards.Find(row) ? eventAppleRewards.AmountAt(row) : 0;
  }
  return Json().Set("coins", coins).Set("golden", golden);
}

// The rival's score is fixed from the beginning, so the result is known whenever the player has
// picked his last apple.
WonPrize PvpCrownClashEvent::Owes() {
  WonPrize prize{.source = "ApplePicking", .once = RunResult::Once(run)};
  if (!IsUnpaid() || App::Player()->isHacker) return prize;
  // A stored result goes before a fresh calculation; until there is one, the amounts follow the
  // crowns as they stand, even before the end.
  const Json reward = thisEventData.Has("reward") ? thisEventData["reward"] : Outcome();
  prize.Add("credits", reward["coins"].Int());
  prize.Add("golden_plain", reward["golden"].Int());
  return RunResult::StillDue(prize);
}

bool PvpCrownClashEvent::canCollectReward() const {
  // Only looks and settles nothing; IsRewardReadyToCollect is the one that settles first.
  return IsEventExpired() && IsUnpaid() && thisEventData.Has("reward");
}

Json PvpCrownClashEvent::rewardData() const {
  return canCollectReward() ? thisEventData["reward"] : Json();
}

bool PvpCrownClashEvent::IsRewardReadyToCollect() {
  if (!hasInit) return false;
  CheckCalculateReward();
  return canCollectReward();
}

void PvpCrownClashEvent::CollectReward() {
  if (!canCollectReward()) return;
  // Taken before the mark, since Owes returns an empty prize once "rewarded" is set.
  const WonPrize prize = Owes();
  // Set before paying, so that a call back into this event during the payment finds nothing left
  // to collect.
  thisEventData.Set("rewarded", true);
  Winnings::Pay(prize);
  SavePlayerData();
  UpdateProgress();
}

// ---- its window and row ----

void PvpCrownClashEvent::SetWindowSeen() {
  if (thisEventData.empty()) return;
  // Any opening of the window counts, also by button, and spares the player the prompt in
  // OnGameSceneInit.
  thisEventData.Set("eventPrompted", true);
  SavePlayerData();
}

// At each arrival: the window may have gone with the scene in which it waited.
void PvpCrownClashEvent::OfferResult() {
  CheckCalculateReward();
  if (canCollectReward()) ShowPopup(false);
}

void PvpCrownClashEvent::OnGameSceneInit() {
  if (!hasInit) return;
  OfferResult();
  hasInitLevel = true;
  // In a game scene the window opens by itself only until it has been seen once in this run.
  if (SceneDictator::IsInGameScene() && !thisEventData.empty() &&
      !thisEventData.Has("eventPrompted") && IsItsDay())
    ShowPopup(false);
}

void PvpCrownClashEvent::OnMenuLoaded() {
  if (!hasInit) return;
  SavePlayerData();
  OfferResult();
}

void PvpCrownClashEvent::ShowPopup(bool fromGameButton) {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<PvPCrownClashPopup>())
    popup->SetUpWindow(fromGameButton);
}

// What is picked is what the game collects.
static std::string_view Picked() {
  const std::string currency = MetaGame().GetSpecialCurrencyLocalizationKey();
  return currency == "acorns_meta" ? "acorn" : currency == "stars_meta" ? "star" : "apple";
}

SpriteRef PvpCrownClashEvent::GetEventIcon() {
  return Sprites::Get(Concat("events/crownclash/basket-", Picked()));
}

std::string PvpCrownClashEvent::GetEventDisplayName() {
  return Picked() == "apple"
             ? Localization::Localize("apple_picking_upper", "APPLE PICKING")
             : ToUpper(Localization::Localize("currency_picking_upper", "#currency_s PICKING"));
}

std::optional<EventProgress> PvpCrownClashEvent::GetRowBar() {
  // The text stays empty because the row writes both crown counts itself.
  return EventProgress{ShareOfBar(_membershipCrowns, getOpponentCrowns()), ""};
}

std::string PvpCrownClashEvent::GetHackPanelEventData() {
  return Concat(thisEventData.WritePretty(), "\n", myEvent->eventDataJson);
}
