// Switches for the whole app, tests of notifications, and awards as if from the server.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkThreadingHandler.h"
#include "net/ServerHandler.h"

namespace {

// Only a failure is logged, so silence after the tap means that no answer has reported one.
void handleResponse(const Json& answer) {
  if (!answer["success"].Bool()) Log::Warning("hack for remote notifications failed");
}

// Asks two servers, each with its own key for the player: the game server gets user_id, the admin
// server the support value. Each answer reaches handleResponse separately, so one can fail without
// the other.
void SendRemoteNotification() {
  const auto ask = [](ServerType server, std::string_view key, const std::string& player) {
    const Json body = Json().Set("valid", QaPanel_Instantiator::AccessValue()).Set(key, player);
    App::ApiRequester()->DoPost("/api/hacks/remote_notifications", body, handleResponse,
                                {.serverType = server});
  };
  ask(ServerType::GAME_SERVER, "user_id", App::Player()->id);
  ask(ServerType::ADMIN_SERVER, "support", App::Player()->support);
}

void Bloat(QaPanel_Instantiator& tools) {
  // Shown before the stress begins, while there is still memory to show it.
  DebugMessageDisplay::DisplayMessage("BLOATING...", 3);
  tools.StartMemoryStress();
}

// The kind is captured as a pointer, so it must live as long as the button, as literals do.
auto FakeAward(const char* kind, int amount) {
  return [kind, amount] {
    // The random number is drawn inside the action, so that each tap sends a new one as text, and
    // not one value fixed when the page was listed.
    ServerHandler::Instance()->HackAnAward({ToText(Random().FloatBelowOne()), kind, amount});
  };
}

class DebugOptions_General : public BrannochDebugOptionsParent<DebugOptions_General> {
  void List(DebugRows& rows) override {
    rows.Back("General");

    rows.In("Track As WhiteListed");
    // The value entered is not used, because SwitchDevice takes none. The getter reads
    // TrackingAllowed afresh, so the row shows what the switch has led to.
    rows.Edits(
        "Tracking", "Tracking", 20, [] { return CompanyDevices::TrackingAllowed; },
        [](bool) { CompanyDevices::SwitchDevice(); });

    rows.In("Memory Bloat");
    rows.Button("CRASH", "!CRASH!", 30, Bloat);

    rows.In("Push Notifications");
    rows.Button("SendAllLocalNotifications", "SendAllLocalNotifications", 100,
                QaPanel_Instantiator::StartSendingAllNofis);
    // Unlike the local notifications above, this one needs the network, as the servers do the
    // sending.
    rows.Button("SendRemoteNotification", "SendRemoteNotification", 1, SendRemoteNotification);
    rows.Hud("LPNsLogHUD", "Log LPNS", 2, "LPNs LOG", "GetLPNsLog");

    rows.In("Device Internet");
    rows.Edits("SlowInternet", "Toggle Slow Internet", 0, &NetworkThreadingHandler::HackThrottle);

    rows.In("Awards");
    // The award buttons differ only in the kind and the amount passed to FakeAward. The kind is
    // plain text, which no compiler checks.
    rows.Button("HackCreditsAward", "Fake Credits Award (200)", 8, FakeAward("credits", 200));
    rows.Button("HackGemsAward", "Fake Gems Award (200)", 8, FakeAward("gems", 200));
    rows.Button("HackLevelAward", "Fake Level Award (200)", 8, FakeAward("level", 200));
    rows.Button("HackNoAdsAward", "Fake No Ads Award (200)", 8, FakeAward("no_ads", 200));
    rows.Button("HackPetsFoodAward", "Fake Pets Food Award (200)", 8, FakeAward("pets_food", 20));
  }
};

const DebugPage::Entry<DebugOptions_General> generalPage(kAllGames);

}  // namespace
