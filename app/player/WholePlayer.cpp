#include "app/player/WholePlayer.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/FormerKey.h"
#include "app/due/Paid.h"
#include "app/due/Receipts.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>
#include <map>

// What stays with the device.
static constexpr std::string_view kOfDevice[] = {
    "keystash_password",
    "player_uuid",
    "player_cached_uia",
    "player_cached_an",  // who the device is
    "fb_access_token",
    "player_online_fb_id",
    "rpm_previous_progression",  // logged in there, or about to
    "rpm_signed_out",
    "desktop_notification_tapped",
    "player_notification_1",
    "ldq_raid_attack_notifications",
    "music_enabled",
    "sound_enabled",
    "server_time",    // measured by its clocks
    "PP_SavedDLC",    // downloaded there
    "iap_set_aside",  // ordered at its store, which has yet to report them
    "iap_nameless",   // who ordered there before the server had named him
    "ledger_device",
    "deeds_here",
};
// What stays there as well, but is his who plays. While somebody else does, it waits.
static constexpr std::string_view kOfWhoPlays[] = {
    "PP_iuon213-xzc",           // points that the club has not heard of; each device tells its own
    "leagues_points_taken",     // how often it has heard of some
    "events_earned_since_end",  // points for contests that it doesn't know yet; each adds its own
    "noted_by_device_clock",    // what he chose before anybody told the time
    "save_builds_on",           // see below
    "built_elsewhere",          // how far, when this device took it over last
    "built_before",             // and how far here
    "desktop_notifications",    // what the game reminds him of
    "iap_buyers",               // whose orders here are for him, too
};
static constexpr std::string_view kOfOthers = "kept_for_others";  // {player: those settings}

static bool IsOfWhoPlays(std::string_view key) {
  return std::ranges::count(kOfWhoPlays, key) > 0;
}

bool WholePlayer::IsOfDevice(std::string_view key) {  // the server sends its knobs anyway
  return key.starts_with("knob:") || key == kOfOthers || IsOfWhoPlays(key) ||
         std::ranges::count(kOfDevice, key) > 0;
}

// ---- the copy ----

Json WholePlayer::Save() {
  return Copy(std::not_fn(IsOfDevice)).Set("game", Options::current().game);
}

static void AddTo(Json& copy, const std::string& key, const SettingsStore::Value& value) {
  if (const auto* number = std::get_if<int64_t>(&value))
    copy.Edit("whole").Set(key, *number);
  else if (const auto* fraction = std::get_if<double>(&value))
    copy.Edit("fractions").Set(key, *fraction);
  else if (const auto plain = CKeystash::Plain(key))
    copy.Edit("secrets").Set(key, *plain);
  else
    copy.Edit("texts").Set(key, std::get<std::string>(value));
}

Json WholePlayer::Copy(const Wanted& isWanted) {
  Json copy = Json::EmptyObject();
  for (const auto& [key, value] : Settings::store().all())
    if (isWanted(key)) ::AddTo(copy, key, value);
  return copy;
}

Json WholePlayer::In(const Json& save, std::string_view key) {
  return Json::Parse(save["texts"][key].Text()).value_or(Json());
}

void WholePlayer::PutBack(const Json& copy, const Wanted& isWanted) {
  SettingsStore& settings = Settings::store();
  const auto take = [&](std::string_view kind, auto set) {
    for (const auto& [key, value] : copy[kind].Members())
      if (isWanted(key)) set(key, value);
  };
  take("whole", [&](auto& key, const Json& value) { settings.SetInt(key, value.Long()); });
  take("fractions",
       [&](auto& key, const Json& value) { settings.SetFraction(key, value.Double()); });
  take("texts", [&](auto& key, const Json& value) { settings.SetText(key, value.Text()); });
  take("secrets", [](auto& key, const Json& value) { CKeystash::SetString(key, value.Text()); });
}

static void MakeWayFor(const std::string& id) {
  const std::string present = Trim(Prefs::GetString("player_id"));
  if (present.empty() || present == id) return;  // nobody yet, or nobody else
  Json others = Prefs::GetJson(kOfOthers);
  others.Set(present, WholePlayer::Copy(IsOfWhoPlays));
  for (const std::string_view key : kOfWhoPlays) Prefs::DeleteKey(key);
  WholePlayer::PutBack(others[id], IsOfWhoPlays);
  others.Remove(id);
  Prefs::SetJson(kOfOthers, others);
}

