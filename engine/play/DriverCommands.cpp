// What every game can be told to do by script.

#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/draw/Renderer.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/play/Settings.h"
#include "engine/play/Sight.h"
#include "engine/scene/World.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"

#include <chrono>
#include <cmath>
#include <csignal>
#include <unistd.h>

static DriverAnswer Ok(std::string text = {}) {
  return DriverAnswer::Ok(std::move(text));
}
static DriverAnswer Error(std::string text) {
  return DriverAnswer::Error(std::move(text));
}

// ---- touching ----

// "540,960", in design units.
static bool IsPlace(const std::string& word, Vec2& place) {
  const auto numbers = Split(word, ",");
  return numbers.size() == 2 && FromText(numbers[0], place.x) && FromText(numbers[1], place.y);
}

static std::string Unseen(const std::string& what) {
  return Concat("no ", what, " in sight");
}

static DriverAnswer Tap(Driver& driver, const std::string& what) {
  Vec2 place;
  std::string path = what;
  if (!IsPlace(what, place)) {
    const Sight sight;
    const Sight::Seen* seen = sight.Find(what);
    if (!seen) return Error(Unseen(what));
    const Sight::Reach reach = sight.Touch(seen->object);
    if (!reach.obstacle.empty()) return Error(Concat(seen->path, ": ", reach.obstacle));
    place = reach.place;
    path = seen->path;
  }
  driver.Touch({place});
  return Ok(path);
}

// Words are parted by blanks, but not inside quotes.
static std::vector<std::string> Words(const std::string& text) {
  std::vector<std::string> words;
  bool inside = false, quoted = false;
  for (char c : text) {
    if (c == '"') quoted = !quoted;
    if (c == ' ' && !quoted) {
      inside = false;
      continue;
    }
    if (!std::exchange(inside, true)) words.emplace_back();
    words.back() += c;
  }
  return words;
}

static DriverAnswer Drag(Driver& driver, const std::string& rest) {
  const Sight sight;
  std::vector<Vec2> places;
  for (const std::string& word : Words(rest)) {
    Vec2 place;
    if (!IsPlace(word, place)) {
      const Sight::Seen* seen = sight.Find(word);
      if (!seen) return Error(Unseen(word));
      // Only where it begins must the finger meet its object.
      const Sight::Reach reach = sight.Touch(seen->object);
      if (places.empty() && !reach.obstacle.empty())
        return Error(Concat(seen->path, ": ", reach.obstacle));
      place = reach.place;
    }
    places.push_back(place);
  }
  if (places.size() < 2) return Error("from where to where?");
  driver.Touch(places);
  return Ok();
}

static DriverAnswer Type(Driver& driver, const std::string& text) {
  for (const std::string& letter : Letters(text)) {
    Input::Feed({.kind = RawInput::kText, .key = {.text = letter}});
  }
  driver.host().Frame();
  return Ok();
}

static DriverAnswer Key(Driver& driver, const std::string& name) {
  if (name.empty()) return Error("which key?");
  Input::Feed({.kind = RawInput::kKey, .key = {.key = name}});
  driver.host().Frame();
  return Ok();
}

// ---- time ----

static DriverAnswer Wait(Driver& driver, const std::string& text) {
  double seconds = 0;
  if (!FromText(text, seconds) || seconds < 0) return Error("how many seconds?");
  driver.Wait(seconds);
  return Ok();
}

static DriverAnswer Until(Driver& driver, const std::string& what) {
  // A fast game would otherwise give up before a server had time to answer.
  constexpr double kGameSeconds = 30, kRealSeconds = 3;
  const double end = Time::realNow() + kGameSeconds;
  const auto started = std::chrono::steady_clock::now();
  const auto patient = [&] {
    const std::chrono::duration<double> waited = std::chrono::steady_clock::now() - started;
    return Time::realNow() < end || waited.count() < kRealSeconds;
  };
  while (true) {
    if (const Sight sight; const Sight::Seen* seen = sight.Find(what)) return Ok(seen->path);
    if (!patient() || driver.host().ended()) return Error(Unseen(what));
    driver.host().Frame();
  }
}

// "+1d", "-2h30m", "+45s"
static bool IsSpan(std::string_view text, TimeSpan& span) {
  if (!text.starts_with('+') && !text.starts_with('-')) return false;
  const double sign = text.front() == '-' ? -1 : 1;
  text.remove_prefix(1);
  while (!text.empty()) {
    const size_t end = text.find_first_of("dhms");
    double count = 0;
    if (end == text.npos || !FromText(text.substr(0, end), count)) return false;
    const double seconds = text[end] == 'd'   ? 86400
                           : text[end] == 'h' ? 3600
                           : text[end] == 'm' ? 60
                                              : 1;
    span += TimeSpan::FromSeconds(sign * count * seconds);
    text.remove_prefix(end + 1);
  }
  return span != TimeSpan();
}

