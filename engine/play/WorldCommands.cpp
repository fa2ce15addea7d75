// What a script can do to the world around every game: its time, its network and its server.

#include "engine/data/Clock.h"
#include "engine/data/Text.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/play/Settings.h"
#include "engine/play/WorldClock.h"
#include "engine/play/WorldServer.h"

#include <cmath>

// ---- time ----

// "+1d", "-2h30m", "+45s"
static bool IsSpan(std::string_view text, TimeSpan& span) {
  // The sign is required and holds for all parts: "-2h30m" adds -7200 and then -1800 seconds,
  // -9000 in all. Parts are added to `span` as they are read, so the caller has to pass in a zero
  // span and ignore it after a false.
  if (text.size() < 2 || (text.front() != '+' && text.front() != '-')) return false;
  const double sign = text.front() == '-' ? -1 : 1;
  text.remove_prefix(1);
  while (!text.empty()) {
    const size_t end = text.find_first_of("dhms");
    double count = 0;
    // Written as a negation so that a NaN fails as well. A second sign inside, as in "+1h-5m", is
    // refused here too.
    if (end == text.npos || !FromText(text.substr(0, end), count) || !(count >= 0)) return false;
    const double seconds = text[end] == 'd'   ? 86400
                           : text[end] == 'h' ? 3600
                           : text[end] == 'm' ? 60
                                              : 1;
    span += TimeSpan::FromSeconds(sign * count * seconds);
    text.remove_prefix(end + 1);
  }
  return true;
}

// A date, with or without a time of day. A bare number is more likely a span without its unit.
static bool IsTime(const std::string& text, DateTime& time) {
  // The search starts behind the first character, so a leading minus doesn't make a date:
  // "2027-03-01" has its hyphen at 4, "-5" and "90" have none to find.
  return text.find('-', 1) != text.npos && FromText(text, time);
}

// No request is under way for a day.
static void HearOutTheServer(Driver& driver) {
  constexpr double kPatience = 2;
  // If requests are still open after the short wait, the server is asked whether it holds them
  // back. Only when it doesn't is the longer wait worth it; a server that fails to answer counts
  // as slow, too.
  if (!driver.away() && !driver.Idle(kPatience) && !WorldServer::IsSlowOnPurpose()) driver.Idle();
}

// Any request carries the setting, and those to /local are answered whatever tricks are played.
static void TellTheServer() {
  // Ask returns only when the answer is there, so the server has heard the new time before the
  // script goes on. The reply itself doesn't matter.
  if (!WorldServer::Url().empty()) WorldServer::Ask("GET", "/local/clock");
}

static DriverAnswer ShowClock() {
  const DateTime device = Clock::deviceNow();
  return DriverAnswer::Of({Json()
                               .Set("device", ToText(device))
                               .Set("local", Clock::ToLocal(device).Format("yyyy-MM-dd HH:mm:ss"))
                               .Set("server", ToText(Clock::utcNow()))});
}

// Without "device" the time passes for the server as well; with it only the device's own clock is
// set. Both take a span or a date.
static DriverAnswer MoveClock(Driver& driver, const std::string& rest) {
  if (rest.empty()) return ShowClock();
  constexpr std::string_view kDevice = "device ";
  const bool deviceAlone = rest.starts_with(kDevice);
  const std::string text = deviceAlone ? Trim(rest.substr(kDevice.size())) : rest;
  TimeSpan span;
  DateTime time;
  const bool isSpan = IsSpan(text, span);
  if (!isSpan && !IsTime(text, time))
    return DriverAnswer::Error("how far? for example +1d, device -2h30m or 2027-03-01T09:00:00Z");

  // Time only passes forwards; backwards goes what the player can set.
  if (deviceAlone || span < TimeSpan()) {
    // A negative span comes here even without the word, so "-2h" does the same as "device -2h". A
    // date leaves `span` at zero and gets here only with "device"; it becomes the distance from
    // what the device shows, 3 hours if that is 12:00 and the date says 15:00.
    WorldClock::ShiftDevice(isSpan ? span : time - Clock::deviceNow());
  } else {
    // Open requests have to end before the jump, and the server can be told only after it, since
    // the request carries the setting as it is then.
    HearOutTheServer(driver);
    isSpan ? WorldClock::Pass(span) : WorldClock::Set(time);
    TellTheServer();
  }
  // One frame lets the game meet the new time before the next command; a player who is away gets
  // none.
  if (!driver.away()) driver.host().Frame();
  return DriverAnswer::Ok(ToText(Clock::deviceNow()));
}

