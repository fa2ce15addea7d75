#include "app/player/WholePlayer.h"

#include "app/App.h"
#include "app/due/Receipts.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"

#include <algorithm>
#include <random>

// Which device goes on with the player, by a name that it draws for itself, with which copy it
// began, and how often it has ever sent one, and had by then: a restored backup has sent fewer.
static constexpr std::string_view kGoesOn = "save_goes_on", kBeganWith = "save_began_with",
                                  kTimesSent = "save_times_sent", kSentBefore = "save_sent_before";
static constexpr int kInPart = -1;  // it began with no copy, and has not all of him

// What stays with the device.
static constexpr std::string_view kOfDevice[] = {
    kGoesOn,
    kBeganWith,
    kTimesSent,
    kSentBefore,
    "keystash_password",
    "player_uuid",
    "player_cached_uia",
    "player_cached_an",  // who the device is
    "fb_access_token",
    "player_online_fb_id",  // logged in there
    "desktop_notifications",
    "PP_SavedDLC",  // planned and downloaded there
};
static constexpr std::string_view kKnobs = "knob:";  // the server sends them anyway

static bool IsOfDevice(std::string_view key) {
  return key.starts_with(kKnobs) || std::ranges::count(kOfDevice, key) > 0;
}

// ---- the copy ----

Json WholePlayer::Save() {
  Json whole = Json::EmptyObject(), fractions = whole, texts = whole, secrets = whole;
  for (const auto& [key, value] : Settings::store().all()) {
    if (IsOfDevice(key)) continue;
    if (const auto* number = std::get_if<int64_t>(&value))
      whole.Set(key, *number);
    else if (const auto* fraction = std::get_if<double>(&value))
      fractions.Set(key, *fraction);
    else if (const auto plain = CKeystash::Plain(key))
      secrets.Set(key, *plain);
    else
      texts.Set(key, std::get<std::string>(value));
  }
  return Json()
      .Set("game", Options::current().game)
      .Set("whole", whole)
      .Set("fractions", fractions)
      .Set("texts", texts)
      .Set("secrets", secrets);
}

// A player who began anew before the copy came may have got further meanwhile.
static void Replace(const Json& save, int levelWon) {
  SettingsStore& settings = Settings::store();
  for (const std::string& key : settings.Keys())
    if (!IsOfDevice(key)) settings.Remove(key);
  const auto take = [&](std::string_view kind, auto set) {
    for (const auto& [key, value] : save[kind].Members())
      if (!IsOfDevice(key)) set(key, value);
  };
  take("whole", [&](auto& key, const Json& value) { settings.SetInt(key, value.Long()); });
  take("fractions",
       [&](auto& key, const Json& value) { settings.SetFraction(key, value.Double()); });
  take("texts", [&](auto& key, const Json& value) { settings.SetText(key, value.Text()); });
  take("secrets", [](auto& key, const Json& value) { CKeystash::SetString(key, value.Text()); });
  if (levelWon > settings.GetInt("player_level")) settings.SetInt("player_level", levelWon);
}

// ---- the road ----

static std::string NewName() {
  std::random_device chance;  // the game's own numbers, two devices can have in common
  return Concat(chance(), "-", chance());
}

void WholePlayer::AddTo(Json& request) {
  App::Player()->SaveState();
  Settings::saving();
  if (!Prefs::HasKey(kGoesOn)) Prefs::SetString(kGoesOn, NewName());
  Prefs::SetInt(kTimesSent, Prefs::GetInt(kTimesSent) + 1);
  request.Set("save", Json()
                          .Set("goes_on", Prefs::GetString(kGoesOn))
                          .Set("began_with", Prefs::GetInt(kBeganWith))
                          .Set("times_sent", Prefs::GetInt(kTimesSent))
                          .Set("sent_before", Prefs::GetInt(kSentBefore))
                          .Set("copy", Save().Write()));
}

// A request that a later one has overtaken looks like that of an old backup.
static bool IsOwn(const Json& sent, const std::string& id) {
  return Prefs::GetString("player_id") == id &&
         Prefs::GetString(kGoesOn) == sent["goes_on"].Text() &&
         Prefs::GetInt(kTimesSent) >= sent["times_sent"].Long();
}

static void BeginWith(int number) {
  Prefs::SetInt(kBeganWith, number);
  Prefs::SetInt(kSentBefore, Prefs::GetInt(kTimesSent));
}

static void GoOnFrom(int number) {
  Prefs::SetString(kGoesOn, NewName());
  BeginWith(number);
}

bool WholePlayer::ComesBack(const Json& answer, const Json& changed) {
  const Json& sent = answer["save"];
  const std::string id = answer["user"]["id"].Text();
  if (id.empty() || !sent.IsObject() || IsOwn(sent, id)) return false;
  const int number = sent["number"].Int();
  const Json copy = Json::Parse(sent["copy"].Text()).value_or(Json());
  const std::string game = Options::current().game;
  if (!Player::IsPossibleLevel(copy["whole"]["player_level"].Int()) ||
      copy["game"].Text(game) != game) {
    Log::Warning("The server's copy of the save is damaged; this device's takes its place");
    GoOnFrom(number);
    return false;
  }
  const bool beganAnew = Prefs::GetString("player_id", " ") == " ";
  const int levelWon = beganAnew ? int(Prefs::GetInt("player_level")) : 0;
  // Who signs in may have an account already, and be somebody else from now on.
  const bool bringsBought = !answer["keeps_purchases"].Bool();
  Log::Info("The player comes back from the server");
  Settings::StartAnewWith([=] {
    const Json bought = bringsBought ? Receipts::All() : Json();
    Replace(copy, levelWon);
    for (const auto& [key, value] : changed.Members()) Prefs::SetString(key, value.Text());
    Prefs::SetString("player_id", id);
    GoOnFrom(number);
    Receipts::BringAlong(bought);
  });
  return true;
}

void WholePlayer::CameInPart() {
  BeginWith(kInPart);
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
