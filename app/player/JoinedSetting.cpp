#include "app/player/JoinedSetting.h"

#include "app/player/CKeystash.h"
#include "engine/data/Clock.h"
#include "engine/data/Decimal.h"
#include "net/ServerHandler.h"

#include <unordered_set>

static auto Height(const Json& one) {
  DateTime time;
  FromText(one.Text(), time);
  return std::pair(one.Decimal(), time);
}

// The members of a list have a type, or their place.
Json JoinedSetting::Fuller(const Json& own, const Json& other) {
  if (own.IsNull()) return other;
  if (own.kind() != other.kind()) return own;
  if (own.kind() == Json::Kind::Bool) return own.Bool() || other.Bool();
  if (!own.IsObject() && !own.IsArray()) return Height(own) < Height(other) ? other : own;
  Json all = own;
  for (const auto& [name, value] : other.Members()) all.Set(name, Fuller(own[name], value));
  for (size_t i = 0; i < other.size() && own.IsArray(); ++i) {
    size_t place = i;
    if (other[i].Has("type"))
      for (place = 0; place < all.size() && all[place]["type"] != other[i]["type"];) ++place;
    place < all.size() ? all.Set(place, Fuller(all[place], other[i])) : all.Add(other[i]);
  }
  return all;
}

Json JoinedSetting::AllOfBoth(const Json& own, const Json& other) {
  Json all = own;
  std::unordered_set<std::string> known;  // there may be thousands
  for (const Json& one : own) known.insert(one.Write());
  for (const Json& one : other)
    if (known.insert(one.Write()).second) all.Add(one);
  return all;
}

// {changed: [the time noted, the device's, that of the last choice whose time was known]}
static constexpr std::string_view kGuessed = "choices_by_device_clock";

static DateTime After(DateTime last, DateTime time) {
  return std::max(time, last + TimeSpan::FromSeconds(1));  // whatever the clock
}

void Choice::Note() const {
  const Json last(CKeystash::GetString(changed)), guessed = Prefs::GetJson(kGuessed)[changed];
  CKeystash::SetTime(changed, After(CKeystash::GetTime(changed), Clock::utcNow()));
  if (Clock::hasServerTime()) return;
  const Json noted = Json()
                         .Add(CKeystash::GetString(changed))
                         .Add(ToText(Clock::deviceNow()))
                         .Add(guessed[size_t{0}] == last ? guessed[size_t{2}] : last);
  Prefs::SetJson(kGuessed, Prefs::GetJson(kGuessed).Set(changed, noted));
}

void Choice::NoteOld(int number) const {
  if (!CKeystash::HasKey(changed)) CKeystash::SetTime(changed, DateTime::FromUnixSeconds(number));
}

void Choice::MendTimes() {
  const Json guessed = Prefs::GetJson(kGuessed);
  if (guessed.empty() || !Clock::hasServerTime()) return;
  for (const auto& [changed, noted] : guessed.Members()) {
    DateTime then = Clock::deviceNow(), last;
    FromText(noted[size_t{1}].Text(), then);
    FromText(noted[size_t{2}].Text(), last);
    const TimeSpan since = std::max(Clock::deviceNow() - then, TimeSpan());
    if (noted[size_t{0}] == Json(CKeystash::GetString(changed)))
      CKeystash::SetTime(changed, After(last, Clock::utcNow() - since));
  }
  Prefs::DeleteKey(kGuessed);
  ServerHandler::SendSoon();  // it has the guess
}
