/*
 * Names controls by their path in the scene, tests whether a press would reach them, and takes the
 * picture for reports.
 */
#include "debug/bot/AutopilotTools.h"

#include "debug/bot/AutopilotButton.h"
#include "engine/draw/Png.h"
#include "engine/play/Program.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Control.h"

namespace quorvale::Autopilot {

std::string AutopilotTools::GetRoute(const SceneObject* transform) {
  // Builds from the root down, so Play below a root Safe gives "/Safe/Play".
  return transform ? Format("{0}/{1}", GetRoute(transform->parent()), transform->name()) : "";
}

bool AutopilotTools::RaycastOnButton(AutopilotButton& probe) {
  for (const SceneObject* const target : probe.GetTargets())
    if (RaycastOnPosition(target, probe.GetWorldCenterPos(target))) return true;
  return false;
}

bool AutopilotTools::RaycastOnPosition(const SceneObject* target, Vec2 worldPos) {
  if (!target || !Screen::visible().Contains(worldPos)) return false;
  const Graphic* const hit = Screen::Hit(worldPos);
  if (!hit) return false;
  const SceneObject* const front = hit->object();
  // Any graphic of the same control will do, such as a label on its button; one of a control
  // nested inside it will not.
  if (const Control* const control = target->GetAbove<Control>())
    return front->GetAbove<Control>() == control;
  return front == target || front->IsBelow(target);
}

std::string AutopilotTools::TakeScreenshot() {
  // Draws first, so the picture shows the present state.
  Program::DrawNow();
  return EncodeOpaquePng(Screen::Screenshot());
}

}  // namespace quorvale::Autopilot
