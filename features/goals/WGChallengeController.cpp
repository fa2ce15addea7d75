/*
 * Tracks the player's goals, from progress through the reward to the next, higher target. Built-in
 * numbers fill goalKnobData first, and the server's knobs replace them where they are valid; the
 * tasks come from the text in the player's record. Events lead through gainProgress to Advance,
 * which registers the reward when a target is reached, and TryCompleteChallenge later pays it. The
 * text in known_ is the record as last read or written here, and shows whether someone else has
 * replaced it.
 */
#include "features/goals/WGChallengeController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Log.h"
#include "features/goals/WGChallengeFlyout.h"
#include "features/goals/WGChallengeWindow.h"
#include "social/invites/WGInviteManager.h"
#include "ui/windows/WGWindowManager.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/flow/MainController.h"

#include <climits>

using enum ChallengeType;
DESCRIBE(WGChallengeController, Component) {
  FUNCTIONS(OnServerDataReceived, OnServerSync, OnLocalize);
}

static constexpr std::string_view prefkey = "ChallengeTrackerData";  // nothing writes it any more
static constexpr std::string_view kLastReminder = "lastChallengeReminder";
static constexpr std::string_view initialReqLookup = "init", incrementLookup = "inc",
                                  maxRequirementLookup = "max";

namespace {
// `init`, `inc` and `max` hold until the knobs replace them. `trackingSource` also identifies the
// reward in the ledger, so a changed text would no longer match rewards recorded under the old
// one.
struct Goal {
  ChallengeType type;
  std::string_view knob, trackingSource;
  int PlayerProperties::*timesCollected;
  int init, inc, max;
};
// Extra words start at a target of 10 and go on with 12, 14 and so on up to 100. Their knob is
// empty because ParseKnobs takes their numbers from the economy.
constexpr Goal kGoals[] = {
    {ExtraWords, "", "Extra Words", &PlayerProperties::GoalExtraWords, 10, 2, 100},
    {CollectSecondaryCurrency, "apls", "Golden Currency Goal",
     &PlayerProperties::GoalGoldenCurrency, 100, 50, 2500},
    {UseAnyHint, "hnts", "Use Hints Goal", &PlayerProperties::GoalUseHints, 3, 1, 15},
    {DailyChallenge, "dc", "Daily Challenge Goal", &PlayerProperties::GoalDailyChallenge, 1, 1, 5},
    {FriendInvite, "fi", "Friend Inviter Goal", &PlayerProperties::GoalFriendInvites, 1, 1, 5},
    {TwitterPost, "tw", "Twitter Post", &PlayerProperties::GoalTwitterPosts, 1, 1, 5},
};

// Null for a type without a row. CountCollected does not test for that, so its callers have to.
const Goal* GoalOf(ChallengeType type) {
  const Goal* const found = std::ranges::find(kGoals, type, &Goal::type);
  return found == std::end(kGoals) ? nullptr : found;
}

int Id(ChallengeType type) {
  return static_cast<int>(type);
}

int PlayerLevel() {
  return App::Player()->level();
}
}  // namespace

// ---- start ----

// At once, because whoever makes it has a question or some progress in the same call.
void WGChallengeController::OnCreated() {
  object()->Survive();
  // Has to come before init, which makes missing tasks from these numbers.
  for (const Goal& goal : kGoals) goalKnobData[goal.type] = {goal.init, goal.inc, goal.max, {}, {}};
  onAnyChallengeProgress.Add(this, &WGChallengeController::OnProgress);
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &WGChallengeController::OnSecondaryCurrencyGained);
  WGInviteManager::onInviteSent.Add(this, &WGChallengeController::OnInviteSent);
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnServerDataReceived", ZareRir::ON_SERVER_DATA_SYNC, Localization::ON_LOCALIZE});
  init();
}

namespace {
struct GoalsEcon : FeatureEcon<GoalsEcon> {
  Json goalsHashes;  // the goals, as the server describes them
};
}  // namespace
static const FeatureKnobs goalsKnobs([]() -> KnobTable {
  GoalsEcon& econ = GoalsEcon::Get();
  return {{"ags", econ.goalsHashes}};
});

// On a new device the knobs come only now. The economy reads them right after this notice.
void WGChallengeController::OnServerSync() {
  if (!gotKnobs) After(0, "knobs", {this, &WGChallengeController::ParseKnobs});
}