static void Replace(const Json& save) {
  SettingsStore& settings = Settings::store();
  for (const std::string& key : settings.Keys())
    if (!WholePlayer::IsOfDevice(key)) settings.Remove(key);
  WholePlayer::PutBack(save);
}

// ---- what he has built ----

// How far the state went that this device last took over, and how much of it he had built here.
// Only what goes beyond it was built here since.
static StoredSetting<int> builtElsewhere{"built_elsewhere"}, builtBefore{"built_before"};

static int BuiltHere() {
  const int built = MetaGame().BuiltIn(WholePlayer::Save());
  return built > builtElsewhere ? built : builtBefore;
}

void WholePlayer::StartAnewAs(const std::string& id, const std::function<Json()>& save,
                              bool bringsBought, const Action& then) {
  // While the game begins anew, nobody can be asked.
  const int built = MetaGame().BuiltIn(save()), builtHere = BuiltHere();
  Settings::StartAnewWith([=] {
    const Json bought = Receipts::In(Save()), next = save();
    builtBefore = builtHere;
    MakeWayFor(id);
    Replace(next);
    Prefs::SetString("player_id", id);
    builtElsewhere = built;
    builtBefore = std::min<int>(builtBefore, built);
    then();
    if (bringsBought) Receipts::ComeFrom(bought);
  });
}

// ---- who has signed out ----

// His receipts would bring all that he ever paid for into another game. What names him, such as an
// open order, is about his own, as are his club, forest, restaurant and friends on the server. And
// nothing has been done in the copy yet.
static Json CopyWithout(const std::string& id, bool isWhole) {
  const auto isLeftOut = [=](std::string_view key, const std::string& text) {
    constexpr std::string_view kHis[] = {Receipts::kReceipts, Receipts::kCameAlong,
                                         Receipts::kUnknown, "save_deeds"},
                               kOnServer[] = {"guild_id",          "is_creating",
                                              "is_pending",        "is_master",
                                              "is_officer",        "wfi_reward_progression",
                                              "PP_Raids_InitCall", "gvq_frst_serv_id",
                                              "ldq_map_serv_id"},
                               kOwed[] = {Winnings::kWaiting, ServerHandler::kAwards, Paid::kOpen};
    return Contains(text, id) || std::ranges::count(kHis, key) > 0 ||
           std::ranges::count(kOnServer, key) > 0 ||
           (!isWhole && (std::ranges::count(kOwed, key) > 0 ||
                         std::ranges::count(Ledger::kBalances, key, &Ledger::Balance::name) > 0));
  };
  Json copy = WholePlayer::Save(), all = copy;
  for (const auto& [kind, values] : all.Members())
    for (const auto& [key, value] : values.Members())
      if (isLeftOut(key, value.Text())) copy.Edit(kind).Remove(key);
  if (isWhole) return copy;
  copy.Edit("texts").Set("player_credits", ToText(MetaGame().PlayerInitialCoins()));
  copy.Edit("whole")
      .Set("player_gems", MetaGame().PlayerInitialGems())
      .Set("player_stars", MetaGame().PlayerInitialGoldenCurrency());
  return copy;
}

void WholePlayer::LeaveCopyTo(const std::string& id, bool isWhole, const Action& then) {
  const std::string former = App::Player()->id;
  const Json copy = CopyWithout(former, isWhole);
  StartAnewAs(
      id, [=] { return copy; }, false,
      [=] {
        Json others = Prefs::GetJson(kOfOthers);  // where he would be waited for
        others.Remove(former);
        Prefs::SetJson(kOfOthers, others);
        then();
      });
}

// ---- the road ----

// The names of the saves that this one contains. Any of them may be the one that the server has, as
// requests and answers get lost; it surely had the first one.
static constexpr std::string_view kBuildsOn = "save_builds_on";

// What has changed since that one, by key: how many of those names there were by then. Without a
// key, all has: so each run begins.
static constexpr const char* kAll = "";
static std::map<std::string, ptrdiff_t>& changedSince =
    PerWorld(std::map<std::string, ptrdiff_t>{{kAll, 0}});
