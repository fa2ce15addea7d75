/*
 * Carries out a press or an edit of one row, but first asks its conditions in the order they were
 * added; the first that fails gives the reason. The setters return the row itself, so a page can
 * chain them.
 */
#include "debug/panel/DebugOption.h"

#include "debug/panel/DebugPanel.h"
#include "engine/data/Text.h"

#include <algorithm>

DebugOption& DebugOption::HidesPanel() {
  hidesPanel_ = true;
  return *this;
}

DebugOption& DebugOption::Needs(std::function<bool()> holds, std::string why) {
  needs_.push_back({std::move(holds), std::move(why)});
  return *this;
}

DebugOption& DebugOption::Otherwise(std::string placeholder) {
  placeholder_ = std::move(placeholder);
  return *this;
}

DebugOption& DebugOption::Range(int lowest, int highest, int increment) {
  min = lowest;
  max = highest;
  step = increment;
  return *this;
}

std::string DebugOption::Obstacle() const {
  for (const Need& need : needs_)
    if (!need.holds()) return need.why;
  return {};
}

std::string DebugOption::Press() const {
  // A toggle has no `press`: it writes the opposite of what it reads, and Write asks the
  // conditions.
  if (kind == Kind::Toggle) return Write(ToText(Read() != ToText(true)));
  if (!press) return "This is no button.";
  if (std::string why = Obstacle(); !why.empty()) return why;
  press();
  if (hidesPanel_) DebugPanel::Hide();
  return {};
}

std::string DebugOption::Write(const std::string& text) const {
  if (!write) return "This cannot be set.";
  if (std::string why = Obstacle(); !why.empty()) return why;
  int number = 0;
  // Only text that parses as a number is clamped: after Range(1, 10), "50" is written as "10".
  const bool bounded = kind == Kind::Number && FromText(text, number);
  if (write(bounded ? ToText(std::clamp(number, min, max)) : text)) return {};
  return Concat("\"", text, "\" does not fit here.");
}
