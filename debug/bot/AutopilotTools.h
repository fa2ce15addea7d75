#pragma once
// The test bot's eyes and its log: where a control stands in the tree, whether a finger would reach
// it, and what is on the screen.

#include "engine/data/Log.h"
#include "engine/scene/Component.h"

namespace quorvale::Autopilot {

class AutopilotButton;

class AutopilotTools {
 public:
  static constexpr std::string_view kPrefix = "[AUTOPILOT]:";

  static std::string GetRoute(const SceneObject* transform);  // "/Lobby/Menu/Close"

  static bool RaycastOnButton(AutopilotButton& probe);  // at the centre of any of its graphics
  // Whether what is in front there is a part of the target, or of the control that it belongs to.
  static bool RaycastOnPosition(const SceneObject* target, Vec2 worldPos);

  static std::string TakeScreenshot();  // PNG; at the end of a frame

  static void Log(std::string_view message) { ::Log::Info(kPrefix, " ", message); }
  static void LogError(std::string_view message) { ::Log::Error(kPrefix, " ", message); }
  static void LogFormat(std::string_view format, const auto&... values) {
    ::Log::Info(kPrefix, Format(format, values...));
  }
  static void LogErrorFormat(std::string_view format, const auto&... values) {
    LogError(Format(format, values...));
  }
};

}  // namespace quorvale::Autopilot
