#pragma once
// Finds out whether the device is really online, by fetching a small page once a minute and
// whenever somebody asks. Screens read Connected(); those who need a fresh answer add themselves
// to OnPingDone and call PingGoogle.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"

#include <memory>
#include <string>

class HttpCall;

class NetworkConnectivityPinger : public KestrelSingleton<NetworkConnectivityPinger> {
 public:
  static constexpr std::string_view ONRESPONSE = "OnNetworkConnectivityResponse";

  // At the last ping; false until the first one has finished.
  static bool Connected() { return connected_; }

  // An answer comes in any case: that of the ping under way, if there is one.
  void PingGoogle();
  // Each listener hears one answer.
  Event<bool> OnPingDone;
  bool isAnswering() const { return answering_; }  // they hear it now: Connected() is fresh

  static inline std::string& probeUrl = PerWorld();  // empty: the game server's own
  static std::string ProbeAddress();

  void OnStart() override { PingGoogle(); }
  void OnPause(bool paused) override;

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }

 private:
  void Finish(bool connected);

  static inline bool& connected_ = PerWorld(false);
  bool answering_ = false;
  std::shared_ptr<HttpCall> ping_;
};
