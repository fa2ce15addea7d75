// What a script can do to every game as a player would, and what it can see.

#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Renderer.h"
#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"

#include <cmath>

static DriverAnswer Ok(std::string text = {}) {
  return DriverAnswer::Ok(std::move(text));
}
static DriverAnswer Error(std::string text) {
  return DriverAnswer::Error(std::move(text));
}

// ---- touching ----

// "540,960", in design units.
static bool IsPlace(const std::string& word, Vec2& place) {
  // "540,960" is a place; a word without exactly one comma is taken as a name. On false, place.x
  // may have been written already, so the place counts only on true.
  const auto numbers = Split(word, ",");
  return numbers.size() == 2 && FromText(numbers[0], place.x) && FromText(numbers[1], place.y);
}

static std::string Unseen(const std::string& what) {
  return Concat("no ", what, " in sight");
}

// Where a finger comes down, the thing must be free of obstacles. Where a finger that is down
// already moves to, a covered thing will do.
enum class Finger { kMustReach, kPassesOver };

// Finds the place for a finger, and answers with the path of what is there.
static DriverAnswer Aim(const Sight& sight, const std::string& what, Finger finger, Vec2& place) {
  // Coordinates are taken as they are: nothing is looked up and no obstacle is checked.
  if (IsPlace(what, place)) return Ok(what);
  const Sight::Seen* seen = sight.Find(what);
  if (!seen) return Error(Unseen(what));
  const Sight::Reach reach = sight.Touch(seen->object);
  if (finger == Finger::kMustReach && !reach.obstacle.empty())
    return Error(Concat(seen->path, ": ", reach.obstacle));
  place = reach.place;
  return Ok(seen->path);
}

// Who taps by name has seen what it is. So where a button has just come under his finger, he takes
// the moment after which it believes him. True when he did, and it may have moved.
static bool LooksFirst(Driver& driver, const Sight::Seen* seen, Vec2 place) {
  // Without a button at or above the thing there is nothing to wait for, and the tap goes ahead.
  const Ref<Button> button = seen ? seen->object->GetAbove<Button>() : nullptr;
  const auto believes = [&] {
    if (!button) return true;
    const SceneObject* const object = button->object();
    // An ordinary button needs only the first test; a costly one must pass the second as well.
    return !Input::WouldStartle(object, place) &&
           (!button->costly || Input::WouldMean(object, place));
  };
  // False also when the wait runs out, so Tap then goes on with the place it has instead of
  // looking again without end.
  return !believes() && driver.Await(believes);
}

static DriverAnswer Tap(Driver& driver, const std::string& what) {
  Vec2 place;
  // Kept in a variable because what Find returns points into it and is used again below.
  const Sight sight;
  const DriverAnswer answer = Aim(sight, what, Finger::kMustReach, place);
  if (!answer.ok) return answer;
  // The wait let frames pass, so the place may be out of date. Tapping starts over with a fresh
  // Sight, and ends at once with an error if the thing has gone or is covered by now.
  if (!IsPlace(what, place) && LooksFirst(driver, sight.Find(what), place))
    return Tap(driver, what);
  driver.Touch({place});
  return answer;
}

static DriverAnswer Press(Driver& driver, const std::string& what) {
  // The driver remembers one held place, and a second press would overwrite it.
  if (driver.pressing()) return Error("the finger is down already");
  Vec2 place;
  // The Sight lives only to the end of this statement. That is enough, since the answer and the
  // place are copies.
  const DriverAnswer answer = Aim(Sight(), what, Finger::kMustReach, place);
  if (answer.ok) driver.Press(place);
  return answer;
}

static DriverAnswer Move(Driver& driver, const std::string& what) {
  if (!driver.pressing()) return Error("no finger is down");
  Vec2 place;
  // Nothing has to be free at the target, so a held thing can be carried over or under others.
  const DriverAnswer answer = Aim(Sight(), what, Finger::kPassesOver, place);
  if (answer.ok) driver.Move(place);
  return answer;
}

static DriverAnswer Release(Driver& driver, const std::string&) {
  // Driver::Release throws when no finger is held; this turns that case into a plain error.
  if (!driver.pressing()) return Error("no finger is down");
  driver.Release();
  return Ok();
}

