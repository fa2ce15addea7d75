/*
 * Decides at start whether this device gets the debug tools, and if so sets up the panel, its
 * system facts and the banner once per world. After that the object lives on as the host of
 * routines that outlast a button press: the memory stress and the countdown before quitting. The
 * screenshot key is polled in its late update. The shortcuts at the end steer the same panel from
 * code and keep the state of pinned cheats beside it.
 */
#include "debug/panel/QaPanel_Instantiator.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "debug/panel/BrannochDebugOptionsController.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/DebugRows.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/play/Program.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/ui/touch/Input.h"
#include "platform/DeviceIdPlugin.h"

#include <filesystem>

DESCRIBE(QaPanel_Instantiator, Component) {
  FIELDS(screenshot);
}
DESCRIBE(DisableOnNonCompanyDevice, Component) {}

static const SceneManager<QaPanel_Instantiator> manager(kAllGames, "QaPanel Instantiator",
                                                        SceneType::Bootstrap, 1000);

QaPanelShortcuts::PinnedCheats& QaPanelShortcuts::pinnedCheats = PerWorld(PinnedCheats::None);
static bool& hasInited = PerWorld(false);

// ---- the gate ----

static const ApplicationConfig& Config() {
  return *App::Configuration()->appConfig;
}

// What the build has written down of itself.
static std::string BuildFact(std::string_view name) {
  const std::string path = Concat("build/", name, ".txt");
  return Resources::Exists(path) ? Trim(Resources::Text(path).value_or("")) : "";
}

static void AddSystemInfo() {
  ApplicationConfig& config = *App::Configuration()->appConfig;
  // Facts already in the configuration win; the build's text files only fill the empty ones. A
  // file that does not exist leaves the value empty.
  if (config.BuildTime.empty()) config.BuildTime = BuildFact("time");
  if (config.GitBranch.empty()) config.GitBranch = BuildFact("branch");

  // Each fact is a function, so the player and the configuration are read when it is called and
  // not when it is registered. The git log is the exception: it is read once here and the lambda
  // keeps the text.
  const std::pair<std::string_view, std::function<std::string()>> facts[] = {
      {"Game", [] { return Config().gameName; }},
      {"Built", [] { return Config().BuildTime; }},
      {"ENV", [] { return Config().Environment(); }},
      {"Branch", [] { return Config().GitBranch; }},
      {"Client", DeviceIdPlugin::GetClientVersion},
      {"Bucket", [] { return App::Player()->playerBucket; }},
      {"Player Created At", [] { return ToText(App::Player()->created_at); }},
      {"Github Log", [log = QaPanel_Instantiator::GetGitlog()] { return log; }}};
  for (const auto& [name, value] : facts) DebugPanel::AddSystemInfo("App Config", name, value);
  DebugPanel::AddSystemInfo("SDK Versions", "Helpshift SDK", [] { return "5.5.1"; });
  // The social network is a stand-in that is built with the game.
  DebugPanel::AddSystemInfo("SDK Versions", "Facebook", DeviceIdPlugin::GetClientVersion);
}

void QaPanel_Instantiator::OnStart() {
  if (!CompanyDevices::CompanyDevice()) return object()->Destroy();
  object()->Survive();
  // The flag belongs to the world and not to the object. A later instance also survives scene
  // changes, but it leaves here and does not set the panel up a second time.
  if (std::exchange(hasInited, true)) return;
  DebugPanel::Init();
  BrannochDebugOptionsController::OpenGameSpecificOptionsController();
  AddSystemInfo();
  Resources::Make("debug/panel/DebugBanner", nullptr);
}

void DisableOnNonCompanyDevice::OnCreated() {
  // The object is only switched off, not destroyed, so references to it from its template stay
  // valid.
  if (!CompanyDevices::CompanyDevice()) object()->SetActive(false);
}

// ---- what pages share ----

void QaPanel_Instantiator::OnLateUpdate() {
  if (Input::KeyPressed(screenshot)) SaveScreenshot(1);
}

