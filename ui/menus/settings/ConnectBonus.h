#pragma once
// Thanks a player once with coins for connecting a social account. The coins are credited as soon
// as the network reports the login, whatever window is open; the settings show them.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"

class ConnectBonus : public KestrelSingleton<ConnectBonus> {
 public:
  static constexpr std::string_view kLoginChanged = "OnFacebookPluginUpdate";

  static bool Due();
  Event<const Decimal&> Paid;  // how much

  void OnFacebookPluginUpdate();

 private:
  void InitKestrelSingleton() override;
  bool wasDue_ = false;  // when the account was last looked at: by now a login may have ended it
};