// Words are parted by blanks, but not inside quotes.
static std::vector<std::string> Words(const std::string& text) {
  std::vector<std::string> words;
  bool inside = false, quoted = false;
  for (char c : text) {
    // Quotes stay in the word, for they mark a text as opposed to a name. So "Play now" 540,960
    // gives two words, the first with its quotes. A quote left open takes in the rest of the line.
    if (c == '"') quoted = !quoted;
    if (c == ' ' && !quoted) {
      inside = false;
      continue;
    }
    // The first character after a blank opens a new word, so several blanks in a row make no empty
    // ones.
    if (!std::exchange(inside, true)) words.emplace_back();
    words.back() += c;
  }
  return words;
}

static DriverAnswer Drag(Driver& driver, const std::string& rest) {
  // One Sight serves all the words: every place is found before the finger comes down, and a word
  // that cannot be found leaves the game untouched.
  const Sight sight;
  std::vector<Vec2> places;
  for (const std::string& word : Words(rest)) {
    // Settled before the call below, whose emplace_back makes the list non-empty. So the first
    // word alone has to be reachable.
    const Finger finger = places.empty() ? Finger::kMustReach : Finger::kPassesOver;
    const DriverAnswer answer = Aim(sight, word, finger, places.emplace_back());
    if (!answer.ok) return answer;
  }
  // A single place would make Touch a tap.
  if (places.size() < 2) return Error("from where to where?");
  driver.Touch(places);
  return Ok();
}

