// One run of the test bot, as `--bot MINUTES` asks for it on a test device: puts the bot together,
// hands it the errors of the log, and stops it when the time is up.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/SceneManagers.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "debug/bot/AutopilotGameplay.h"
#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotRequester.h"
#include "debug/bot/AutopilotTools.h"
#include "debug/bot/AutopilotTracker.h"
#include "engine/net/Http.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "net/tracking/TrackerManager.h"
#include "platform/DeviceIdPlugin.h"

#include <mutex>

namespace quorvale::Autopilot {
namespace {

class AutopilotRun : public Component, public LogListener {
 public:
  void OnStart() override {
    if (Options::current().botMinutes <= 0 || !CompanyDevices::CompanyDevice() ||
        AutopilotManager::Instance())
      return object()->Destroy();
    object()->Survive();
    Assemble();
    Log::AddListener(*this);
    bot_->AddInstruction({"Safe/Play"}, true);  // or the lobby alone takes it minutes
    bot_->StartAutomation();
    After(float(Options::current().botMinutes * 60), "", [this] {
      if (!bot_->stopped()) bot_->StopAutomation();
    });
    if (Options::current().headless && Options::current().drive.empty()) StartRoutine(QuitAtEnd());
  }

  void OnUpdate() override {
    std::unique_lock lock(mutex_);
    const std::string errors = std::exchange(errors_, {});
    lock.unlock();
    if (bot_ && !bot_->stopped() && !errors.empty()) bot_->TrackError({{"message", Trim(errors)}});
  }

  void OnDestroyed() override {
    if (!tracker_) return;
    Log::RemoveListener(*this);
    TrackerManager::Instance()->removeTracker(tracker_);
  }

  // Not the bot's own: a failed upload would ask for the next one.
  void OnLog(LogLevel level, const std::string& line) override {
    if (level != LogLevel::Error || line.starts_with(AutopilotTools::kPrefix)) return;
    const std::lock_guard lock(mutex_);
    errors_ += line + "\n";
  }

 private:
  void Assemble() {
    bot_ = object()->Add<AutopilotManager>();
    bot_->gameplay = bot_->GetAutopilotGameplay();
    bot_->gameplay->LevelsToTest = AutopilotManager::defaultLevels;
    bot_->requester = object()->Add<AutopilotRequester>();
    Configure(*bot_->requester);

    tracker_ = std::make_shared<AutopilotTracker>();
    tracker_->identify(DeviceIdPlugin::GetDeviceId());
    TrackerManager::Instance()->addTracker(tracker_);

    SceneDictator& scenes = *SceneDictator::Instance();
    scenes.OnSceneLoaded.Add(bot_.get(), &AutopilotManager::OnSceneChange);
    scenes.OnSceneUnloaded.Add(bot_.get(), &AutopilotManager::OnSceneUnloaded);
    scenes.OnSceneUnloaded.Add(this, [this](SceneType) { StartRoutine(TellOfSceneBeneath()); });
  }

  // A solver lets go of its board when any scene leaves, and takes it up only at a load. Without
  // this, one visit to the store would end its play.
  Routine TellOfSceneBeneath() {
    const unsigned loads = Scenes::loads();
    co_await NextFrame();
    if (Scenes::loads() == loads) bot_->OnSceneChange(SceneDictator::GetOverlayedSceneType());
  }

  static void Configure(AutopilotRequester& requester) {
    const Json settings =
        Json::Parse(Resources::Text("debug/bot/settings").value_or("")).value_or(Json());
    const auto address = [&](std::string_view setting, std::string_view path) {
      const std::string given = settings[setting].Text();
      return given.empty() ? Concat(App::Configuration()->appConfig->GetServerURL(), path) : given;
    };
    requester.eventServerUrl = address("eventServerUrl", "/api/automated_tests/");
    requester.screenshotServerUrl =
        address("screenshotServerUrl", "/api/automated_tests/screenshots");
    AcceptAllCertificatesSignedWithASpecificKeyPublicKey::PUB_KEY = settings["publicKey"].Text();
  }

  // Without window and script nobody else could end the program.
  Routine QuitAtEnd() {
    while (!bot_->stopped()) co_await NextFrame();
    co_await Seconds(1);  // the last picture is taken
    while (Http::underWay()) co_await NextFrame();
    co_await Seconds(1);  // and the log tells what became of it
    App::Quit();
  }

  Ref<AutopilotManager> bot_;
  std::shared_ptr<AutopilotTracker> tracker_;
  std::mutex mutex_;    // lines come from any thread
  std::string errors_;  // since the last frame
};

const SceneManager<AutopilotRun> manager(kAllGames, "Autopilot", SceneType::Bootstrap, 1010);

}  // namespace
}  // namespace quorvale::Autopilot
