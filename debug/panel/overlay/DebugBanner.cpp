/*
 * Shows a line of player flags and short-lived error entries, both switched by one setting. The
 * setting has a stored value and one for this run, which goes first; a change is announced by a
 * notification, and the banner reads the setting again when it arrives. One banner exists per
 * world, and it survives scene changes. Server errors arrive as notifications too, each of which
 * makes its own entry.
 */
#include "debug/panel/overlay/DebugBanner.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/timing/FrameSkipper.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "net/JsonApiRequester.h"
#include "net/reports/ServerRequestTracker.h"

#include <optional>

DESCRIBE(DebugBanner, Component) {
  REQUIRED(staticBanner, staticBannerText, dynamicBanner, dynamicLogMoldkit);
  FIELDS(dynamicLogTime);
  FUNCTIONS(ToggleDebugBanner, UpdateDynamicLog);
}
DESCRIBE(DebugBannerLog, Component) {
  REQUIRED(log);
}

static constexpr std::string_view kShown = "isDebugBannerShown";

static bool& isInitialized = PerWorld(false);
static std::optional<bool>& shownForThisRun = PerWorld();

bool DebugBanner::IsShown() {
  // The value for this run wins over the stored one: with 1 stored and false set for the run, the
  // banner is hidden, and the stored 1 stays as it was.
  return shownForThisRun.value_or(Prefs::GetInt(kShown) == 1);
}

void DebugBanner::SetShown(bool shown) {
  Prefs::SetInt(kShown, shown);
  // Sets the value for this run as well; an earlier one would otherwise go on hiding what was just
  // stored.
  SetShownForThisRun(shown);
}

void DebugBanner::SetShownForThisRun(bool shown) {
  shownForThisRun = shown;
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "ToggleDebugBanner");
}

void DebugBanner::OnCreated() {
  // A second banner in the same world goes at once, before it can subscribe or change the request
  // tracker.
  if (!CompanyDevices::CompanyDevice() || isInitialized) return object()->DestroyNow();
  isInitialized = true;
  object()->Survive();
  staticBannerText->SetText("");
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &DebugBanner::UpdateStaticLog};
  while (SceneObject* const entry = dynamicBanner->child(0)) entry->Destroy();
  // Called directly for the first state, since a notification comes only with a later change.
  ToggleDebugBanner();
  // These are the names of the methods listed in FUNCTIONS above, and SetShownForThisRun posts the
  // second, so a renamed method has to be changed in all of these places.
  NotificationCenter::DefaultCenter()->AddObserver(this, {"UpdateDynamicLog", "ToggleDebugBanner"});
  // Unless the request tracker is switched on, nobody else would tell of the server's errors.
  if (auto& tracker = App::ApiRequester()->responseTracker; !tracker)
    tracker = [](const JsonRequestStats&, const Json& answer) {
      // The handler captures nothing, so it does not depend on this banner being alive.
      ServerRequestTracker::LogDynamicError(answer);
    };
}

void DebugBanner::ToggleDebugBanner() {
  staticBanner->SetActive(IsShown());
  dynamicBanner->SetActive(IsShown());
}

void DebugBanner::UpdateStaticLog() {
  const Player& player = *App::Player();
  staticBannerText->SetText(Concat(player.isTroll ? "Troll" : "", " ",
                                   player.NetworkPurchaser() ? "NetworkPurchaser" : ""));
}

// A notification without "e" is ignored. Entries have separate lifetimes, so several can stand
// together: with the default of 3 seconds, errors at 0 and 2 leave at 3 and 5. They are also made
// while the banner is hidden.
void DebugBanner::UpdateDynamicLog(Notification& notification) {
  if (!notification.data.Has("e")) return;
  SceneObject* const entry = SceneObject::Copy(dynamicLogMoldkit, dynamicBanner);
  entry->SetActive(true);
  entry->Get<DebugBannerLog>()->Setup(notification.data["e"].Text());
  entry->DestroyAfter(dynamicLogTime);
}

void DebugBannerLog::Setup(std::string_view text) {
  log->SetText(text);
}
