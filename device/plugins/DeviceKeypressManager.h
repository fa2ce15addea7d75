#pragma once
// A stack of what the back key should do, for a device that does not hand its keys to the game.
// Ours do, so it takes no entries: a screen that wants the key asks Input::TakeKeys.

#include "engine/scene/Callback.h"

#include <string>
#include <string_view>
#include <vector>

class DeviceKeypressManager {
 public:
  static void AddBackAction(const Action&) {}
  static void RemoveBackAction(const Action&) {}
  // Nothing calls this yet. The latest whose owner still lives.
  static void DoFirstValidBackAction();
  // Nothing calls this yet. For logs.
  static std::string FormatAction(std::string_view target, std::string_view method);

 private:
  static std::vector<Action> BackStack;
};
