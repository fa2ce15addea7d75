/*
 * Keeps the time of the last daily bonus and derives the rest from it: whether a box can be
 * picked, what the popup shows and what may follow. Open refreshes the state and shows the popup;
 * the gift of the picked box reports back through HandleCollected, which stores the new time, and
 * GoOnAfter decides whether the popup returns. A watched video stores a pick of its own, separate
 * from the timed one. The state in bonusUIstate is a snapshot, so UpdateUIState has to run after
 * each change and before SourceOfPick is asked.
 */
#include "features/dailybonus/WGDailyBonusManager.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "app/econ/GameEcon.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "device/notifications/WGRecaptureNotifications.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"
#include "features/gifts/GiftHooks.h"
#include "features/moregames/WGMoreGamesManager.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

using enum DailyBonusUIState;
using enum GiftRewardSource;

static constexpr std::string_view kTimeKey = "wg_last_daily_bonus", kVersionKey = "db_ver";
static constexpr std::string_view kBeforeKey = "db_before";         // by their times
static constexpr std::string_view kExtraPickKey = "db_extra_pick";  // when he has watched for it
static const JoinedSetting lastBonus(kTimeKey), formOfItsTime(kVersionKey),
    bonusesBefore(kBeforeKey, JoinedSetting::AllOfBoth), extraPick(kExtraPickKey);
static const SettledIds<CKeystash> takenBefore(kBeforeKey, 10);
static const SettledIds extraPicksTaken("db_extra_picks_taken", 10);

DESCRIBE(WGDailyBonusManager, Component) {}
// It stays, or its countdown would greet the player after each mini-game.
static const GameManager<WGDailyBonusManager> manager(kAllGames, "DailyBonus", 60,
                                                      InMinigames::kStays);

static bool Available() {
  return WGDailyBonusManager::Instance() && WGDailyBonusManager::Instance()->CheckAvailable();
}

static const StartPopup popup(kAllGames, 40, [](Arrival&) {
  if (Available() && WGDailyBonusManager::HasPick() && MetaGame().supportsDailyLoginRewardPopup())
    WGDailyBonusManager::Instance()->TryShowDailyBonus();
});
static const Feature dailyBonus(kAllGames, "dailyBonus",
                                [] {
                                  return MetaGame().supportsDailyLoginRewardPopup()
                                             ? App::getGameEcon()->dbFtuxLevel
                                             : -1;
                                },
                                {.order = 10, .name = LocalizedText("daily_bonus", "Daily Bonus")});

// Later on the day. Who comes a little early for the next bonus is not shown how long he must wait.
static const StartOffer anotherPick(kAllGames, 40, [](Arrival&) {
  const TimeSpan nearly = TimeSpan::FromHours(1);
  // With 12 hours between bonuses and a pick at 08:00, this can come up until 19:00; in the last
  // hour before 20:00 it stays away.
  if (Available() && !WGDailyBonusManager::HasPick() &&
      WGDailyBonusManager::TimeUntilNextBonus() > nearly &&
      WGDailyBonusManager::IsReadyToShowRewardedVideo() &&
      MetaGame().supportsDailyLoginRewardPopup())
    WGDailyBonusManager::Instance()->Open();
});
static const Answer recapture(kAllGames, WGRecaptureNotifications::hooks().dailyBonusAvailable,
                              &Available);
static const Step collected(kAllGames, GiftHooks::Get().collected, 0, [](GiftRewardSource source) {
  // The comparison goes by the order of the enum: a source added before DailyBonusFTUX would be
  // handled here as well.
  if (source <= DailyBonusFTUX && WGDailyBonusManager::Instance())
    WGDailyBonusManager::Instance()->HandleCollected(source);
});

// ---- when ----

static DateTime Store(DateTime time) {
  // Time and version are written together. A new UTC time left under version 2 would be converted
  // from local time once more at the next reading.
  CKeystash::SetTime(kTimeKey, time);
  Prefs::SetInt(kVersionKey, WGDailyBonusManager::DB_Version);
  return time;
}

static TimeSpan BetweenBonuses() {
  // At least one hour, so a knob of 0 neither makes the bonus ready all the time nor leaves
  // IdOfPick dividing by 0.
  return TimeSpan::FromHours(std::max(App::getGameEcon()->dailyBonusHours, 1));
}