// Takes the knobs once, as soon as they are an object; until then each server sync tries again.
// Tasks that exist already keep their targets, and the new numbers count from their next
// completion.
void WGChallengeController::ParseKnobs() {
  const GameEcon& econ = *App::getGameEcon();
  const Json& knobs = GoalsEcon::Get().goalsHashes;
  if (gotKnobs || !knobs.IsObject()) return;
  gotKnobs = true;

  if (!knobs.Has("goals"))
    Log::Warning("no goal data found in challenge knobs");
  else if (!knobs["goals"].IsObject())
    Log::Warning("Error Parsing all goal knobs, defaulting to econ values");
  for (const Goal& goal : kGoals)
    if (goal.type != ExtraWords && knobs["goals"].Has(goal.knob))
      CheckAndSetKnobDictionary(knobs["goals"][goal.knob], goal.type);
  CheckAndSetKnobDictionary(Json()
                                .Set(initialReqLookup, econ.InitialExtraWordsReq)
                                .Set(incrementLookup, econ.ExtraWordsIncrement)
                                .Set(maxRequirementLookup, econ.ExtraWordsMaxReq),
                            ExtraWords);

  const auto read = [&](std::string_view key, int& value, int least, std::string_view error) {
    constexpr int kMost = 1'000'000;
    // A missing value turns into 1,000,001, which is out of range, so it is logged and the old
    // value stays. The unlock level may be negative, which switches the goals off.
    const int given = knobs[key].Int(kMost + 1);
    if (given < least || given > kMost) return Log::Error(error);
    value = given;
  };
  read("rew", _challengeReward, 0, "unable to parse goal reward value");
  read("lvl", _unlockLevel, INT_MIN, "unable to parse goal unlock level");
  read("fly_frq", _flyoutFrequency, 0, "unable to parse goal flyout frequency");
}

// A target below 1 would be reached for ever.
void WGChallengeController::CheckAndSetKnobDictionary(const Json& entry, ChallengeType type) {
  // A missing increment reads as -1 and is refused, because 0 is a valid one: the target then
  // stays the same. One bad number rejects the whole entry, and the former one remains.
  const GoalEntry read{entry[initialReqLookup].Int(), entry[incrementLookup].Int(-1),
                       entry[maxRequirementLookup].Int(), entry["m_d"], entry["d"]};
  if (read.init < 1 || read.inc < 0 || read.max < 1)
    return Log::Error("Challenge Knobs not set properly for challenge ", NameOf(type));
  goalKnobData[type] = read;
}

// ---- the player's record ----

void WGChallengeController::init() {
  if (initialized) return;
  // Knobs go first because new tasks take their first target from them.
  ParseKnobs();
  known_ = App::Player()->challengeData;
  // A record that cannot be parsed counts as empty, and the goals start afresh. Of two stored
  // tasks with the same id, the first wins.
  const Json stored = Json::Parse(known_).value_or(Json());
  for (const Json& item : stored)
    if (ChallengeTask task; task.deserialize(item) && !getChallenge(task.id))
      taskList.push_back(task);
  CreateOrUpdatePlayer();
  // Until this is set, storeData writes nothing.
  initialized = true;
}

void WGChallengeController::CreateOrUpdatePlayer() {
  for (const Goal& goal : kGoals) {
    // Fills in goals that the record lacks, for example after a new type was added.
    if (!getChallenge(Id(goal.type))) addChallenge(goal.type, goalKnobData[goal.type].init);
    // The ledger already holds this reward, so the goal moves on to its next target without a
    // payment.
    if (featureEnabled() && isChallengeComplete(Id(goal.type)) &&
        Ledger::Has(Ledger::Earned(goal.trackingSource)))
      CountCollected(goal.type);  // he has had it on another device, or in another language
  }
}

// A change of language can switch the goals on, and both calls below check for that. What they
// skipped before is made up for now.
void WGChallengeController::OnLocalize() {
  CreateOrUpdatePlayer();
  storeData();
}

// Counts the collection, raises the target and marks the reward as had. It neither pays nor
// stores; TryCompleteChallenge does both around it.
void WGChallengeController::CountCollected(ChallengeType type) {
  ++((*App::Player()->properties).*GoalOf(type)->timesCollected);
  getChallenge(Id(type))->Complete(goalKnobData[type].inc, goalKnobData[type].max);
  Winnings::MarkHad(GoalOf(type)->trackingSource);
}

int WGChallengeController::addChallenge(ChallengeType type, int firstTarget) {
  const GoalEntry& entry = goalKnobData[type];
  // Both day counts are needed for a social goal. Its first open period starts now; other goals
  // keep an empty time, which is not stored.
  const bool social = !entry.openDays.IsNull() && !entry.restDays.IsNull();
  taskList.push_back({.id = Id(type),
                      .subject = type,
                      .target = firstTarget,
                      .lastCompletedAt = social ? DateTimeCheat::UtcNow() : DateTime()});
  return Id(type);
}

void WGChallengeController::storeData() {
  if (!initialized || !featureEnabled()) return;
  Json tasks = Json::EmptyArray();
  for (const ChallengeTask& task : taskList) tasks.Add(task.serialize());
  known_ = tasks.Write();
  Player& player = *App::Player();
  // The exchange puts the new text in place and returns the old one, so the player is saved only
  // when something differs.
  if (std::exchange(player.challengeData, known_) != known_) player.SaveState();
}