static DriverAnswer MoveClock(Driver& driver, const std::string& text) {
  TimeSpan span;
  if (!IsSpan(text, span)) return Error("by how much? for example +1d or -2h30m");
  // Time only passes forwards; backwards goes what the player can set.
  if (span > TimeSpan()) {
    Clock::Advance(span);
  } else {
    Clock::SetUtcNow(Clock::utcNow() + span);
  }
  driver.host().Frame();
  return Ok(ToText(Clock::utcNow()));
}

// ---- looking ----

static Json Numbers(std::initializer_list<float> numbers) {
  Json list = Json::EmptyArray();
  for (float number : numbers) list.Add(std::lround(number));
  return list;
}

static DriverAnswer Tree(Driver&, const std::string&) {
  const Sight sight;
  DriverAnswer answer = Ok();
  for (const Sight::Seen& seen : sight.all()) {
    const Rect place = seen.object->worldRect();
    Json line;
    line.Set("path", seen.path);
    line.Set("at", Numbers({place.centre().x, place.centre().y}));
    line.Set("size", Numbers({place.w, place.h}));
    if (std::string text = Sight::TextOf(seen.object); !text.empty()) line.Set("text", text);
    line.Set("touch", Sight::IsTouchable(seen.object) && sight.Touch(seen.object).obstacle.empty());
    answer.lines += line.Write() + "\n";
  }
  return answer;
}

static DriverAnswer Shot(Driver& driver, const std::string& file) {
  if (!file.ends_with(".png")) return Error("a file ending in .png, please");
  driver.host().Draw();
  const Picture picture = Screen::Screenshot();
  if (picture.empty() || !picture.SavePng(file)) return Error("no picture; see the log");
  return Ok(Concat(picture.width(), " x ", picture.height()));
}

// Turning the phone, or another phone.
static DriverAnswer Size(Driver&, const std::string& size) {
  constexpr int kSmallest = 100, kLargest = 4096;
  const auto parts = Split(size, " ");
  int width, height;
  if (parts.size() != 2 || !FromText(parts[0], width) || !FromText(parts[1], height) ||
      std::min(width, height) < kSmallest || std::max(width, height) > kLargest) {
    return Error("width and height in pixels, please");
  }
  Renderer::current()->Resize(width, height);
  return Ok();
}

// ---- the rest ----

static DriverAnswer Offline(Driver&, const std::string& word) {
  if (word != "on" && word != "off") return Error("on or off?");
  Http::SetOffline(word == "on");
  return Ok();
}

static DriverAnswer Leave(Driver& driver, const std::string&) {
  driver.host().Hide(true);
  return Ok();
}

static DriverAnswer Kill(Driver&, const std::string&) {
  const char answer[] = "ok\n";
  const bool told = write(STDOUT_FILENO, answer, sizeof(answer) - 1) > 0;
  kill(getpid(), SIGKILL);
  return told ? Ok() : Error("nobody listens");
}

static DriverAnswer Quit(Driver& driver, const std::string&) {
  driver.host().Quit();
  return Ok();
}

static DriverAnswer Help(Driver&, const std::string&) {
  return {true, "", Driver::Help()};
}

static const DriverCommand commands[] = {
    {"tap", "NAME", "by name, end of path, \"TEXT\" or x,y", Tap},
    {"drag", "NAME NAME ...", "presses the first, moves over the others, lets go", Drag},
    {"type", "TEXT", "into the field that was tapped", Type},
    {"key", "NAME", "such as Return or Back", Key},
    {"wait", "SECONDS", "of game time", Wait},
    {"until", "NAME", "waits until it is in sight, 30 seconds at most", Until},
    {"tree", "", "all that is in sight: path, middle, size, text, can it be touched", Tree},
    {"shot", "FILE.png", "saves what is on the screen", Shot},
    {"size", "W H", "the screen's pixels; 1440 1080 is a tablet on its side", Size},
    {"clock", "+1d", "lets time pass at once; -2h30m sets the device back", MoveClock},
    {"offline", "on|off", "cuts the network", Offline},
    {"leave", "", "the player goes to another app; the next command brings the game back", Leave},
    {"kill", "", "ends the program at once, as a crash would", Kill},
    {"quit", "", "ends the program", Quit},
    {"help", "", "this list", Help},
};
