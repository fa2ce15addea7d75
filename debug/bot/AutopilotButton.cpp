/*
 * Stands for one control in the bot's choice of presses. OnStart fixes the route and reads the
 * counts; until it has run, CanBePressed is false. The bot tests the probe's targets against the
 * screen and ends each press in OnButtonClick, which fills a text field, counts the press and
 * reports it. The manager keeps the counts by route, so a new probe on the same route goes on from
 * them.
 */
#include "debug/bot/AutopilotButton.h"

#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotTools.h"
#include "engine/data/GeometryText.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"

#include <algorithm>

namespace quorvale::Autopilot {

void AutopilotButton::OnStart() {
  selectable = Get<Control>();
  if (!selectable) return;
  route = AutopilotTools::GetRoute(object());
  button = Get<Button>();
  if (!button) inputField = Get<TextField>();
  exclude = Contains(route, "QaPanel") || !(button || inputField);
  count = GetCount(false);
  hiddenCount = GetCount(true);
}

bool AutopilotButton::IsCalled(std::string_view name) const {
  // A child with a Control of its own is no marker: its name belongs to that control.
  return object()->name() == name ||
         std::ranges::any_of(object()->children(), [&](const SceneObject* child) {
           return child->name() == name && !child->Get<Control>();
         });
}

bool AutopilotButton::Matches(std::string_view instruction) const {
  return Contains(route, instruction) || IsCalled(instruction);
}

int AutopilotButton::GetCount(bool hidden) const {
  const AutopilotManager* const bot = AutopilotManager::Instance();
  return bot ? bot->ButtonPressedCount(route, hidden) : 0;
}

bool AutopilotButton::CanBePressed() const {
  return selectable && !exclude && selectable->answers();
}

// ---- where a press lands ----

SceneObject* AutopilotButton::Target() const {
  if (!selectable) return nullptr;
  const Graphic* const look = selectable->target;
  // The control's graphic may sit on another object, and the press goes there only if that graphic
  // can be touched.
  return look && look->touch() ? look->object() : object();
}

std::vector<SceneObject*> AutopilotButton::GetTargets() const {
  if (!selectable) return {};
  if (const Graphic* const own = Get<Graphic>(); own && own->touch()) return {object()};
  std::vector<SceneObject*> targets;
  // Without a touchable graphic of its own, the graphics below it serve. Neighbours in the list
  // that share an object give one target.
  for (const Graphic* const graphic : object()->GetAllBelow<Graphic>())
    if (targets.empty() || targets.back() != graphic->object())
      targets.push_back(graphic->object());
  return targets;
}

Vec2 AutopilotButton::GetWorldCenterPos(const SceneObject* target) {
  if (!target) return object()->worldPosition();
  // Kept for the log line in OnButtonClick.
  return centerPos = target->worldRect().centre();
}

Vec2 AutopilotButton::CenterOfVectors(const std::vector<Vec2>& points) {
  Vec2 sum;
  for (const Vec2 point : points) sum += point;
  return points.empty() ? sum : sum / float(points.size());
}

// ---- the press ----

void AutopilotButton::OnButtonClick(bool hiddenClick) {
  if (inputField) {
    inputField->SetText(TEST_TEXT);
    inputField->changed(inputField->text());
  }
  (hiddenClick ? hiddenCount : count) = GetCount(hiddenClick) + 1;
  AutopilotTools::LogFormat("<color=green>OnClick:</color> {0}\n{1}\n Count: {2} \n Rect:{3}",
                            route, name(), count, centerPos);
  AutopilotManager* const bot = AutopilotManager::Instance();
  if (!bot) return;
  // Controls of one name share their route, so the copies may be behind.
  bot->UpdateCounter(route, std::max(count, GetCount(false)),
                     std::max(hiddenCount, GetCount(true)));
  // Comes after UpdateCounter, as the report asks the manager for the total and would otherwise
  // miss this press.
  bot->TrackButtonPressed(*this);
}

std::string AutopilotButton::ToString() const {
  return Format("Count:{0} Name:{1} Route:{2}", count, name(),
                route.substr(route.size() - std::min<size_t>(route.size(), 50)));
}

}  // namespace quorvale::Autopilot