void WGChallengeController::resetData() {
  Prefs::DeleteKey(prefkey);
  taskList.clear();
  // Without this, init would return at once and leave the list empty.
  initialized = false;
  init();
}

// The server's copy of the player was taken: its goals must not be written over.
void WGChallengeController::OnServerDataReceived() {
  if (App::Player()->challengeData != known_) resetData();
}

// ---- how things stand ----

bool WGChallengeController::featureEnabled() const {
  return _unlockLevel >= 0 && MetaGame().GetCurrentLanguage() == "en";
}

bool WGChallengeController::Unlocked() const {
  return featureEnabled() && PlayerLevel() >= _unlockLevel;
}

// The pointer goes into taskList, so it must not be kept across anything that adds or removes
// tasks.
ChallengeTask* WGChallengeController::getChallenge(int id) {
  const auto found = std::ranges::find(taskList, id, &ChallengeTask::id);
  return found == taskList.end() ? nullptr : &*found;
}

float WGChallengeController::getChallengePercent(int id) {
  const ChallengeTask* const task = getChallenge(id);
  return task ? task->getPercent() : 0;
}

bool WGChallengeController::isChallengeComplete(int id) {
  const ChallengeTask* const task = getChallenge(id);
  return task && task->isComplete();
}

std::string WGChallengeController::getChallengeTrackingID(ChallengeType type) {
  const Goal* const goal = GoalOf(type);
  return goal ? std::string(goal->trackingSource)
              : Concat("Challenge Type Tracking Tag Not Set for ", Id(type));
}

// ---- progress and pay ----

void WGChallengeController::Advance(ChallengeTask& task, const Decimal& amount) const {
  const bool wasComplete = task.isComplete();
  // Only the step that crosses the target earns the reward. With target 10, going from 9 to 10
  // does; going on to 11 just adds progress, which Complete uses up later.
  if (!task.gainProgress(amount) || wasComplete) return;
  if (auto* const level = MainController::instance(); level && task.subject == UseAnyHint)
    level->HelpHasWon(_challengeReward);
  const std::string source = getChallengeTrackingID(task.subject);
  // Nothing is paid yet. The id is the same text that CountCollected later hands to MarkHad.
  Winnings::Earn({.id = source,
                  .wonIn = Localization::Localize("goals_upper", "GOALS"),
                  .source = source,
                  .things = {{"credits", _challengeReward}},
                  .feature = "goals"});
}

// Stored at once: the word, the hint or the daily challenge cannot be had again after a crash.
void WGChallengeController::gainProgress(ChallengeType type, const Decimal& amount) {
  // What the player does before the unlock level is not counted.
  ChallengeTask* const task = Unlocked() ? getChallenge(Id(type)) : nullptr;
  if (!task) return;
  Advance(*task, amount);
  storeData();
  onAnyChallengeProgress(task->progress == task->target, type);
}

void WGChallengeController::OnSecondaryCurrencyGained(int amount) {
  if (amount > 0) gainProgress(CollectSecondaryCurrency, amount);
}

bool WGChallengeController::TryCompleteChallenge(ChallengeType type) {
  if (!featureEnabled() || !isChallengeComplete(Id(type))) return false;
  const Goal* const goal = GoalOf(type);
  if (!goal) {
    Log::Error("no knob data for ", Id(type), ", can't collect");
    return false;
  }
  // Stays in scope until the return, so counting, paying and storing all happen under it.
  const Ledger::Once once(Ledger::Earned(goal->trackingSource));
  // May use up several targets, yet one reward is paid: that matches Advance, which earned one
  // when the first target was crossed.
  CountCollected(type);
  Rewards::Give("credits", _challengeReward, {goal->trackingSource});
  storeData();
  return true;
}

// ---- the social goals ----

bool WGChallengeController::CheckChallengeAvailable(ChallengeType type) {
  if (type == FriendInvite) return friendInviteAvailable();
  return type != TwitterPost || twitterPostAvailable();
}

bool WGChallengeController::friendInviteAvailable() {
  return WGInviteManager::IsEnabled() && SocialGoalOpen(FriendInvite);
}

