#include "app/player/WholePlayer.h"

#include "app/App.h"
#include "app/due/Receipts.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/LostSave.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <optional>

// What stays with the device.
static constexpr std::string_view kOfDevice[] = {
    "keystash_password",
    "player_uuid",
    "player_cached_uia",
    "player_cached_an",  // who the device is
    "fb_access_token",
    "player_online_fb_id",
    "rpm_previous_progression",  // logged in there, or about to
    "desktop_notifications",
    "desktop_notification_tapped",
    "server_time",  // measured by its clocks
    "PP_SavedDLC",  // planned and downloaded there
};
static constexpr std::string_view kKnobs = "knob:";  // the server sends them anyway

bool WholePlayer::IsOfDevice(std::string_view key) {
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
    if (!WholePlayer::IsOfDevice(key)) settings.Remove(key);
  const auto take = [&](std::string_view kind, auto set) {
    for (const auto& [key, value] : save[kind].Members())
      if (!WholePlayer::IsOfDevice(key)) set(key, value);
  };
  take("whole", [&](auto& key, const Json& value) { settings.SetInt(key, value.Long()); });
  take("fractions",
       [&](auto& key, const Json& value) { settings.SetFraction(key, value.Double()); });
  take("texts", [&](auto& key, const Json& value) { settings.SetText(key, value.Text()); });
  take("secrets", [](auto& key, const Json& value) { CKeystash::SetString(key, value.Text()); });
  if (levelWon > settings.GetInt("player_level")) settings.SetInt("player_level", levelWon);
}

// ---- the road ----

void WholePlayer::AddTo(Json& request) {
  App::Player()->SaveState();
  Settings::saving();
  request.Set("save", Deeds::State().Set("copy", Save().Write()));
}

static std::optional<Action> beginAnew;  // when he has been told
static const ResetWith reset([] { beginAnew.reset(); });

// False for a damaged one, too.
static bool CanBegin(const Json& copy) {
  const std::string game = Options::current().game;
  return Player::IsPossibleLevel(copy["whole"]["player_level"].Int()) &&
         copy["whole"][Player::key_created].Int() > 0 && copy["game"].Text(game) == game;
}

bool WholePlayer::ComesBack(const Json& answer, const Json& changed) {
  beginAnew.reset();
  const Json& sent = answer["save"];
  const std::string id = answer["user"]["id"].Text(), ownId = Prefs::GetString("player_id", " ");
  // Meanwhile he may have done more here.
  if (id.empty() || !sent.IsObject() || (id == ownId && !Deeds::AreFewerThan(sent))) return false;
  const Json copy = Json::Parse(sent["copy"].Text()).value_or(Json());
  if (!CanBegin(copy)) {
    Log::Warning("The server's copy of the save is damaged");
    return false;
  }
  const int levelWon = ownId == " " ? int(Prefs::GetInt("player_level")) : 0;
  // Who signs in may have an account already, and be somebody else from now on.
  const bool bringsBought = !answer["keeps_purchases"].Bool();
  const Json others = answer["purchases_kept"];
  const Action begin([=] {
    Log::Info("The player comes back from the server");
    Settings::StartAnewWith([=] {
      const Json bought = bringsBought ? Receipts::All() : Json();
      Replace(copy, levelWon);
      for (const auto& [key, value] : changed.Members()) Prefs::SetString(key, value.Text());
      Prefs::SetString("player_id", id);
      Deeds::GoOnFrom(sent);
      Receipts::BringAlong(bought);
      if (bringsBought && id != ownId && ownId != " ") Receipts::TakeOver(ownId);
      Receipts::AreAnothers(others);
    });
  });
  // What a kill has left only with the server was done here.
  const bool isNews = sent["device"].Text() != App::Player()->uuid;
  if (changed.IsNull() && isNews && Deeds::hasTouchedAnything() && !LostSave::holdsStart())
    beginAnew = begin;
  else
    begin();
  return true;
}

bool WholePlayer::waits() {
  return beginAnew.has_value();
}

void WholePlayer::GoOn() {
  if (beginAnew) std::exchange(beginAnew, std::nullopt).value()();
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
