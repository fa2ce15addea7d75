#pragma once
// A line with the player's flags, and below it the server's error messages for a moment each.
// Testers switch it on in the debug panel; on other devices it removes itself.

#include "engine/scene/Component.h"

struct Notification;

class DebugBanner : public Component {
 public:
  Ref<SceneObject> staticBanner, dynamicBanner;
  Ref<Label> staticBannerText;
  Ref<SceneObject> dynamicLogMoldkit;
  float dynamicLogTime = 3;

  static bool IsShown();  // stored
  static void SetShown(bool shown);
  static void SetShownForThisRun(bool shown);  // whatever is stored

  void ToggleDebugBanner();
  void UpdateDynamicLog(Notification& notification);
  void UpdateStaticLog();

  void OnCreated() override;
};

class DebugBannerLog : public Component {
 public:
  Ref<Label> log;

  void Setup(std::string_view text);
};