// An open period starts at lastCompletedAt and a rest follows it. With 3 open days and 4 of rest,
// a goal opened on day 0 is open through day 3 and closed through day 7; the first question after
// that starts a new period.
bool WGChallengeController::SocialGoalOpen(ChallengeType type) {
  ChallengeTask* const task = getChallenge(Id(type));
  const GoalEntry& entry = goalKnobData[type];
  const DateTime now = DateTimeCheat::UtcNow();
  if (!task) return false;
  // The limit is the latest time that OnShared could set at this moment.
  TrueTime::MendKept(task->lastCompletedAt, now.AddDays(entry.restDays.Int()));
  // After a completion the time lies ahead, and the goal stays closed until then.
  if (now < task->lastCompletedAt) return false;
  if (entry.openDays.IsNull() || entry.restDays.IsNull()) return false;

  const auto read = [type](const Json& given, int& days) {
    const bool whole = FromText(given.Text(), days);
    if (!whole && type == FriendInvite)
      Log::Error("not finding proper friend invite goal knob data, failing gracefully");
    return whole;
  };
  int open = 0, rest = 0;
  if (!read(entry.openDays, open)) return false;
  const DateTime closes = task->lastCompletedAt.AddDays(open);
  if (now <= closes) return true;
  if (!read(entry.restDays, rest) || now <= closes.AddDays(rest)) return false;
  // Asking is what starts the new period, at the time of the question. It is written with the next
  // storeData.
  task->lastCompletedAt = now;
  return true;
}

void WGChallengeController::OnShared(ChallengeType type) {
  if (!CheckChallengeAvailable(type)) return;
  gainProgress(type, 1);
  if (!isChallengeComplete(Id(type))) return;
  // Completing ends the open period early: with 4 days of rest, a goal completed on day 2 opens
  // again on day 6. The second storeData is needed because gainProgress stored the old time.
  getChallenge(Id(type))->lastCompletedAt =
      DateTimeCheat::UtcNow().AddDays(goalKnobData[type].restDays.Int());
  storeData();
}

// ---- the flyout ----

static WGChallengeFlyout* OpenFlyout() {
  return MetaGame().ShowPanelryMonolith<WGChallengeFlyout>();
}

// A flyout belongs to an ordinary level: not the daily challenge, not a level marked as FTUX, and
// not while the goals window is up.
bool WGChallengeController::MayShowFlyout() const {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  const DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  return Unlocked() && MetaGame().getActiveSceneType() == SceneType::Game &&
         !PlayerHooks::Get().playingDailyChallenge() && windows &&
         !windows->ShowingWindow<WGChallengeWindow>() &&
         !(difficulty && difficulty->Setting.FeatureStatus.IsFtuxLevel);
}

void WGChallengeController::CheckSceneLoading() {
  storeData();
  if (!MayShowFlyout()) return;
  // A reward that waits goes before the progress reminder and ignores its frequency. It also
  // restarts the count of levels to the next reminder.
  if (std::ranges::any_of(taskList, &ChallengeTask::isComplete)) {
    if (WGChallengeFlyout* const flyout = OpenFlyout()) flyout->PlayCompleteFlyout();
    CKeystash::SetInt(kLastReminder, PlayerLevel());
  } else if (shouldShowProgressPopup()) {
    if (WGChallengeFlyout* const flyout = OpenFlyout()) flyout->PlayProgressFlyout();
  }
}

// A true answer also records the level, so ask only when the flyout is to be shown. With the last
// reminder at level 12 and a frequency of 5, the next comes at level 17.
bool WGChallengeController::shouldShowProgressPopup() {
  if (!MetaGame().supportsChallengeFLyout() || PlayerLevel() < _unlockLevel) return false;
  if (PlayerLevel() - CKeystash::GetInt(kLastReminder) < _flyoutFrequency) return false;
  CKeystash::SetInt(kLastReminder, PlayerLevel());
  return true;
}

void WGChallengeController::OnProgress(bool completed, ChallengeType) {
  if (!completed || !MayShowFlyout()) return;
  // A goal reached as the level ends opens no flyout over it; CheckSceneLoading shows it at the
  // next arrival.
  if (const auto* const level = MainController::instance(); level && level->isGameComplete) return;
  if (WGChallengeFlyout* const flyout = OpenFlyout()) flyout->PlayCompleteFlyout();
}

// ---- for the debug page ----

void WGChallengeController::CompleteChallenge(int id) {
  ChallengeTask* const task = getChallenge(id);
  if (!task) return;
  // The whole target is added, so the surplus stays as progress for the next one. Listeners are
  // told, but nothing is stored here.
  Advance(*task, task->target);
  onAnyChallengeProgress(true, task->subject);
}

// Adds just what is missing, and tells no listener.
void WGChallengeController::debugMakeComplete(int id) {
  if (ChallengeTask* const task = getChallenge(id); task && !task->isComplete())
    Advance(*task, task->target - task->progress);
}

// CreateOrUpdatePlayer adds a known goal again when it next runs, with its first target.
void WGChallengeController::removeChallenge(int id) {
  std::erase_if(taskList, [id](const ChallengeTask& task) { return task.id == id; });
}

void WGChallengeController::clearProgress(ChallengeType type) {
  if (ChallengeTask* const task = getChallenge(Id(type))) task->reset();
}