static const FormerKey inTheSave(kAllGames, "save_changed", [](std::string_view) {});

static Json With(Json names, const std::string& name) {
  constexpr size_t kMost = 20;
  names.Add(name);
  while (names.size() > kMost) names.Remove(size_t{1});  // the first tells whose the other one is
  return names;
}

// What another device has added while he plays on here. If he has got further here, it comes into
// his game when he is back the next time, else when he has been told. The server gets both together
// until then.
static struct { Json names, save; }& elsewhere = PerWorld();

void WholePlayer::SendWholeNext() {
  changedSince[kAll] = std::ssize(Prefs::GetJson(kBuildsOn));
}

static void NoteChanges() {
  const ptrdiff_t sent = std::ssize(Prefs::GetJson(kBuildsOn));
  for (const std::string& key : Settings::store().changes())
    if (!WholePlayer::IsOfDevice(key)) changedSince[key] = sent;
}

// After Deeds, which counts them as things change.
static const Step noting(kAllGames, App::Modules(), 2,
                         [](App&) { Settings::written.Add(Action(NoteChanges)); });

void WholePlayer::ServerHas(const std::string& name) {
  Json names = Prefs::GetJson(kBuildsOn);
  const auto place = std::ranges::find(names, Json(name)) - names.begin();
  if (place == std::ssize(names)) return;  // it has a later one, or that of another device, too
  std::erase_if(changedSince, [=](const auto& one) { return one.second <= place; });
  for (auto& [key, sent] : changedSince) sent -= place;
  for (auto left = place; left > 0; --left) names.Remove(size_t{0});
  Prefs::SetJson(kBuildsOn, names);
}

static Json Changes() {
  Json changes = Json::EmptyObject();
  const SettingsStore::Values& settings = Settings::store().all();
  for (const auto& [key, sent] : changedSince) {
    for (const char* const kind : {"whole", "fractions", "texts", "secrets"})
      changes.Edit(kind).Set(key, {});
    if (const auto found = settings.find(key); found != settings.end())
      ::AddTo(changes, key, found->second);
  }
  return changes;
}

static Action& beginAnew = PerWorld();  // when he has been told
std::function<WholePlayer::News()>& WholePlayer::news = PerWorld();
static bool& isTold = PerWorld(false);

bool WholePlayer::joinsLater() {
  return !elsewhere.save.IsNull();
}

void WholePlayer::AddTo(Json& request) {
  App::Player()->SaveState();
  Settings::store().Flush();  // which counts what he has done, and notes what has changed
  request.Edit("user").Set("deeds", Prefs::GetInt("save_deeds"));
  if (!Deeds::hasTouchedAnything() && !beginAnew) elsewhere = {};
  const bool joins = joinsLater();
  const Json names = joins ? elsewhere.names : Prefs::GetJson(kBuildsOn);
  const std::string name = Ledger::NewName();
  Json save = Json().Set("name", name).Set("builds_on", names);
  if (joins)
    save.Set("copy", JoinedSave::Of(Save(), elsewhere.save, MetaGame().BuildsWith()).Write());
  else if (changedSince.contains(kAll))
    save.Set("copy", Save().Write());
  else
    save.Set("changes", Changes().Write());
  request.Set("save", save);
  joins ? void(elsewhere.names = With(names, name)) : Prefs::SetJson(kBuildsOn, With(names, name));
  Settings::FlushNow();  // before the server can know of it
}

// False for a damaged one, too.
static bool CanBegin(const Json& copy) {
  const std::string game = Options::current().game;
  return Player::IsPossibleLevel(copy["whole"]["player_level"].Int()) &&
         copy["whole"][Player::key_created].Int() > 0 && copy["game"].Text(game) == game;
}

// Unless he has gone on from there on the other device, and won it.
static Action LevelToWin() {
  return Deeds::AreNewTo(elsewhere.save) ? BehaviorHooks::Get().solvedLevel() : Action();
}

// Who signs in, or comes after a new installation, hears as whom he is signed in here. For others
// the answer says nothing of that.
static void SignInAs(const Json& user) {
  for (const auto& [key, name] : {std::pair("player_email", "email"),
                                  {"verified_email", "verified_email"},
                                  {"apple_user_id", "apple_user_id"}})
    if (user.Has(name)) Prefs::SetString(key, user[name].Text());
}

