/*
 * Decides when made-up rivals strike the player, carries the blows out on his state and reports
 * them. There are two plans: a single blow in memory for the time in play, and a stored list with
 * notifications for the time away. CatchUp settles what an absence has brought and then renews
 * both. A blow passes through Execute to the method for its action, and Report stores the article,
 * saves the player and shows the news or keeps it for later. The same rules are asked when
 * planning and again when striking.
 */
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Deeds.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/TrueTime.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/rivals/LDQRaidAttackFlyout.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/store/SmallPopups.h"
#include "net/ServerHandler.h"

#include <algorithm>

namespace Larderlux {

using enum LDQOffensiveAction;
// Both must outlast the app's run: the first tells how long the player was away, the second what
// was planned for that time.
static constexpr std::string_view kLastActive = "LDQ_PlayerActiveTimer",
                                  kPlan = "LDQ_OffensiveActions";

static DateTime Now() {
  return DateTimeCheat::UtcNow();
}

// ---- the rules; each gives what speaks against a blow ----

static std::string AgainstAttack(int planned, int plannedBlocks) {
  const LDQPlayer& me = Me();
  const LDQRestaurantManager& restaurant = *LDQRestaurantManager::Instance();
  // The reasons are gathered instead of stopping at the first, because the debug page lists them
  // all. A blow is allowed when the text stays empty.
  std::string reasons;
  if (!LDQManager::IsGameStartFtuxFinished()) reasons += "Hasn't completed the game start FTUX\n";
  // On the first two levels only an attack that a shield will stop is allowed. With one shield the
  // first is (1 <= 0 is false), but not a second after one planned block (1 <= 1).
  if (me.level() <= 2 && me.shields <= plannedBlocks)
    reasons += "Player is in level 1 or 2 and the shield balance is zero";
  // Each planned attack uses up an object: with three attackable ones, attacks are allowed at 0, 1
  // and 2 planned, and refused at 3.
  if (me.restaurantMapData.AttackableObjects() <= planned)
    reasons += "Restaurant doesn't contain any attackable object\n";
  // With its last object the next restaurant is won, whenever the player goes there.
  if (restaurant.IsAtMaxGrowth() && !restaurant.IsAtLastLevel())
    reasons += "Restaurant is finished\n";
  // Attacks suffered and planned share one limit. With a limit of 5 and 3 received, two more can
  // be planned, for 2 + 3 reaches it.
  if (planned + me.attacksReceived >= Econ().maxUnblockAttacksReceived)
    reasons += Format("Unblocked attacks received:{0} is greater than than max: {1}\n",
                      me.attacksReceived, Econ().maxUnblockAttacksReceived);
  return reasons;
}

static std::string AgainstRaid(int planned, const Decimal& plannedLoss) {
  const LDQPlayer& me = Me();
  const Decimal least = LDQGameEconHelper::GetBaseRaidCoinsValue(me.level());
  std::string reasons;
  if (!LDQManager::IsGameStartFtuxFinished()) reasons += "Hasn't completed the game start FTUX.\n";
  if (me.level() <= 2) reasons += "Player is in level 1 or 2\n";
  // What earlier raids of the plan would take is deducted first. A rest of just the least amount
  // still allows a raid.
  if (me.credits() - plannedLoss < least)
    reasons += Format("Player credit is less than min raid coins value: {0}\n",
                      LDQGameEconHelper::GetNumberFormatInt(least));
  if (planned + me.raidsReceived >= Econ().maxRaidsReceived)
    reasons += Format("Raids received:{0} is greater than than max: {1}\n", me.raidsReceived,
                      Econ().maxRaidsReceived);
  return reasons;
}

bool LDQRaidAttackScheduleController::PlayerCanBeAttacked(int plannedAttacks,
                                                          int plannedBlocks) const {
  return AgainstAttack(plannedAttacks, plannedBlocks).empty();
}

bool LDQRaidAttackScheduleController::PlayerCanBeRaided(int plannedRaids,
                                                        const Decimal& plannedLoss) const {
  return AgainstRaid(plannedRaids, plannedLoss).empty();
}

std::string LDQRaidAttackScheduleController::RaidAttackProtectionInfo() const {
  const auto section = [](std::string_view struck, const std::string& reasons) {
    return reasons.empty() ? Format("<b>Player can be {0}.</b>\n", struck)
                           : Format("<b>Player cannot be {0}:</b>\n", struck) + reasons;
  };
  // Zeros mean that nothing else is planned, so the text tells how things stand now.
  return section("attacked", AgainstAttack(0, 0)) + "\n" + section("raided", AgainstRaid(0, 0));
}

// ---- coming and going ----

// Or the clock was ahead until now.
static bool HasBeenAway() {
  const DateTime lastActive = Prefs::GetTime(kLastActive);
  // Without a stored time, as at the first start, there was no absence. The difference counts in
  // both directions, because a clock set back leaves the stored time in the future.
  return lastActive != DateTime() && std::abs((Now() - lastActive).totalSeconds()) >
                                         LDQRaidAttackScheduleController::INACTIVITY_THRESHOLD;
}

static void MarkActive() {
  const Deeds::TimePasses noDeed;
  Prefs::SetTime(kLastActive, Now());
}

void LDQRaidAttackScheduleController::OnCreated() {
  SceneDictator::Instance()->OnSceneUnloaded.Add(this,
                                                 &LDQRaidAttackScheduleController::OnSceneUnloaded);
}

void LDQRaidAttackScheduleController::OnStart() {
  // Tries again every half second until the time is certain, since a wrong clock could make
  // planned blows due. Until then OnPause does nothing, so the stored plan stays untouched.
  if (!TrueTime::IsCertain())
    return After(0.5f, "start", {this, &LDQRaidAttackScheduleController::OnStart});
  started_ = true;
  CatchUp();
  Every(GENERAL_CHECK_INTERVAL, "check", {this, &LDQRaidAttackScheduleController::RegularCheck});
}

// A new plan replaces the stored one, so none is made before what is due has happened.
void LDQRaidAttackScheduleController::OnPause(bool paused) {
  if (!started_) return;
  // Asked first, on pausing as on coming back, so that due blows are settled before the plan is
  // replaced. Coming back after a short pause changes nothing.
  if (HasBeenAway())
    CatchUp();
  else if (paused)
    ScheduleOffGameOffensiveActions();
}

void LDQRaidAttackScheduleController::SettleAbsence() {
  // May be called before OnStart has got through. CatchUp marks the player active, so the later
  // call there finds no absence and doesn't strike a second time.
  if (TrueTime::IsCertain() && HasBeenAway()) CatchUp();
}

void LDQRaidAttackScheduleController::CatchUp() {
  // The order matters. Blows from the future are taken back first, so that the rules judge the
  // corrected state. The absence must be asked about before MarkActive wipes it out, and the
  // stored plan carried out before the new one replaces it.
  const bool wasSpared = TakeBackBlowsToCome();
  const bool wasStruck = HasBeenAway() && ExecuteOffGameOffensiveActions();
  MarkActive();
  SchedulInGameOffensiveActions();
  ScheduleOffGameOffensiveActions();
  // Both checks count from here, or RegularCheck would soon renew the plans that were just made.
  lastInGameCheck = lastOffGameCheck = Now();
  // Else his other devices would draw blows of their own for the same absence. What the lobby has
  // just sent doesn't know them.
  if (wasSpared || wasStruck) ServerHandler::SendSoon();
}

void LDQRaidAttackScheduleController::RegularCheck() {
  // Marked at each check, so that time spent playing doesn't add up to an absence.
  MarkActive();
  const DateTime now = Now();
  if ((now - lastInGameCheck).totalSeconds() >= INGAME_CHECK_INTERVAL) {
    lastInGameCheck = now;
    // The planned blow falls at the first check after its time, so up to one check interval late.
    const bool due = inGameOffensiveSchedule && now > inGameOffensiveSchedule->time;
    if (due) ExecuteInGameOffensiveActions();
    // Plans again after a blow, and also while there is no entry, since the rules may allow one by
    // now.
    if (due || !inGameOffensiveSchedule) SchedulInGameOffensiveActions();
  }
  if ((now - lastOffGameCheck).totalSeconds() >= OFFGAME_CHECK_INTERVAL) {
    lastOffGameCheck = now;
    // Renewed during play too, so that the stored times start from a recent moment even if the app
    // ends without a pause.
    ScheduleOffGameOffensiveActions();
  }
}

// ---- the plans ----

std::optional<LDQOffensiveAction> LDQRaidAttackScheduleController::Choose(
    int attacks, int blocks, int raids, const Decimal& loss) const {
  // The arguments are what the plan already holds, so the rules judge the player as if those blows
  // had happened.
  const bool mayAttack = PlayerCanBeAttacked(attacks, blocks),
             mayRaid = PlayerCanBeRaided(raids, loss);
  if (!mayAttack && !mayRaid) return {};
  // Where both are allowed, chance decides evenly between a raid and an attack.
  if (mayRaid && (!mayAttack || Random().Chance(0.5))) return RAID;
  // Each planned block uses up a shield: with two shields and one block planned the next attack is
  // blocked, with two planned it does damage.
  return Me().shields > blocks ? ATTACK_BLOCKED : ATTACK;
}

void LDQRaidAttackScheduleController::SchedulInGameOffensiveActions() {
  const auto action = Choose(0, 0, 0, 0);
  // With nothing allowed, the present entry is left as it is.
  if (!action) return;
  const int minutes =
      Random().FromTo(Econ().onlineMinOffensiveInterval, Econ().onlineMaxOffensiveInterval - 1);
  inGameOffensiveSchedule = {Now() + TimeSpan::FromMinutes(minutes), *action};
}

void LDQRaidAttackScheduleController::ScheduleOffGameOffensiveActions() {
  constexpr auto kType = NotificationType::LDQ_OFFENSIVE_ACTIONS;
  // The notices of the former plan go first, or they would be told beside the new ones.
  LocalNotificationsPlugin::KillNotification(kType);
  const int count = Econ().offensiveActionsPerDay * Econ().daysOfOffensiveActionsPostSession;
  // The length in seconds of the stretch that each blow gets. With 4 a day for 2 days there are 8
  // stretches of 21600 seconds, so the blow with i = 2 falls 12 to 18 hours after the inactivity
  // threshold.
  const double slot = 86400.0 / Econ().offensiveActionsPerDay;
  int attacks = 0, blocks = 0, raids = 0;
  Decimal loss;
  DateTime lastTold;
  Json plan = Json::EmptyArray();
  for (int i = 0; i < count; ++i) {
    const auto action = Choose(attacks, blocks, raids, loss);
    // The tallies only grow and make the rules stricter, so nothing later in the plan could be
    // allowed either.
    if (!action) break;
    if (action == ATTACK_BLOCKED) ++blocks;
    if (action == ATTACK) ++attacks;
    if (action == RAID) {
      ++raids;
      // Estimated from today's credits for each raid; the true loss is drawn when the raid is
      // carried out.
      loss += LDQGameEconHelper::GetPotentialRaidValue(Me().level(), Me().credits());
    }
    // The device knows no tester's clock.
    const DateTime time = Clock::utcNow() + TimeSpan::FromSeconds(INACTIVITY_THRESHOLD + slot * i +
                                                                  slot * Random().FloatBelowOne());
    // Added before the choice about the notification, so a blow that is not announced still
    // happens.
    plan.Add(Json().Set("time", ToText(time)).Set("action", static_cast<int>(*action)));
    // Those of one night would all be told in the same hour of the morning.
    const DateTime told = LocalNotificationsPlugin::OfficeHours(time);
    if (!LDQToggleRaidNotifications::Allowed() || told < lastTold + TimeSpan::FromHours(1))
      continue;
    lastTold = told;
    LocalNotificationsPlugin::PostNotification(kType, time, GetOffensiveActionLPNTitle(),
                                               GetOffensiveActionLPNMessage(*action), {});
  }
  const Deeds::TimePasses noDeed;
  Prefs::SetJson(kPlan, plan);
}

std::string LDQRaidAttackScheduleController::GetOffensiveActionLPNMessage(
    LDQOffensiveAction action) {
  switch (action) {
    case RAID:
      return "Someone raided your coins. Raid them back!";
    case ATTACK:
      return "Someone damaged your restaurant. Time for REVENGE!";
    case ATTACK_BLOCKED:
      return "Someone tried to attack your restaurant! Get revenge now!";
  }
  return {};
}

void LDQRaidAttackScheduleController::ExecuteInGameOffensiveActions() {
  if (inGameOffensiveSchedule) Execute(*inGameOffensiveSchedule, true);
}

// The result tells whether entries were due. They are not removed here, for CatchUp replaces the
// whole list right afterwards.
bool LDQRaidAttackScheduleController::ExecuteOffGameOffensiveActions() {
  const Json plan = Prefs::GetJson(kPlan);
  bool struck = false;
  for (const Json& entry : plan) {
    DateTime time;
    // Passes over entries with an unreadable time and those still to come.
    if (!FromText(entry["time"].Text(), time) || time >= Now()) continue;
    Execute({time, static_cast<LDQOffensiveAction>(entry["action"].Int())}, false);
    struck = true;
  }
  return struck;
}

// ---- one blow ----

static UserRestaurantProfile Stranger() {
  return UserRestaurantProfile::CreateDummyProfile(Me().level() + Random().FromTo(-1, 1), false);
}

static UserRestaurantProfile Attacker(LDQRaidAttackDataController& data) {
  UserRestaurantProfile attacker = Stranger();
  // Done before the rival is added, because the revenge list gets him as he is at that moment.
  attacker.ProgressMapForAttack();
  data.AddRevengeOpponent(attacker);
  return attacker;
}

// The flag is true for blows during play and from the debug commands, and false for those of an
// absence, which wait for the news window.
void LDQRaidAttackScheduleController::Execute(const LDQRaidAttackSchedule& entry, bool showFlyout) {
  const Deeds::TimePasses noDeed;
  if (entry.action == ATTACK)
    ExecuteAttackOnPlayer(entry, showFlyout);
  else if (entry.action == ATTACK_BLOCKED)
    ExecuteAttackBlockedOnPlayer(entry, showFlyout);
  else
    ExecuteRaidOnPlayer(entry, showFlyout);
}

void LDQRaidAttackScheduleController::ExecuteAttackOnPlayer(const LDQRaidAttackSchedule& entry,
                                                            bool showFlyout) {
  LDQPlayer& me = Me();
  // Asked again, because much may have changed since the planning, not least through earlier blows
  // from the same list.
  if (!me.IsCompleteFTUX(LDQFTUXType::KeepBuilding_17) || !PlayerCanBeAttacked(0)) return;
  // The shields decide now, not the planned action. The two methods can't pass a blow back and
  // forth: this one hands over with shields left, the other without any, and neither changes them
  // before that.
  if (me.shields > 0) return ExecuteAttackBlockedOnPlayer(entry, showFlyout);
  MapItem* const target = me.restaurantMapData.GetRandomObjectForAttack();
  if (!target) return;

  target->status = MapItem::kDamaged;
  Price{1, CurrencyType::goldenCurrency, "LDQ Attack"}.Charge();  // unless he has none
  ++me.attacksReceived;
  const UserRestaurantProfile attacker = Attacker(*Get<LDQRaidAttackDataController>());
  Log::Info(Format("Player {0} attacked you! On item {1}. {2}", attacker.name, target->id,
                   ToText(entry.time)));
  const LDQLevelDef& restaurant = LDQRestaurantManager::Instance()->CurrentRestaurantData();
  // Half of what the object costs to build: 500 for one of 1000. It goes into the article, from
  // which TakeBack pays it back if the damage has been repaired by then.
  const Decimal repair = restaurant.getBuildCost(target->id) / 2;
  Report({attacker, ATTACK, entry.time, repair}, showFlyout);
  // During play the restaurant is not redrawn under the player's finger: it tells at the next tap.
  LDQRaidAttackManager& hub = *Get<LDQRaidAttackManager>();
  showFlyout ? hub.ShowCounters() : hub.ShowPlayerData();
}

void LDQRaidAttackScheduleController::ExecuteAttackBlockedOnPlayer(
    const LDQRaidAttackSchedule& entry, bool showFlyout) {
  LDQPlayer& me = Me();
  if (!PlayerCanBeAttacked(0)) return;
  if (me.shields < 1) return ExecuteAttackOnPlayer(entry, showFlyout);

  --me.shields;
  LDQManager::Instance()->RecalcSession();
  const UserRestaurantProfile attacker = Attacker(*Get<LDQRaidAttackDataController>());
  Log::Info(Format("Player {0} tried to attack you! Shield balance {1}. {2}", attacker.name,
                   me.shields, ToText(entry.time)));
  // The amount is zero, since taking this blow back returns a shield and no coins.
  Report({attacker, ATTACK_BLOCKED, entry.time, 0}, showFlyout);
  // During play the banner updates the shield icons instead.
  if (!showFlyout) Get<LDQRaidAttackManager>()->ShowPlayerData();
}

void LDQRaidAttackScheduleController::ExecuteRaidOnPlayer(const LDQRaidAttackSchedule& entry,
                                                          bool showFlyout) {
  constexpr int kSixths[] = {6, 5, 5, 2};  // what three picks can find
  LDQPlayer& me = Me();
  if (!PlayerCanBeRaided(0, 0)) return;

  const UserRestaurantProfile raider = Stranger();
  const Decimal treasure = LDQGameEconHelper::GetRaidTreasureAmount(raider.level, me.credits());
  // One of the four shares is drawn evenly: a treasure of 600 costs 600, 500, 500 or 200. The loss
  // stops at the player's credits, so they can't fall below zero.
  const Decimal loss = std::min((treasure * kSixths[Random().Below(4)] / 6).Round(), me.credits());
  Price{.amount = loss, .source = "Raided", .animated = true}.Charge();
  LDQManager::Instance()->RecalcSession();
  ++me.raidsReceived;
  Log::Info(
      Format("Player {0} raided you for {1}! {2}.", raider.name, ToText(loss), ToText(entry.time)));
  // The raider is not put on the revenge list; only attackers are, blocked ones included.
  Report({raider, RAID, entry.time, loss}, showFlyout);
}

// Where he has repaired the damage meanwhile, he gets back what that cost.
static void TakeBack(const NewsArticle& blow) {
  LDQPlayer& me = Me();
  if (blow.action == NewsArticle::kTried) {
    // Shields won since then may have filled the row, so the returned one must not exceed the
    // maximum.
    me.shields = std::min(me.shields + 1, LDQManager::Instance()->MaxShieldCount());
    return;
  }
  const bool isAttack = blow.action == NewsArticle::kAttack;
  int& received = isAttack ? me.attacksReceived : me.raidsReceived;
  received = std::max(received - 1, 0);
  // An attack is undone on the first object still broken, and the golden currency comes back. With
  // nothing broken, the repair cost noted in the article is refunded in coins. A raid goes
  // straight to that second branch, where the amount is the loot.
  if (const int damaged = me.restaurantMapData.FirstBrokenItem(); isAttack && damaged >= 0) {
    me.restaurantMapData.area[0][damaged].status = MapItem::kBuilt;
    Price{1, CurrencyType::goldenCurrency}.Refund();
  } else if (Decimal coins; FromText(blow.amount, coins)) {
    Price{coins}.Refund();
  }
}

// A clock that was ahead has brought them forward.
bool LDQRaidAttackScheduleController::TakeBackBlowsToCome() {
  LDQRaidAttackManager& hub = *Get<LDQRaidAttackManager>();
  std::vector<NewsArticle> articles = hub.Data->NewsArticles();
  // The articles are newest first, so those from the future stand at the front and the search ends
  // at the first that isn't. If that is the very first, or the list is empty, nothing has to be
  // taken back.
  const auto past = std::ranges::find_if(
      articles, [](const NewsArticle& one) { return one.time <= LatestNewsTime(); });
  if (past == articles.begin()) return false;
  const Deeds::TimePasses noDeed;
  std::for_each(articles.begin(), past, &TakeBack);
  // Removed from the news, so that the next CatchUp doesn't refund them again.
  articles.erase(articles.begin(), past);
  hub.Data->SetNewsArticles(std::move(articles));
  LDQManager::Instance()->RecalcSession();
  Deeds::CountBlow();
  // Saved only when refunds, news and session agree, and before the screens are told.
  Me().SaveState();
  hub.ShowPlayerData();
  hub.NotifyAPI->Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
  return true;
}

void LDQRaidAttackScheduleController::HackTriggerAttack() {
  // Goes through Execute like a planned blow, so the rules and the shields still count.
  Execute({Now(), ATTACK}, true);
}

void LDQRaidAttackScheduleController::HackTriggerRaid() {
  Execute({Now(), RAID}, true);
}

// ---- telling the player ----

void LDQRaidAttackScheduleController::Report(const NewsArticle& article, bool showFlyout) {
  // Stored before the notice goes out, because those who hear it read the list and count what is
  // unseen.
  Get<LDQRaidAttackDataController>()->AddToNewsArticles(article);
  Deeds::CountBlow();
  if (!showFlyout) LDQNewsPopup::KeepUntold();
  Me().SaveState();
  Get<LDQRaidAttackManager>()->NotifyAPI->Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
  if (showFlyout) SaveOrShowNews(article);
}

// One article at most is waiting, and a newer one takes its place; the older can still be read in
// the news window. It waits while a banner is showing or the raid scene lies on top.
void LDQRaidAttackScheduleController::SaveOrShowNews(const NewsArticle& article) {
  if (LDQRaidAttackFlyout::IsShowing() ||
      SceneDictator::GetOverlayedSceneType() == SceneType::RaidAttack)
    articlesToShow = article;
  else if (auto* const flyout = MetaGame().ShowPanelryMonolith<LDQRaidAttackFlyout>())
    flyout->Setup(article);
}

void LDQRaidAttackScheduleController::OnSceneUnloaded(SceneType scene) {
  if (scene != SceneType::RaidAttack) return;
  // Put off with a delay of zero, so that the banner isn't opened from within the unloading
  // itself. If another banner has come up meanwhile, SaveOrShowNews lets the article wait again.
  After(0, "waiting news", [this] {
    if (const auto article = GetNextArticle()) SaveOrShowNews(*article);
  });
}

}  // namespace Larderlux
