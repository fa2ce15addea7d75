/*
 * Decides which writes to the settings are deeds of the player and counts them per device.
 * CountWhatChanged runs on Settings::written and passes over keys of the device, of lessons and of
 * TimePasses. The latter gather in writtenByTime, which each run takes and empties.
 */
#include "app/player/Deeds.h"

#include "app/App.h"
#include "app/due/Paid.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <utility>

static int &touchesCounted = PerWorld(0), &touchesAtArrival = PerWorld(0);
static SettingsStore::Keyring& writtenByTime = PerWorld();  // since the last flush

Deeds::TimePasses::TimePasses() : before_(Settings::store().changes()) {}

// Only keys that were not yet changed when it began are put down to time. A key that the player
// changed before stays his, even if written again meanwhile.
Deeds::TimePasses::~TimePasses() {
  for (const std::string& key : Settings::store().changes())
    if (!before_.contains(key)) writtenByTime.insert(key);
}

static void CountWhatChanged() {
  const bool hasAdded = Ledger::WriteLine() && Input::touches() > 0;
  // Emptied before the early return below, or these keys would also excuse changes in a later run.
  const SettingsStore::Keyring byTime = std::exchange(writtenByTime, {});
  const auto isNoDeed = [&](const std::string& key) {
    return WholePlayer::IsOfDevice(key) || Deeds::lessons().contains(key) || byTime.contains(key);
  };
  if (std::ranges::all_of(Settings::store().changes(), isNoDeed)) return;
  const int touches = Input::touched() && !World::away() ? Input::touches() : touchesCounted;
  // The exchange stands first so that the touch is always noted. Further writes during the same
  // touch then add no deed of their own.
  if (std::exchange(touchesCounted, touches) != touches || hasAdded) Deeds::Count();
}

static const Step counting(kAllGames, App::Modules(), 0,
                           [](App&) { Settings::written.Add(Action(CountWhatChanged)); });

static StoredSetting<int> deedsHere{"deeds_here"};  // never fewer, whichever save is taken over

void Deeds::Count() {
  ServerHandler::SendSoon(60);  // seconds of play are the most to lose with the device
  CountIn("save_deeds");
  if (Settings::store().changes().contains(Paid::kNotHad)) return;  // comes back with its price
  const std::string device = Ledger::Device();
  Json all = Prefs::GetJson(kByDevice);
  // With 4 in the save and 7 remembered here, the next deed is the 8th.
  deedsHere = std::max<int>(deedsHere, all[device].Int()) + 1;
  Prefs::SetJson(kByDevice, all.Set(device, int{deedsHere}));
}

bool Deeds::AreNewTo(const Json& theirs) {
  const std::string device = Ledger::Device();
  return Prefs::GetJson(kByDevice)[device].Int() > WholePlayer::In(theirs, kByDevice)[device].Int();
}

void Deeds::CountIn(std::string_view key) {
  Prefs::SetInt(key, std::max(Prefs::GetInt(key), 0) + 1);
  Prefs::SetString("save_deeds_device", Ledger::Device());
}

void Deeds::Arrive() {
  touchesAtArrival = Input::touches();
}

bool Deeds::hasTouchedAnything() {
  return Input::touches() != touchesAtArrival || PlayerHooks::Get().isAboutToHaveSomething();
}