bool WholePlayer::ComesBack(const Json& answer, const Json& changed) {
  const Json &sent = answer["save"], &user = answer["user"];
  const std::string id = user["id"].Text(), ownId = Prefs::GetString("player_id", " ");
  if (id.empty() || !sent.IsObject()) return false;
  beginAnew = {};
  const bool isReading = std::exchange(isTold, false);
  const Json theirs = Json::Parse(sent["copy"].Text()).value_or(Json()), own = Save();
  const std::string name = sent["name"].Text();
  // Who signs in may have an account already, and be somebody else from now on.
  const bool isAnother = id != ownId && ownId != " ";
  const auto joined = [=, buildsWith = MetaGame().BuildsWith()] {
    return isAnother ? theirs : JoinedSave::Of(Save(), theirs, buildsWith);
  };
  if (!CanBegin(theirs)) Log::Warning("The server's copy of the save is damaged");
  if (!CanBegin(theirs) || (!isAnother && joined() == own)) {
    if (isAnother) return false;
    Prefs::SetJson(kBuildsOn, With(Prefs::GetJson(kBuildsOn), name));
    return SendWholeNext(), false;
  }
  elsewhere = {Json().Add(name), theirs};
  const bool goesOnHere = !isAnother && !JoinedSave::IsBehind(own, theirs);
  if (goesOnHere && Deeds::hasTouchedAnything()) return false;
  const bool keepsBought = answer["keeps_purchases"].Bool();
  const Action begin([=] {
    Log::Info("The player comes back from the server");
    const auto then = [=, names = elsewhere.names, hasRead = isTold || isAnother] {
      SignInAs(user);
      for (const auto& [key, value] : changed.Members())
        value.IsNull() ? Prefs::DeleteKey(key) : Prefs::SetString(key, value.Text());
      Prefs::SetJson(kBuildsOn, names);
      if (hasRead) Ledger::NoteTold();
    };
    StartAnewAs(id, joined, isAnother && !keepsBought, then);
  });
  news = [=] {  // a move may go on until then
    const Json now = joined();
    const Json here = Ledger::By(), brought = In(now, JoinedSave::kBrought)[here[size_t{0}].Text()];
    const bool isNew = !isAnother && brought[Ledger::kBy] == here;  // not told yet
    const bool isBuiltHereLost = BuiltHere() > MetaGame().BuiltIn(now);
    // What a kill has left only with the server was done here.
    const bool goesOnThere = isAnother || (JoinedSave::IsBehind(Save(), theirs) &&
                                           !Contains(theirs["texts"]["save_deeds_device"].Text(),
                                                     DeviceIdPlugin::GetOwnMark()));
    return News{now["whole"]["player_level"].Int(), isNew ? brought : Json(), isBuiltHereLost,
                goesOnThere && (isBuiltHereLost || Deeds::AreNewTo(theirs))};
  };
  const bool mustWait = news().isAny || Deeds::hasTouchedAnything() || LevelToWin();
  if (!changed.IsNull() || goesOnHere || isAwaited || !mustWait) return begin(), true;
  beginAnew = begin;
  isTold = isReading;
  return ownId == " ";  // who has an id is no newcomer, and would have signed out of his account
}

void WholePlayer::TellOrGoOn(bool mayGoOn) {
  if (!beginAnew || isTold) return;
  const Action win = LevelToWin();
  isTold = !win && news().isAny;
  if (mayGoOn && !isTold) win ? win() : GoOn();
}

bool WholePlayer::waits() {
  return beginAnew && isTold;
}

void WholePlayer::GoOn() {
  std::exchange(beginAnew, {})();
}

static const DriverCommand save("save", "", "all that the player's save holds, a line each",
                                [](Driver&, const std::string&) {
                                  DriverAnswer answer;
                                  const Json kinds = WholePlayer::Save();
                                  for (const auto& [kind, values] : kinds.Members())
                                    for (const auto& [key, value] : values.Members())
                                      answer.Add(Json().Set("key", key).Set("value", value));
                                  return answer;
                                });