// The name has the time to the second on a twelve-hour clock, which is why it ends in the half of
// the day; two pictures within one second share a name. A superSize above 1 enlarges the finished
// picture, so 2 makes 2160 x 3840 out of 1080 x 1920 without adding detail. The log line appears
// only when saving succeeded.
void QaPanel_Instantiator::SaveScreenshot(int superSize) {
  const std::string name = Concat("Screenshot--", Config().gamePathName, "-",
                                  Clock::localNow().Format("yyyy-MM-dd_hh-mm-ss-tt"), ".png");
  // Draws first, so that the picture shows the present state and not that of the last frame.
  Program::DrawNow();
  Picture picture = Screen::Screenshot();
  if (superSize > 1)
    picture = picture.Scaled(picture.width() * superSize, picture.height() * superSize);
  if (!picture.empty() && picture.SavePng(std::filesystem::path(Options::current().data) / name))
    Log::Warning("Captured screenshot ", name);
}

// Doubles the line breaks and sets two in front, so the log starts below its title: "a\nb" becomes
// "\n\na\n\nb". Without a log the result is empty, with no stray breaks.
std::string QaPanel_Instantiator::GetGitlog() {
  const std::string log = BuildFact("log");
  return log.empty() ? "" : "\n\n" + Replace(log, "\n", "\n\n");
}

// A missing settings file is read as an empty object, and one that does not parse gives an empty
// text, so callers get a string in either case.
std::string QaPanel_Instantiator::AccessValue() {
  const auto settings = Json::Parse(Resources::Text("debug/panel/settings").value_or("{}"));
  return settings ? (*settings)["accessValue"].Text() : "";
}

// Stops a run that is still going before it starts the next, so two never fill pictures_ together.
// The pictures already held stay: pressed again at 20, the new run goes on from 20 up to the
// bound.
void QaPanel_Instantiator::StartMemoryStress() {
  CancelTimers();
  StopRoutine(stress_);
  stress_ = StartRoutine(StressMemory());
}

// Adds one picture every half second, so from none to 64 takes 32 seconds. The wait after the last
// one keeps the full amount in memory for a moment before all are let go.
Routine QaPanel_Instantiator::StressMemory() {
  while (pictures_.size() < kMostPictures) {
    pictures_.emplace_back(512, 512, Rgba());
    co_await Seconds(0.5);
  }
  pictures_.clear();
}

void QaPanel_Instantiator::StartSendingAllNofis() {
  using Notifications = WGGenericNotificationsManager;
  Notifications::SendLevelAnwserNotification("HACK", true);
  Notifications::SendDailyChallengeMorningReminder(0, true);
  Notifications::SendDailyChallengeEveningReminder(0, true);
  Notifications::SendPostAdNotification(true);
  Notifications::SendDailyBonusNotification(true);
  Notifications::SendEngagementNotifications(true);
  // The games' own steps run after the common notifications have been sent.
  SendsAllNotifications().Run();
}

void QaPanel_Instantiator::StartExitApp(int count) {
  DebugMessageDisplay::DisplayMessage("Player Reset. Game will exit in 3 seconds...", 4);
  StartRoutine(ExitApp(count));
}

// Counts down to zero inclusive: with 3 it logs 3, 2, 1 and 0 and waits a second after each, so
// the program quits after four seconds. A negative count quits at once. The wait is in real time,
// so a paused game quits too.
Routine QaPanel_Instantiator::ExitApp(int count) {
  for (; count >= 0; --count) {
    Log::Warning("Exiting App in ", count);
    co_await RealSeconds(1);
  }
  App::Quit();
}

// ---- shortcuts ----

void QaPanelShortcuts::AddDebug() {
  // An instance added by hand still passes the check in OnStart, so on other devices it destroys
  // itself again.
  if (!QaPanel_Instantiator::Instance())
    SceneObject::Make("QaPanel Instantiator (Added Manually)")->Add<QaPanel_Instantiator>();
}

void QaPanelShortcuts::ShowDebugPanel() {
  DebugPanel::IsVisible() ? DebugPanel::Hide() : DebugPanel::Show();
}

// Any state but None counts as pinned, so BestOfReelCheats is cleared as well and not turned into
// AllReelCheats.
void QaPanelShortcuts::ToggleAllReelCheats() {
  if (pinnedCheats != PinnedCheats::None) {
    pinnedCheats = PinnedCheats::None;
    DebugPanel::ClearPinnedOptions();
    return DebugPanel::Open(DebugRows::kMain);
  }
  Log::Info("Pinning All Reel Cheats");
  DebugPanel::Open("DebugOptions_ReelCheats");
  DebugPanel::PinAllOptions("Reel Results");
  pinnedCheats = PinnedCheats::AllReelCheats;
}
