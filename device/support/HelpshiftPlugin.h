#pragma once
// The way to the support desk: its questions and answers, and a conversation. It starts with the
// trackers, tells the desk who the player is, and opens nothing before that. Buttons reach it by
// ButtonOpenHelpShift or the door "Support".

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

#include <functional>
#include <string>
#include <string_view>

class HelpshiftPlugin : public KestrelSingletonSelfGenerating<HelpshiftPlugin> {
 public:
  using CurrencyDelegate = std::function<std::string()>;  // the player's balances as one text

  void Init(std::string_view receiver, std::string_view apiKey, std::string_view domain,
            std::string_view appId, CurrencyDelegate currencies);

  void ShowFAQs() const;
  void ShowSupport(std::string_view prefillText = {}) const;

  void UpdateMetadata();
  bool UpdateDeviceToken() const;  // false: too early, try again
  // Nothing calls this yet. The desk shows its own.
  void handleRemoteNotification(std::string_view) {}
  void getNotifsCount() const;

  static Json GetTags();
  // Nothing calls this yet. "<0a1b2c3d 4e5f6071>".
  static std::string formatDeviceToken(std::string_view bytes);

  void OnCreated() override { object()->Survive(); }

 private:
  bool initialized = false;
  Json metadata;
  CurrencyDelegate currencyCalculator;
};
