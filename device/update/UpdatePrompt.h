#pragma once
// Asks players to update when the knobs "update_prompt" name a newer version than theirs in
// "android_version_code": once for each such text, never with "skip" in it, and again and again,
// with no way past, with "force". The first text that a player meets is only noted.

#include "app/start/AppComponent.h"
#include "engine/data/Json.h"

class UpdatePrompt {
 public:
  // Among the player's statistics: the hash of the text that he was last asked about.
  static constexpr std::string_view deviceVersionCode = "device_version_code";

  static void Init(const Json& serverConfiguration);
  static float getNumericVersion(std::string_view text);  // 1.5 of "v1.5.2"; 0 without a digit
  static void DebugResetPlayerStatsVersion();             // Nothing calls this yet.
};

class UpdatePromptComponent : public AppComponent {
 public:
  UpdatePromptComponent(std::string_view gameName, std::string_view receiver);

  static void ShowUpdatePrompt();

  void onInitialServerUpdate() override { onServerUpdate(); }
  void onServerUpdate() override;
};