static DriverAnswer Type(Driver& driver, const std::string& text) {
  for (const std::string& letter : Letters(text)) {
    // The letters are only fed here; the one frame after the loop lets the game take them all.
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
  // Zero is allowed and runs no frame.
  if (!FromText(text, seconds) || seconds < 0) return Error("how many seconds?");
  driver.Wait(seconds);
  return Ok();
}

// Empty when it is out of sight.
static std::string PathOf(const std::string& what) {
  // Until and Gone ask this before every frame, so the Sight is built only if MayFind leaves a
  // chance.
  if (!Sight::MayFind(what)) return "";
  const Sight sight;
  const Sight::Seen* seen = sight.Find(what);
  return seen ? seen->path : "";
}

static DriverAnswer Until(Driver& driver, const std::string& what) {
  std::string path;
  // The path is kept from the very check that succeeded, so the answer needs no second look.
  const bool seen = driver.Await([&] { return !(path = PathOf(what)).empty(); });
  return seen ? Ok(path) : Error(Unseen(what));
}

static DriverAnswer Gone(Driver& driver, const std::string& what) {
  if (what.empty()) return Error("what?");
  const bool gone = driver.Await([&] { return PathOf(what).empty(); });
  // Looked up again after the wait, so that the error gives the full path and not just the name
  // that was asked for.
  return gone ? Ok() : Error(PathOf(what) + " is still in sight");
}

static DriverAnswer Seed(Driver&, const std::string& text) {
  uint64_t seed = 0;
  if (!FromText(text, seed)) return Error("which number?");
  Random().Seed(seed);
  return Ok();
}

// ---- looking ----

static Json Numbers(std::initializer_list<float> numbers) {
  Json list = Json::EmptyArray();
  // Rounded to whole numbers: 539.6 becomes 540.
  for (float number : numbers) list.Add(std::lround(number));
  return list;
}

static DriverAnswer Tree(Driver&, const std::string&) {
  // Taken once, so all the lines tell of the same moment.
  const Sight sight;
  DriverAnswer answer = Ok();
  for (const Sight::Seen& seen : sight.all()) {
    const Rect place = seen.object->worldRect();
    Json line;
    line.Set("path", seen.path);
    line.Set("at", Numbers({place.centre().x, place.centre().y}));
    line.Set("size", Numbers({place.w, place.h}));
    // Text, sprite and value are left out when there are none, so a reader must not count on
    // finding them.
    if (std::string text = Sight::TextOf(seen.object); !text.empty()) line.Set("text", text);
    if (std::string name = Sight::SpriteOf(seen.object); !name.empty()) line.Set("sprite", name);
    if (const Json value = Sight::ValueOf(seen.object); !value.IsNull()) line.Set("value", value);
    // Uses the same test for obstacles as a tap by name, so what is marked false because something
    // covers it would be refused there too.
    line.Set("touch", Sight::IsTouchable(seen.object) && sight.Touch(seen.object).obstacle.empty());
    answer.Add(line);
  }
  return answer;
}

static DriverAnswer Shot(Driver& driver, const std::string& file) {
  if (!file.ends_with(".png")) return Error("a file ending in .png, please");
  // Must come before the screenshot, since a fast host may have left out drawing the latest frame,
  // and the picture would show an older one.
  driver.host().Draw();
  const Picture picture = Screen::Screenshot();
  if (picture.empty() || !picture.SavePng(file)) return Error("no picture; see the log");
  return Ok(Concat(picture.width(), " x ", picture.height()));
}

static DriverAnswer Pages(Driver&, const std::string&) {
  DriverAnswer answer = Ok();
  for (const TextureRef& page : Sprites::atlas().pages()) {
    if (!page->loaded()) continue;
    // A page of 1024 x 1024 with four bytes to a pixel comes to 4096 KB.
    const int kilobytes = page->width() * page->height() * int(sizeof(Rgba)) / 1024;
    answer.Add(Json().Set("page", page->path()).Set("KB", kilobytes));
  }
  return answer;
}

// Turning the phone, or another phone.
static DriverAnswer Size(Driver&, const std::string& size) {
  constexpr int kSmallest = 100, kLargest = 4096;
  const auto parts = Split(size, " ");
  // Left unset: the tests below stop at the first that fails, so the limits are compared only
  // after both numbers were read. Both limits are themselves allowed, so 100 by 4096 passes.
  int width, height;
  if (parts.size() != 2 || !FromText(parts[0], width) || !FromText(parts[1], height) ||
      std::min(width, height) < kSmallest || std::max(width, height) > kLargest) {
    return Error("width and height in pixels, please");
  }
  Renderer::current()->Resize(width, height);
  return Ok();
}

// ---- the rest ----

static DriverAnswer Solve(Driver& driver, const std::string& text) {
  // Asked before the number is read, as "help" would fail there.
  if (text == "help") return DriverSolver::Help(driver);
  // Stays when no number is given: the solver then plays to the end of the level.
  int moves = DriverSolver::kAll;
  if (!text.empty() && (!FromText(text, moves) || moves < 0)) return Error("how many moves?");
  return DriverSolver::Solve(driver, moves);
}

static DriverAnswer Errors(Driver& driver, const std::string&) {
  // Taking empties the list, so asking twice in a row tells an error once.
  return DriverAnswer::Of(driver.TakeErrors());
}

static DriverAnswer Kill(Driver& driver, const std::string&) {
  driver.host().Kill();
  // Reached only when Kill returned, which means that the host could not end the program.
  return Error("this game is no program of its own");
}

static DriverAnswer Quit(Driver& driver, const std::string&) {
  driver.host().Quit();
  return Ok();
}

static DriverAnswer Help(Driver&, const std::string&) {
  // The list goes into the lines rather than the text, because Do turns line breaks in the text
  // into blanks.
  return {true, "", Driver::Help()};
}

// Each element registers its own address as it is built, so they must stay in this static array
// and not be copied into a container. An entry that names no place is kAtTheGame: it brings the
// game back but does not wait for the first screen.
static const DriverCommand commands[] = {
    {"tap", "NAME", "by name, end of path, \"TEXT\" or x,y", Tap, DriverCommand::kOnScreen},
    {"drag", "NAME NAME ...", "presses the first, moves over the others, lets go", Drag,
     DriverCommand::kOnScreen},
    {"press", "NAME", "a finger comes down and stays", Press, DriverCommand::kOnScreen},
    {"move", "NAME", "that finger moves there", Move},
    {"release", "", "that finger lets go", Release},
    {"solve", "[N|help]",
     "makes the next N good moves, or all up to the end of the level; or buys help in it", Solve},
    {"type", "TEXT", "into the field that was tapped", Type},
    {"key", "NAME", "such as Return or Back", Key},
    {"wait", "SECONDS", "of game time", Wait},
    {"until", "NAME", "waits until it is in sight, 30 seconds at most", Until},
    {"gone", "NAME", "waits until it is out of sight, 30 seconds at most", Gone},
    {"seed", "N", "fixed random numbers from now on", Seed},
    {"tree", "", "all that is in sight: path, middle, size, text, sprite, value, touch", Tree,
     DriverCommand::kOnScreen},
    {"shot", "FILE.png", "saves what is on the screen", Shot, DriverCommand::kOnScreen},
    {"pages", "", "the pages of art that take memory now", Pages},
    {"size", "W H", "the screen's pixels; 1440 1080 is a tablet on its side", Size},
    {"errors", "", "the error lines of the log since the last time asked", Errors,
     DriverCommand::kFromAfar},
    {"kill", "", "ends the program at once, as a crash would", Kill, DriverCommand::kFromAfar},
    {"quit", "", "ends the program", Quit},
    {"help", "", "this list", Help},
};