// Reading can also write: an old form of the time is converted and a mended one is kept, so the
// next reading starts from the corrected value.
DateTime WGDailyBonusManager::LastCollectTime() {
  const DateTime now = DateTimeCheat::UtcNow(), longAgo = now.AddDays(-2);
  const int version = Prefs::GetInt(kVersionKey, 1);
  // Nothing is stored here, so the absent key still tells HandleCollected that there was no bonus
  // before. Two days back makes the first one ready for any interval up to 48 hours.
  if (!CKeystash::HasKey(kTimeKey)) return longAgo;
  // A time from before version 2 is not read at all; the player starts with a ready bonus.
  if (version < 2) return Store(longAgo);
  DateTime collected = CKeystash::GetTime(kTimeKey, longAgo);
  // Version 2 held local time. Store raises the version, so this happens once.
  if (version == 2) collected = Store(Clock::ToUtc(collected));
  // Each that a clock ahead has brought was the next one, whichever device finds out, and when.
  DateTime next = now;
  // Each time builds on the result of the one before, so the order of the list matters. With 12
  // hours between and now Monday 08:00, an entry of Monday 06:00 gives Monday 18:00. An entry of
  // Wednesday 06:00 then lies ahead, so the earlier Monday 18:00 is used in its place and gives
  // Tuesday 06:00. Text that is not a time is passed over.
  for (const Json& before : takenBefore.All())
    if (DateTime time; FromText(before.Text(), time))
      next = (time > now ? std::min(time, next) : time) + BetweenBonuses();
  // Only a collect time ahead of now is given the computed one to go with it; a time in the past
  // goes alone.
  const bool mended =
      collected > now ? TrueTime::MendKept(collected, next) : TrueTime::MendKept(collected);
  return mended ? Store(collected) : collected;
}

void WGDailyBonusManager::ForceUpdateLastCollectTime(DateTime time) {
  // The player's record gets the same value as the stored setting, and is saved at once.
  App::Player()->last_daily_credits = Store(time);
  App::Player()->SaveState();
}

TimeSpan WGDailyBonusManager::TimeUntilNextBonus() {
  // Collected at 08:00 with 12 hours between, this gives 5 hours at 15:00 and -1 hour at 21:00.
  return LastCollectTime() + BetweenBonuses() - DateTimeCheat::UtcNow();
}

static bool HasExtraPick() {
  const std::string watched = CKeystash::GetString(kExtraPickKey);
  // The time of the watched video serves as the id of its pick. Once it is in the taken list the
  // pick is gone, even if the key is still set or has come back.
  return !watched.empty() && !extraPicksTaken.Has(watched);
}

bool WGDailyBonusManager::HasPick() {
  return isReadyToCollect() || HasExtraPick();
}

// ---- the popup ----

bool WGDailyBonusManager::CheckAvailable() const {
  // A bonus that is not ready still counts until the popup has been opened once in this session.
  // Callers that need a box to pick ask HasPick as well.
  return MetaGame().IsDailyBonusAvailable() && (isReadyToCollect() || !hasSeenThisSession);
}

// For who is short of coins: a pick, or the time until the next one.
static const Door bonus(
    kAllGames, "DailyBonus", [](const Visit&) { WGDailyBonusManager::Instance()->Open(); },
    [](const Visit&) {
      // The opener above uses the instance without a check, so this condition has to hold before
      // it runs.
      return WGDailyBonusManager::Instance() && MetaGame().IsDailyBonusAvailable() &&
             MetaGame().supportsDailyLoginRewardPopup();
    });

// For windows that lead on to the bonus when they close.
static const Door due(
    kAllGames, "DueDailyBonus",
    [](const Visit&) { WGDailyBonusManager::Instance()->ShowDailyBonusPopup(); },
    [](const Visit&) {
      const WGDailyBonusManager* const bonus = WGDailyBonusManager::Instance();
      return bonus && WGDailyBonusManager::HasPick() && bonus->CheckAvailable() &&
             MetaGame().supportsDailyLoginRewardPopup();
    });

static void Redraw(WGDailyBonusManager* sender) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, WGDailyBonusManager::kRedraw);
}

void WGDailyBonusManager::Open() {
  // While the gift of a box stands open, the popup must not come back and offer another.
  if (giftPopup) return;
  // A box left open from the last pick would make the popup ignore taps on the others.
  revealedRewardInfo.reset();
  hasSeenThisSession = true;
  UpdateUIState();
  MetaGame().ShowDailyBonusPopup();
  Redraw(this);  // it may be open already
}

void WGDailyBonusManager::CloseBonusPopup() {
  // The reference is emptied before the window closes, so nothing that runs meanwhile finds it
  // still set.
  KVQWindow::CloseWindow(std::exchange(bonusPopup, nullptr));
}

// A newcomer reads when to come again, and who watches videos for more picks goes on with them. The
// next bonus may have come while the gift stood open.
void WGDailyBonusManager::GoOnAfter(GiftRewardSource source) {
  UpdateUIState();
  // After a regular pick the popup returns only if the next bonus is already due. The first pick
  // and those from videos bring it back in either case.
  if (source != DailyBonusRegular || isReadyToCollect()) MetaGame().ShowDailyBonusPopup();
}

