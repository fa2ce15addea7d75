#include "platform/Device.h"

#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/play/KeptState.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"

#include <SDL2/SDL_locale.h>
#include <SDL2/SDL_platform.h>
#include <cmath>
#include <random>
#include <sys/utsname.h>

static DeviceFacts ThisDesktop() {
  DeviceFacts facts;
  facts.advertisingId = facts.idfa = "NA";
  facts.clientVersion = "1.0.0";
  facts.platform = SDL_GetPlatform();
  facts.model = Trim(Files::Read("/sys/devices/virtual/dmi/id/product_name").value_or("PC"));
  if (utsname system; uname(&system) == 0)
    facts.osVersion = Concat(std::string_view(system.sysname), " ", system.release);

  facts.language = "en";
  if (SDL_Locale* const wanted = SDL_GetPreferredLocales()) {  // the first suits the player best
    if (wanted->language) facts.language = wanted->language;
    if (wanted->country) facts.country = facts.localeCountry = wanted->country;
    SDL_free(wanted);
  }
  return facts;
}

static const ResetWith reset([] { Device::facts() = ThisDesktop(); });

DeviceFacts& Device::facts() {
  static DeviceFacts facts = ThisDesktop();
  return facts;
}

// Not from the game's random numbers, which two installations can have in common.
static std::string NewId() {
  std::random_device chance;
  std::string id = "uia-";
  for (int i = 0; i < 12; ++i) id += static_cast<char>('A' + chance() % 26);
  return id;
}

// Kept twice, so that it outlives damage to the save as well as to the device's own file.
std::string Device::Id() {
  static constexpr std::string_view kStored = "player_cached_uia";
  static const KeptState kept("identity", KeptState::Of::Device);
  if (!facts().id.empty()) return facts().id;
  std::string id = kept.Read()["id"].Text();
  if (id.empty()) {
    id = Settings::store().GetText(kStored);
    if (id.empty()) id = NewId();
    kept.Write(Json().Set("id", id));
  }
  if (!Settings::store().Has(kStored)) Settings::store().SetText(kStored, id);
  return id;
}

int Device::TimeZone() {
  const DateTime utc = Clock::utcNow();
  return static_cast<int>(std::nearbyint((Clock::ToLocal(utc) - utc).totalHours()));
}
