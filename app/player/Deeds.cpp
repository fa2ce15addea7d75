#include "app/player/Deeds.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"

#include <algorithm>
#include <tuple>
#include <utility>

static constexpr std::string_view kDeeds = "save_deeds", kDevice = "save_deeds_device",
                                  kSetBack = "save_set_back", kBlows = "save_blows";
// An older game had a name for the device that goes on, and counts that nobody needs any more.
static constexpr std::string_view kDeviceBefore = "save_goes_on",
                                  kNeedless[] = {"save_began_with", "save_times_sent",
                                                 "save_sent_before", "save_last_blow"};

static int touchesCounted = 0, touchesAtArrival = 0;
static SettingsStore::Keyring writtenByTime;  // since the last flush
static int flushes = 0;
static std::string balancesCounted;
static const ResetWith reset([] {
  touchesCounted = touchesAtArrival = 0;
  writtenByTime.clear();
  flushes = 0;
  balancesCounted.clear();
});

// A synchronisation counts before the next flush, which then still finds the same changes.
static SettingsStore::Keyring& WrittenByTime() {
  const int before = std::exchange(flushes, Settings::store().flushes());
  if (before != flushes) writtenByTime.clear();
  return writtenByTime;
}

static std::string Balances() {
  const Player& player = *App::Player();
  return Concat(player.credits(), " ", player.gems(), " ", player.stars(), " ", player.food());
}

Deeds::TimePasses::TimePasses()
    : before_(Settings::store().changes()), balancesBefore_(Balances()) {}

Deeds::TimePasses::~TimePasses() {
  SettingsStore::Keyring& written = WrittenByTime();
  for (const std::string& key : Settings::store().changes())
    if (!before_.contains(key)) written.insert(key);
  if (balancesCounted == balancesBefore_) balancesCounted = Balances();
}

static bool HasPlayerChanged() {
  const SettingsStore::Keyring& byTime = WrittenByTime();
  return std::ranges::any_of(Settings::store().changes(), [&](const std::string& key) {
    return !WholePlayer::IsOfDevice(key) && !byTime.contains(key);
  });
}

// What comes later than that, such as a new day, comes of no touch before it.
static constexpr double kSoon = 300;  // seconds

static void CountWhatChanged() {
  if (!HasPlayerChanged()) return;
  const int touches = std::exchange(touchesCounted, Input::touches());
  const std::string balances = std::exchange(balancesCounted, Balances());
  const bool hasTouched = touches != touchesCounted && Input::untouchedFor() < kSoon;
  const bool isDeed = hasTouched || balances != balancesCounted;
  if (isDeed && touchesCounted > 0) Deeds::Count();
}

static const Step counting(kAllGames, App::Modules(), 0,
                           [](App&) { Settings::saving.Add(Action(CountWhatChanged)); });

static int Number() {
  return std::max(Prefs::GetInt(kDeeds), 0);
}

static void Write(int deeds, const std::string& device) {
  Prefs::SetInt(kDeeds, deeds);
  Prefs::SetString(kDevice, device);
  Prefs::DeleteKey(kDeviceBefore);
  for (const std::string_view key : kNeedless) Prefs::DeleteKey(key);
}

void Deeds::Count() {
  Write(Number() + 1, App::Player()->uuid);
}

void Deeds::CountBlow() {
  Prefs::SetInt(kBlows, Prefs::GetInt(kBlows) + 1);
  Write(Number(), App::Player()->uuid);
}

void Deeds::CountStepBack() {
  Prefs::SetInt(kSetBack, Prefs::GetInt(kSetBack) + 1);
}

Json Deeds::State() {
  return Json()
      .Set("set_back", Prefs::GetInt(kSetBack))
      .Set("level", App::Player()->level())
      .Set("deeds", Number())
      .Set("blows", Prefs::GetInt(kBlows))
      .Set("device", Prefs::GetString(kDevice, Prefs::GetString(kDeviceBefore)));
}

void Deeds::GoOnFrom(const Json& state) {
  for (const auto& [key, name] : {std::pair(kSetBack, "set_back"), std::pair(kBlows, "blows")})
    if (const int count = state[name].Int(); count != Prefs::GetInt(key)) Prefs::SetInt(key, count);
  Write(state["deeds"].Int(), state["device"].Text());
}

// An older game left that count to the server.
static void TakeStepsBackOfOlderGame(const Json& state) {
  const bool isOwn = state["device"] == Deeds::State()["device"];
  if (!Prefs::HasKey(kSetBack) && isOwn) Prefs::SetInt(kSetBack, state["set_back"].Int());
}

bool Deeds::AreFewerThan(const Json& state) {
  TakeStepsBackOfOlderGame(state);
  const auto done = [](const Json& save) {
    return std::tuple(save["set_back"].Int(), save["level"].Int(), save["deeds"].Int(),
                      save["blows"].Int());
  };
  const Json own = State();
  return done(own) < done(state) || (done(own) == done(state) && own["device"] != state["device"]);
}

// What the return itself writes follows from no earlier touch: all those were saved as he left.
void Deeds::Arrive() {
  touchesCounted = touchesAtArrival = Input::touches();
}

bool Deeds::hasTouchedAnything() {
  return Input::touches() != touchesAtArrival;
}
