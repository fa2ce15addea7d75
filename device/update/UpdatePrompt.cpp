/*
 * Decides from the server's version text whether WGUpdatePromptPopup opens. ShowUpdatePrompt hands
 * the knobs to UpdatePrompt::Init, on arrival and after server updates. Init compares the text
 * with the client's version and with the hash kept in PLAYER_STATS, which is its memory between
 * sessions. Without such an entry it only stores one.
 */
#include "device/update/UpdatePrompt.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "device/update/WGUpdatePromptPopup.h"
#include "engine/data/Log.h"
#include "platform/DeviceIdPlugin.h"
#include "ui/windows/StartPopups.h"

static const AppComponentOf<UpdatePromptComponent> updatePromptRegistered(kAllGames,
                                                                          "UpdatePromptComponent",
                                                                          6);

static bool HasMetOne() {
  return App::Player()->PLAYER_STATS.contains(ToText(UpdatePrompt::deviceVersionCode));
}

static const StartPopup onArrival(kAllGames, 15, [](Arrival&) {
  if (HasMetOne()) UpdatePromptComponent::ShowUpdatePrompt();
});

UpdatePromptComponent::UpdatePromptComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "UpdatePromptComponent";
}

void UpdatePromptComponent::onServerUpdate() {
  // Without an entry Init cannot open a window, so it may run at once. Otherwise it waits for its
  // turn among the start popups.
  HasMetOne() ? StartPopups::TellOnceFree(&ShowUpdatePrompt) : ShowUpdatePrompt();
}

void UpdatePromptComponent::ShowUpdatePrompt() {
  const Json knobs = KnobsModel::getUpdatePromptConfiguration();
  // Init ignores null, so an empty object stands in and lets it go on.
  UpdatePrompt::Init(knobs.IsNull() ? Json::EmptyObject() : knobs);
}

// ---- versions ----

// The parts of the first number in the text: "1", "5", "2" of "v1.5.2 force".
static std::vector<std::string> Digits(std::string_view text) {
  // Without a digit the search gives npos, and the minimum cuts this to the text's length, since
  // removing more than that is undefined.
  text.remove_prefix(std::min(text.find_first_of("0123456789"), text.size()));
  return Split(text.substr(0, text.find_first_not_of("0123456789.")), ".", EmptyParts::Drop);
}

// Without closing zeros, so that 2.0 is the same as 2.
static std::vector<int64_t> Parts(std::string_view text) {
  std::vector<int64_t> parts;
  for (const std::string& digits : Digits(text)) parts.push_back(Json(digits).Long());
  while (!parts.empty() && parts.back() == 0) parts.pop_back();
  return parts;
}

float UpdatePrompt::getNumericVersion(std::string_view text) {
  std::vector<std::string> digits = Digits(text);
  // Exactly two parts remain: "1.5.2" gives 1.5, "2" gives 2.0, and no digits give 0.
  digits.resize(2, "0");
  float number = 0;
  FromText(Join(digits, "."), number);
  return number;
}

static bool IsOlder(std::string_view version, std::string_view than) {
  // The number from the first two parts is compared first. For 1.5.2 and 1.5.3 it is 1.5 both
  // times, so the lists {1, 5, 2} and {1, 5, 3} decide.
  return std::pair(UpdatePrompt::getNumericVersion(version), Parts(version)) <
         std::pair(UpdatePrompt::getNumericVersion(than), Parts(than));
}

// FNV-1a. Another function would ask every player once more.
static Decimal Hash(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (const unsigned char byte : text) hash = (hash ^ byte) * 16777619u;
  // The cast makes values from 2147483648 up negative. Saved hashes have this form, so it must
  // stay.
  return static_cast<int32_t>(hash);
}

static void Remember(std::string_view version) {
  App::Player()->PLAYER_STATS[ToText(UpdatePrompt::deviceVersionCode)] = Hash(version);
  App::Player()->SaveState();
}

// ---- whether to ask ----

void UpdatePrompt::Init(const Json& serverConfiguration) {
  if (serverConfiguration.IsNull()) return;
  const std::string versionCode = serverConfiguration["android_version_code"].Text();
  const std::string client = DeviceIdPlugin::GetClientVersion();
  const bool skip = Contains(versionCode, "skip"), force = Contains(versionCode, "force");
  const bool versionMatchesCurrent = Parts(versionCode) == Parts(client);
  const bool versionLessThanCurrent = IsOlder(versionCode, client);
  Log::Info("UPDATE PROMPT: versionCode = ", versionCode, ", clientVersion = ", client);
  Log::Info("UPDATE PROMPT: skip = ", skip, ", force = ", force,
            ", versionMatchesCurrent = ", versionMatchesCurrent,
            ", versionLessThanCurrent = ", versionLessThanCurrent);

  const auto& stats = App::Player()->PLAYER_STATS;
  const auto asked = stats.find(ToText(deviceVersionCode));
  // Comes before any look at force, so even a forced text is only noted at the first meeting.
  if (asked == stats.end()) return Remember(versionCode);
  if (asked->second == Hash(versionCode)) return;

  const bool due = !skip && !versionMatchesCurrent && !versionLessThanCurrent;
  // A forced text is not noted, so the comparison above lets it through again next time. Other
  // texts are noted even when no window is due.
  if (!force) Remember(versionCode);
  if (!due) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGUpdatePromptPopup>())
    popup->Setup(serverConfiguration["android_url"].Text(), force);
}

void UpdatePrompt::DebugResetPlayerStatsVersion() {
  // Leaves an entry behind, so the next differing server text counts as a new one and not as the
  // first.
  Remember(DeviceIdPlugin::GetClientVersion());
}
