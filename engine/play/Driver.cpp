#include "engine/play/Driver.h"

#include "engine/data/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/Input.h"

#include <algorithm>
#include <map>

static std::map<std::string, const DriverCommand*, std::less<>>& Commands() {
  static std::map<std::string, const DriverCommand*, std::less<>> commands;
  return commands;
}

DriverCommand::DriverCommand(const char* name, const char* takes, const char* help, Run run)
    : name(name), takes(takes), help(help), run(run) {
  Commands()[name] = this;
}

std::string Driver::Do(std::string_view line) {
  const std::string whole = Trim(line);
  if (whole.empty() || whole.starts_with('#')) return "";
  const size_t blank = whole.find(' ');
  const auto command = Commands().find(whole.substr(0, blank));
  DriverAnswer answer = DriverAnswer::Error("no such command; try help");
  host_.Hide(false);  // who plays has come back
  if (command != Commands().end()) {
    const std::string rest = blank == whole.npos ? "" : Trim(whole.substr(blank));
    const bool ran = Guard::Run(nullptr, [&] { answer = command->second->run(*this, rest); });
    if (!ran) answer = DriverAnswer::Error("it threw, see the log");
  }
  failed_ |= !answer.ok;
  return Concat(answer.lines, answer.ok ? "ok" : "error", answer.text.empty() ? "" : " ",
                Replace(answer.text, "\n", " "), "\n");
}

std::string Driver::Help() {
  constexpr size_t kColumn = 24;
  std::string help;
  for (const auto& [name, command] : Commands()) {
    std::string line = Concat(name, " ", command->takes);
    line.resize(std::max(kColumn, line.size() + 1), ' ');
    help += line + command->help + "\n";
  }
  return help;
}

void Driver::Wait(double seconds) {
  const double end = Time::realNow() + seconds - kTimeSlack;
  while (Time::realNow() < end && !host_.ended()) host_.Frame();
}

// As a person does it: no finger is down for less than a frame, or jumps.
void Driver::Touch(const std::vector<Vec2>& places) {
  constexpr int kFramesBetween = 6, kFinger = 1;
  const auto feed = [this](RawInput::Kind kind, Vec2 place) {
    Input::Feed({.kind = kind, .finger = kFinger, .at = Input::ToWindow(place)});
    host_.Frame();
  };
  feed(RawInput::kDown, places.front());
  for (size_t i = 1; i < places.size(); ++i) {
    for (int frame = 1; frame <= kFramesBetween; ++frame) {
      feed(RawInput::kMove, Lerp(places[i - 1], places[i], float(frame) / kFramesBetween));
    }
  }
  feed(RawInput::kUp, places.back());
}