void WGDailyBonusManager::UpdateUIState() {
  const bool first = MetaGame().IsDailyBonusFtuxAvailable();
  // The timed bonus goes before a pick from a video. That one stays stored and is offered once the
  // bonus is taken.
  if (isReadyToCollect()) {
    bonusUIstate = first ? FTUX_SHOW : DEFAULT;
  } else if (HasExtraPick()) {
    bonusUIstate = EXTRA_REWARD;
  } else {
    // For a newcomer the text on when to return wins, even if a video could be offered.
    bonusUIstate = first                          ? FTUX_REWARD
                   : IsReadyToShowRewardedVideo() ? PICK_ANOTHER
                                                  : FORCE_CONTINUE;
  }
  // With a new pick to make, the box opened last time is closed again. While its gift is still up
  // it stays, since it shows what was just picked.
  if (SourceOfPick() && !giftPopup) revealedRewardInfo.reset();
}

std::optional<GiftRewardSource> WGDailyBonusManager::SourceOfPick() const {
  if (bonusUIstate == FTUX_SHOW) return DailyBonusFTUX;
  if (bonusUIstate == EXTRA_REWARD) return DailyBonusPickAnother;
  if (bonusUIstate == DEFAULT) return DailyBonusRegular;
  return std::nullopt;
}

// ---- collecting ----

std::string WGDailyBonusManager::IdOfPick(GiftRewardSource source) {
  // The stored time makes each watched video a pick of its own. HandleCollected deletes that key,
  // so the id has to be asked for before.
  if (source == DailyBonusPickAnother)
    return Concat("extra pick ", CKeystash::GetString(kExtraPickKey));
  // Two on one device never lie in the same stretch of that length, so neither is taken for the
  // other, though both may be of one day.
  const auto stretch = static_cast<int64_t>(BetweenBonuses().totalSeconds());
  // 12 hours are 43200 seconds: a time of 1000000 falls in stretch 23, and one 43200 seconds later
  // in stretch 24.
  return Concat("daily bonus ", DateTimeCheat::UtcNow().unixSeconds() / stretch);
}

void WGDailyBonusManager::HandleCollected(GiftRewardSource source) {
  if (source == DailyBonusPickAnother) {
    // Noted as taken before the key goes, since the id is read from that key.
    extraPicksTaken.Add(CKeystash::GetString(kExtraPickKey));
    CKeystash::DeleteKey(kExtraPickKey);
  } else if (isReadyToCollect()) {
    WGFreeHintPopup::dailyCollected = true;
    // The old time joins the list before the new one overwrites it, for LastCollectTime to count
    // from. A first bonus has no earlier time to note.
    if (CKeystash::HasKey(kTimeKey)) takenBefore.Add(ToText(LastCollectTime()));
    // From here on isReadyToCollect is false, so a second report of the same bonus only refreshes
    // the state.
    ForceUpdateLastCollectTime(DateTimeCheat::UtcNow());
    WGGenericNotificationsManager::SendDailyBonusNotification();
    // Left for TakeTurnAfterPick, which lets one offer follow. Picks from videos do not set it.
    justCollectedReward = true;
    App::Tracker()->track(Events::DAILY_BONUS);
  }
  UpdateUIState();
}

int WGDailyBonusManager::GetReward() const {
  const GameEcon& econ = *App::getGameEcon();
  if (MetaGame().IsDailyBonusFtuxAvailable() || econ.dailyBonusTiers.empty()) return econ.dbFtuxCr;
  // A bonus that is not ready means the pick came from a video. The amount therefore has to be
  // drawn before HandleCollected stores the new time, or the day's pick would be paid from the
  // video list.
  if (!isReadyToCollect())
    return econ.dailyBonusVideoRewards.empty() ? econ.dbFtuxCr
                                               : Random().Pick(econ.dailyBonusVideoRewards);
  GiftRewardData::Tiers tiers;
  for (const auto& [place, tier] : econ.dailyBonusTiers) tiers.push_back(tier);
  const int coins = GiftRewardData::DrawFromTiers(tiers, App::Player()->credits());
  // A draw of 0 or less falls back to the newcomer's amount, so a box is not empty for want of a
  // fitting tier.
  return coins > 0 ? coins : econ.dbFtuxCr;
}

// ---- one more for a video ----

bool WGDailyBonusManager::IsReadyToShowRewardedVideo() {
  return RewardedVideo::Offered();
}

