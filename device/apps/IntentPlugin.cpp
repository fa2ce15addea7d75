/*
 * Sends requests for other apps to the native plugin, and adds two helpers that need no device.
 * Without the plugin a request does nothing and a question gets an empty Json.
 */
#include "device/apps/IntentPlugin.h"

#include "engine/data/Names.h"
#include "platform/NativePlugin.h"

#include <algorithm>
#include <cctype>

ENUM_NAMES(IntentPlugin::Network, TWITTER, GOOGLE_PLUS, CALENDAR)

static Json Call(std::string_view method, const NativePlugin::Arguments& arguments = {}) {
  const NativePlugin* const plugin = NativePlugin::instance("IntentPlugin");
  return plugin ? plugin->Call(method, arguments) : Json();
}

void IntentPlugin::showIntent(Network network, std::string_view text, std::string_view filePath) {
  Call("showIntent", {NameOf(network), text, filePath});
}

bool IntentPlugin::isAppInstalledInDevice(Network network) {
  // The other networks give false without a call to the device.
  return network == Network::TWITTER && Call("isTwitterInstalled").Bool();
}

void IntentPlugin::mediaScanIntent(std::string_view filePath) {
  Call("mediaScanIntent", {filePath});
}

bool IntentPlugin::isTaskAvailable(Goal goal) {
  return std::ranges::count(AvailableTask, goal) > 0;
}

std::string IntentPlugin::defaultMachineName(std::string_view key) {
  std::string name;
  bool inWord = false;
  for (const unsigned char letter : key) {
    // A capital gets a blank before it only after a letter, digit or underscore, so "ABTest"
    // becomes "A B Test".
    if (inWord && std::isupper(letter)) name += ' ';
    name += static_cast<char>(letter);
    inWord = std::isalnum(letter) || letter == '_';
  }
  return name;
}
