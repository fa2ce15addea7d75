/*
 * Gathers facts about the desktop and answers the game's native plugin calls with them. The facts
 * live in one object that Device::facts() hands out by reference. The plugins look at it at each
 * call, so a test that changes a fact changes the next answer. A reset gathers the facts anew.
 */
#include "platform/Device.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/scene/World.h"
#include "platform/NativePlugin.h"

#include <SDL2/SDL_locale.h>
#include <sys/utsname.h>
#include <unistd.h>

static DeviceFacts ThisDesktop() {
  DeviceFacts facts;
  // The text in this file ends with a line break, which Trim takes off. Where it cannot be read,
  // the model is "PC".
  facts.model = Trim(Files::Read("/sys/devices/virtual/dmi/id/product_name").value_or("PC"));
  if (utsname system; uname(&system) == 0)
    facts.osVersion = Concat(std::string_view(system.sysname), " OS ", system.release);

  if (SDL_Locale* const wanted = SDL_GetPreferredLocales()) {  // the first suits the player best
    if (wanted->language) facts.language = wanted->language;
    // For de_DE the language is "de" and both countries are "DE"; for a plain "de" the countries
    // stay empty.
    if (wanted->country) facts.country = facts.localeCountry = wanted->country;
    // SDL allocates the whole list as one block, so this single call frees it.
    SDL_free(wanted);
  }
  return facts;
}

static const ResetWith reset([] { Device::facts() = ThisDesktop(); });

// Being local, the object is made on first use, even if another file's static asks early.
DeviceFacts& Device::facts() {
  static DeviceFacts facts = ThisDesktop();
  return facts;
}

// ---- the plugins that tell of it ----

using Arguments = NativePlugin::Arguments;

// The member is part of the template, so each fact gets a function of its own with the signature
// that a plugin needs.
template <auto fact>
static Json Tell(const Arguments&) {
  return Device::facts().*fact;
}

static Json Locale(const Arguments&) {
  const DeviceFacts& facts = Device::facts();
  // Gives "de-DE", or just "de" without a country.
  return Concat(facts.language, facts.localeCountry.empty() ? "" : "-", facts.localeCountry);
}

template <int pages>
static Json Bytes(const Arguments&) {
  // Pages times bytes per page: 1000000 pages of 4096 bytes give the text "4096000000", which
  // would not fit an int.
  return ToText(sysconf(pages) * sysconf(_SC_PAGESIZE));
}

static const NativePlugin identity("DeviceIdPlugin",
                                   {{"getDeviceId", Tell<&DeviceFacts::id>},
                                    {"getAndroidVersion", Tell<&DeviceFacts::osVersion>},
                                    {"getVersionCode", Tell<&DeviceFacts::clientVersion>},
                                    {"getMacAddress", Tell<&DeviceFacts::macAddress>},
                                    {"getCountry", Tell<&DeviceFacts::country>},
                                    {"getCountryFromLocale", Tell<&DeviceFacts::localeCountry>},
                                    {"isEmulator", Tell<&DeviceFacts::emulator>}});
static const NativePlugin adId("AdIdPlugin",
                               {{"getGoogleAdId", Tell<&DeviceFacts::advertisingId>}});
static const NativePlugin properties("DeviceProperties",
                                     {{"getLocaleFromDevice", Locale},
                                      {"getFreeMemory", Bytes<_SC_AVPHYS_PAGES>},
                                      {"getMaxMemory", Bytes<_SC_PHYS_PAGES>}});
static const NativePlugin push("gcm.RemoteNotificationPlugin",
                               {{"getRegistrationToken", Tell<&DeviceFacts::pushToken>}});
// A desktop shows no dialog while the game starts, so there is none to take down.
static const NativePlugin loading("LoadingDialogPlugin",
                                  {{"RemoveView", [](const Arguments&) { return Json(); }}});