bool WGDailyBonusManager::ShowVideo() {
  ApplovinMaxPlugin* const ads = ApplovinMaxPlugin::Instance();
  // An ad that is already on the screen passes too, though no further video may be loaded.
  if (!ads || !(ads->showingAd() || ads->IsVideoAvailable())) {
    // Nothing is paid on this path. The popup closes, and the button of the message calls
    // ShowVideo again.
    ShowInternetRequiredPopup();
    UpdateUIState();
    CloseBonusPopup();
    return false;
  }
  // The pick lies in the stored key and not in the popup, so it survives if the popup is closed or
  // the game ends before the box is chosen.
  RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_popup_auto,
                       .pay = [] { CKeystash::SetTime(kExtraPickKey, Clock::utcNow()); },
                       .told = {this, &WGDailyBonusManager::OnVideoResponse}});
  return true;
}

void WGDailyBonusManager::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::Watched) Open();  // after a second try it is not open
}

void WGDailyBonusManager::ShowInternetRequiredPopup() {
  auto* const message = MetaGame().ShowNext<WGMessagePopup>();
  if (!message) return;
  message->SetupMessage(
      Localization::Localize("no_video_upper", "NO VIDEO AVAILABLE"),
      Localization::Localize("video_unavailable_explanation", "No Rewarded Video Available."),
      {true, false}, {Localization::Localize("try_again_upper", "TRY AGAIN")}, true,
      {{this, &WGDailyBonusManager::ShowVideo}}, -1, "credits");
}

// ---- afterwards ----

static bool LevelMet(int level) {
  return GameEcon::IsEnabledAndLevelMet(App::Player()->level(), level);
}

static bool OffersFreeCoins() {
  return App::Player()->total_purchased <= 0 &&
         LevelMet(App::getGameEcon()->freeHintPostDailyBonus) &&
         !AdsManager::Instance()->rewardVideoCapReached() && NetworkConnectivityPinger::Connected();
}

static bool OffersTicket() {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets || !MetaGame().supportsSubscriptions()) return false;
  // Without the golden ticket, either one on offer is enough. With it, only the silver one is left
  // to promote, from its own level on.
  if (!tickets->hasSubscription(SubScriptionType::GOLDEN_TICKET))
    return tickets->isOffered(SubScriptionType::GOLDEN_TICKET) ||
           tickets->isOffered(SubScriptionType::SILVER_TICKET);
  return !tickets->hasSubscription(SubScriptionType::SILVER_TICKET) &&
         LevelMet(App::getGameEcon()->subscriptionPromoPostDailyBonusLevel);
}

bool WGDailyBonusManager::TakeTurnAfterPick() {
  // The flag is cleared before the newcomer check counts, so a newcomer's first pick uses up its
  // turn without an offer following.
  return std::exchange(justCollectedReward, false) && !MetaGame().IsDailyBonusFtuxAvailable();
}

static bool FollowsPick() {
  return WGDailyBonusManager::Instance() && WGDailyBonusManager::Instance()->TakeTurnAfterPick();
}

static const StartOffer freeCoins(kAllGames, 41, [](Arrival&) {
  // FollowsPick comes last because asking it spends the turn. Asked first, an offer that cannot be
  // shown would take the turn from the others. The two below keep the same order.
  if (OffersFreeCoins() && FollowsPick()) WGDailyBonusManager::ShowFreeHintPopup();
});
static const StartRequest moreGames(kAllGames, 42, [](Arrival&) {
  if (WGMoreGamesManager::Instance() && WGMoreGamesManager::ReadyToShowInBonusFlow() &&
      FollowsPick())
    WGMoreGamesManager::ShowPopupDuringBonusCollectFlow();
});
static const StartOffer ticket(kAllGames, 220, [](Arrival&) {
  if (OffersTicket() && FollowsPick()) WGDailyBonusManager::ShowSubPopup();
});

void WGDailyBonusManager::ShowFreeHintPopup() {
  // The turn is already spent here, so if no popup can be shown, no other offer takes its place
  // for this pick.
  if (auto* const offer = MetaGame().ShowNext<WGFreeHintPopup>())
    offer->InitWithTag(HeyZapAdTag::rewarded_popup_auto, Events::AD_SEEN_REW_VID_DB, VideoPays()());
}

void WGDailyBonusManager::ShowSubPopup() {
  using enum TrackerPurchasePoints;
  using enum SubScriptionType;
  // OffersTicket has already made sure that the manager exists; another caller would have to do
  // the same.
  const bool silver = WGSubscriptionManager::Instance()->silverTicketUnlocked();
  WGSubscriptionPopup::Offer(silver ? ST_Promo_Popup_Daily_Bonus : GT_Promo_Popup_Daily_Bonus,
                             {.ticket = silver ? SILVER_TICKET : GOLDEN_TICKET, .showNext = true});
}