static DriverAnswer Zone(Driver&, const std::string& text) {
  TimeSpan span;
  // No time zone is further from UTC than 14 hours, so "+14h" passes and "-15h" doesn't.
  if (!IsSpan(text, span) || std::abs(span.totalHours()) > 14)
    return DriverAnswer::Error("how far from UTC? for example +9h or -3h30m");
  WorldClock::SetZone(span);
  return DriverAnswer::Ok();
}

// Nothing restarts here; it is only noted for the next start. Calls add up: "+1d" twice makes two
// boots and a clock set by two days.
static DriverAnswer Reboot(Driver&, const std::string& text) {
  TimeSpan set;
  if (!text.empty() && !IsSpan(text, set))
    return DriverAnswer::Error("set by how much? for example +1d or -2h");
  WorldClock::SwitchOffAndOn(set);
  return DriverAnswer::Ok();
}

static DriverAnswer Leave(Driver& driver, const std::string& text) {
  TimeSpan span;
  if (!text.empty() && (!IsSpan(text, span) || span < TimeSpan()))
    return DriverAnswer::Error("for how long? for example +1d");
  // This must come before Leave, because nothing is waited for once the driver is away. The time
  // passes afterwards, while the player is gone; without a span none is added.
  if (!text.empty()) HearOutTheServer(driver);
  driver.Leave();
  if (text.empty()) return DriverAnswer::Ok();
  WorldClock::Pass(span);
  TellTheServer();
  return DriverAnswer::Ok();
}

// ---- the network ----

static DriverAnswer Offline(Driver&, const std::string& word) {
  if (word != "on" && word != "off") return DriverAnswer::Error("on or off?");
  Http::SetOffline(word == "on");
  return DriverAnswer::Ok();
}

static DriverAnswer Idle(Driver& driver, const std::string&) {
  if (!driver.Idle()) return DriverAnswer::Error("something is still under way");
  // Flushed last, as an answer that came in during the wait may have changed what is to be saved.
  Settings::FlushNow();
  return DriverAnswer::Ok();
}

static DriverAnswer Server(Driver&, const std::string& rest) {
  const std::vector<std::string> words = Split(rest, " ", EmptyParts::Drop);
  if (words.size() < 2 || !words[1].starts_with('/'))
    return DriverAnswer::Error("a method and a path, please: GET /local/users");
  // The body is cut from the raw text behind the path, not put together from `words`, because JSON
  // may contain spaces that Split would drop.
  const std::string text = Trim(rest.substr(rest.find(words[1]) + words[1].size()));
  std::string error;
  // No text makes a null body, which is sent as an empty one; text that doesn't parse leaves
  // `body` without a value.
  const std::optional<Json> body = text.empty() ? Json() : Json::Parse(text, &error);
  if (!body) return DriverAnswer::Error(error);

  // Only an attached clock puts its setting into requests and follows the one in the answer.
  WorldClock::Attach();
  const WorldServer::Reply reply = WorldServer::Ask(ToUpper(words[0]), words[1], *body);
  // Status 0 means that no answer came. A refusal such as 404 is still shown with its status and
  // body, only not as a success.
  if (reply.status == 0) return DriverAnswer::Error(reply.trouble);
  return DriverAnswer{reply.ok(), ToText(reply.status), {}}.Add(reply.body);
}

// Brackets mark what may be left out; clock, reboot and leave each treat an empty argument as a
// case of its own.
static const DriverCommand worldCommands[] = {
    {"clock", "[device] +1d|TIME",
     "time passes for device and local server, or the device alone is set; bare: tells it",
     MoveClock, DriverCommand::kFromAfar},
    {"zone", "+9h", "the device's time zone", Zone, DriverCommand::kFromAfar},
    {"reboot", "[+1d]",
     "the device is switched off and on before the next start, and its clock set by so much",
     Reboot, DriverCommand::kFromAfar},
    {"leave", "[+1d]", "the player is in another app for so long, and back for his next move",
     Leave},
    {"offline", "on|off", "cuts the network", Offline, DriverCommand::kFromAfar},
    {"idle", "",
     "waits until no request is under way, every answer is delivered and all is on disk", Idle},
    {"server", "METHOD PATH [JSON]", "any request to the server, among this game's addresses",
     Server, DriverCommand::kFromAfar},
};
