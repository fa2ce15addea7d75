#include "net/NetworkConnectivityPinger.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "engine/net/Http.h"
#include "net/ServerHandler.h"

static const SceneManager<NetworkConnectivityPinger> networkConnectivityPingerManager(
    kAllGames, "NetworkConnectivityPinger", SceneType::Bootstrap, 20);

void NetworkConnectivityPinger::PingGoogle() {
  After(60, "next", {this, &NetworkConnectivityPinger::PingGoogle});
  if (ping_) return;
  // Told before the fingers of that frame, so that who taps on at once has had his answer.
  ping_ = Http::Send({.url = ProbeAddress(), .timeout = 10},
                     [pinger = Ref(this)](const HttpAnswer& answer) {
                       if (pinger) pinger->Finish(answer.ok());
                     });
}

std::string NetworkConnectivityPinger::ProbeAddress() {
  if (!probeUrl.empty()) return probeUrl;
  if (!ServerHandler::AllowServerConnection()) return "";  // which fails by itself
  return App::Configuration()->appConfig->GetServerURL() + "/ping";
}

void NetworkConnectivityPinger::Finish(bool connected) {
  ping_ = nullptr;
  connected_ = connected;
  NotificationCenter::DefaultCenter()->PostNotification(this, ONRESPONSE);
  // Emptied first, so that a listener can ask again.
  Event<bool> waiting = std::exchange(OnPingDone, {});
  answering_ = true;
  waiting(connected);
  answering_ = false;
}

// A request from before the pause would tell of another time and place.
void NetworkConnectivityPinger::OnPause(bool paused) {
  if (ping_) std::exchange(ping_, nullptr)->Cancel();
  if (!paused) PingGoogle();
}
