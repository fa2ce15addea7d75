/*
 * Works out seeded people from their number, the game and the time, and describes real players in
 * the same form. Of the seeded ones only the moment from which their levels count is stored, in
 * people_since. Their traits come from StableRandom dice, drawn in a fixed order, so another seed
 * or order of draws would turn everybody into somebody else. Habits turns time into days of
 * effort, Earned turns effort into levels or points, and the methods of Person and People build on
 * both.
 */
#include "server/people/People.h"

#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>
#include <cmath>

namespace {

// Levels count from the moment at which a game first asks for people, so a newcomer always finds
// beginners among them.
const Tables kPeopleTables("people",
                           {"CREATE TABLE people_since (game TEXT PRIMARY KEY, at INTEGER)"});

constexpr std::string_view kPeopleIdPrefix = "person-";

constexpr std::string_view kFirstNames[] = {
    // Women
    "Ada", "Aiko", "Alba", "Amara", "Anika", "Astrid", "Bea", "Carmen", "Chloe", "Clara", "Dalia",
    "Deepa", "Dora", "Edith", "Elsa", "Esme", "Farah", "Flora", "Freya", "Gemma", "Greta", "Hana",
    "Hazel", "Ida", "Imani", "Ines", "Iris", "Joy", "June", "Keiko", "Leila", "Lola", "Lucia",
    "Mabel", "Maya", "Mei", "Nadia", "Nell", "Noor", "Nora", "Olive", "Pearl", "Pia", "Priya",
    "Rosa", "Ruby", "Selma", "Sofia", "Stella", "Tess", "Tilda", "Uma", "Vera", "Wanda", "Yara",
    "Zoe",
    // Men
    "Anders", "Arjun", "Basil", "Bruno", "Callum", "Cedric", "Cosmo", "Dario", "Dexter", "Elias",
    "Emeka", "Enzo", "Felix", "Finn", "Gaspar", "Gus", "Henri", "Hugo", "Ivan", "Jasper", "Jonas",
    "Kai", "Kofi", "Lars", "Leon", "Malik", "Marco", "Mateo", "Milo", "Nico", "Omar", "Oscar",
    "Otto", "Pablo", "Quinn", "Rafael", "Remy", "Sami", "Silas", "Tariq", "Theo", "Victor", "Wes",
    "Yusuf"};
// The number of women's names, as "Anders" is the first of the men. Another name put before him
// there has to be changed here, too.
const auto kWomen = std::ranges::find(kFirstNames, "Anders") - kFirstNames;
constexpr std::string_view kMoods[] = {"Sunny", "Quick",  "Merry", "Lucky",  "Cozy", "Brave",
                                       "Witty", "Sleepy", "Jolly", "Clever", "Calm"};
constexpr int kNames = std::size(kFirstNames);
static_assert(People::kSeeded <= 3 * kNames, "each first name has three forms");

// All names come up, women and men mixed.
int PlaceOf(int number) {
  // 37 shares no divisor with the 100 names, so 100 numbers in a row reach each name once: 0 gives
  // Ada, 1 gives Nell, 2 gives Ivan. With a number of names that 37 divides, all would be called
  // Ada.
  return number * 37 % kNames;
}

// "Maya", "Maya K." and "Sunny Maya": no two below kSeeded are alike.
std::string NameOf(int number) {
  // The first name repeats after 100 numbers, and the form changes: 1 is "Nell", 101 is "Nell G."
  // (101 % 14 = 3) and 201 is "Lucky Nell" (201 % 11 = 3).
  const std::string_view first = kFirstNames[PlaceOf(number)];
  if (number < kNames) return std::string(first);
  if (number < 2 * kNames)
    return Concat(first, " ", std::string(1, "BDFGHKLMNPRSTW"[number % 14]), ".");
  return Concat(kMoods[number % std::size(kMoods)], " ", first);
}

// ---- how a seeded person plays ----

constexpr int64_t kSecondsOfDay = 24 * 60 * 60;

// The daily rhythm of one person, worked out from the id alone. Nothing is remembered between
// calls, so any moment can be asked for in any order.
class Habits {
 public:
  static constexpr int kSittings = 3;        // a day
  static constexpr int64_t kSitting = 2400;  // seconds

  explicit Habits(const Person& person) : seed_(People::Dice(person.id).Next()) {}

  // The start of a sitting: one in each third of the day.
  int64_t Sitting(int64_t day, int which) const {
    constexpr int64_t kThird = kSecondsOfDay / kSittings;
    // Mostly the person's usual hour, shifted a little each day. The start lies at most 26,400
    // seconds into its third of 28,800, so a sitting of 2,400 ends before the next third begins.
    // With 0.5 from both, the first starts after 13,200 seconds, at 3:40.
    const double when =
        0.8 * Noise(kUsualHour, which) + 0.2 * Noise(kHour, day * kSittings + which);
    return day * kSecondsOfDay + which * kThird + static_cast<int64_t>(when * (kThird - kSitting));
  }

  // How many average days of play lie behind them.
  double Effort(DateTime time) const {
    // Times before 1970 count as 0, since a negative day would upset the division and the bits of
    // the trait in Noise.
    const int64_t now = std::max<int64_t>(time.unixSeconds(), 0), day = now / kSecondsOfDay;
    double done = 0;
    for (int which = 0; which < kSittings; ++which)
      done += std::clamp(static_cast<double>(now - Sitting(day, which)) / kSitting, 0., 1.);
    // Effort grows only during sittings. After two of the three it stands at two thirds of the way
    // to the next dawn, and at midnight it meets that dawn's value without a jump.
    return std::lerp(AtDawn(day), AtDawn(day + 1), done / kSittings);
  }

  double skill() const { return 0.75 + 0.5 * Noise(kSkill, 0); }

 private:
  enum Trait : uint64_t { kUsualHour = 1, kHour, kDayMood, kWeekMood, kSkill };

  double Noise(Trait trait, int64_t at) const {
    return StableRandom(seed_ ^ (trait << 56) ^ static_cast<uint64_t>(at)).FloatBelowOne();
  }

  // There are good and lazy days and weeks. Together they take at most a day from a day.
  double AtDawn(int64_t day) const {
    // Slides from one week's mood to the next, so a week's change is spread over seven days.
    const double week = std::lerp(Noise(kWeekMood, day / 7), Noise(kWeekMood, day / 7 + 1),
                                  static_cast<double>(day % 7) / 7);
    // Must never fall from one day to the next, or scores would shrink. At worst a day loses 0.6
    // by its own mood and 2.7 / 7, about 0.39, by the week's, which leaves 0.01 of it. Larger
    // factors would break this.
    return static_cast<double>(day) + 0.6 * Noise(kDayMood, day) + 2.7 * week;
  }

  uint64_t seed_;
};

int64_t Earned(const Person& person, DateTime from, DateTime to, double perLevel) {
  if (!person.seeded() || to <= from) return 0;
  const Habits habits(person);
  const auto until = [&](DateTime time) {
    // Each total is cut to a whole number before the subtraction, so neighbouring spans add up
    // exactly to the whole. Totals of 10.6 and 12.3 make 12 - 10 = 2.
    return static_cast<int64_t>(habits.Effort(time) * person.pace * perLevel);
  };
  return until(to) - until(from);
}

DateTime Since(ServerCall& call) {
  const auto rows = call.database.Run("SELECT at FROM people_since WHERE game = ?", call.game);
  // A game that nobody plays yet gets the present time, but nothing is stored, so its people do
  // not start to age.
  if (rows.empty() && !Users::IsPlayed(call)) return call.now;
  const DateTime kept =
      rows.empty() ? call.now : DateTime::FromUnixSeconds(Json(rows[0][0]).Long());
  const DateTime since = People::CountFrom(kept, call.now);
  if (rows.empty() || since != kept)
    call.database.Run("REPLACE INTO people_since VALUES (?, ?)", call.game, since.unixSeconds());
  return since;
}

Person SeededPerson(const ServerCall& call, int number, DateTime since, double worth) {
  StableRandom dice = People::Dice(Concat(call.game, " ", number));
  Person person{.id = Concat(kPeopleIdPrefix, number), .name = NameOf(number)};
  person.worth = worth;
  person.avatar = People::Portrait(number, dice);
  if (dice.Chance(0.85)) person.club = number % People::kClubs;
  // The powers make keen players rare. A draw of 0.5 gives a pace of about 3.6 levels a day,
  // though up to 18 are possible, and 52 days before the start, so level 3 + 186 = 189 at first.
  person.pace = 0.5 + 17.5 * std::pow(dice.FloatBelowOne(), 2.5);
  const double daysBefore = 2 + 200 * std::pow(dice.FloatBelowOne(), 2);
  // LevelsPlayed reads the id and the pace, so both have to be set by now.
  person.level =
      3 + static_cast<int>(person.pace * daysBefore) + person.LevelsPlayed(since, call.now);
  person.lastSeen = person.LastSittingBefore(call.now);
  return person;
}

constexpr size_t kLongestPersonName = 100;  // bytes; the screens take twenty letters

// Name and picture stand in the record once a profile is chosen; until then they follow from the
// id.
Person RealPerson(ServerCall& call, const std::string& id, const Json& record) {
  StableRandom dice = People::Dice(id);
  // Always the form with a mood. The 1,100 numbers from 200 on pair each of the 100 first names
  // with each of the 11 moods once.
  const int number = 2 * kNames + dice.Below(kNames * std::size(kMoods));
  const std::string givenName = NameOf(number);
  const int givenAvatar = People::Portrait(number, dice);
  // The cut goes by bytes and may split a letter, so the repair has to come after it.
  const std::string name = RepairUtf8(record["profile_name"].Text().substr(0, kLongestPersonName));
  const int avatar = record["profile_avatar_id"].Int(-1);
  return {.id = id,
          .name = name.empty() || name == "Player" ? givenName : name,
          .avatar = avatar >= 0 && avatar < People::kAvatars ? avatar : givenAvatar,
          .level = record["level"].Int(1),
          .lastSeen = Users::LastHeard(call, id)};
}

const Route kShowPeople("GET", "/local/people", [](ServerCall& call) {
  Json people = Json::EmptyArray();
  for (const std::vector<Person>& kind : {People::Real(call), People::Seeded(call)})
    for (const Person& person : kind)
      people.Add(Json()
                     .Set("id", person.id)
                     .Set("name", person.name)
                     .Set("avatar", person.avatar)
                     .Set("level", person.level)
                     .Set("club", person.club)
                     .Set("last_seen", ToText(person.lastSeen)));
  return Success().Set("people", people);
});

}  // namespace

int Person::LevelsPlayed(DateTime from, DateTime to) const {
  return static_cast<int>(Earned(*this, from, to, 1));
}

int64_t Person::Score(DateTime from, DateTime to, double perLevel) const {
  return Earned(*this, from, to, worth * perLevel * Habits(*this).skill());
}

std::vector<DateTime> Person::Sittings(DateTime from, DateTime to) const {
  if (!seeded()) return {};
  const Habits habits(*this);
  std::vector<DateTime> times;
  // Whole days are gone through and then trimmed. A sitting that starts exactly at `from` is left
  // out and one at `to` is kept, so neighbouring spans share none. The times come out in ascending
  // order.
  for (int64_t day = from.unixSeconds() / kSecondsOfDay; day <= to.unixSeconds() / kSecondsOfDay;
       ++day) {
    for (int which = 0; which < Habits::kSittings; ++which) {
      const DateTime time = DateTime::FromUnixSeconds(habits.Sitting(day, which));
      if (time > from && time <= to) times.push_back(time);
    }
  }
  return times;
}

DateTime Person::LastSittingBefore(DateTime time) const {
  // Two days back always hold a full day with its three sittings, so for a seeded person the list
  // is not empty.
  const std::vector<DateTime> times = Sittings(time.AddDays(-2), time);
  return times.empty() ? time : times.back();
}

// Reading a setting goes through all their folders, and a club asks for each of its members.
double People::WorthOfALevel(ServerCall& call) {
  struct Worth {
    explicit Worth(const ServerCall& call)
        : value(call.Settings("people")["worth_of_a_level"].Double(1)) {}
    double value;
  };
  return call.Once<Worth>().value;
}

DateTime People::CountFrom(DateTime start, DateTime now) {
  constexpr int kLongestDays = 100 * 366;
  // A start more than a day ahead, or more than 36,600 days back, means that the clock was moved,
  // and counting begins again from now.
  const bool follows = start <= now.AddDays(1) && now <= start.AddDays(kLongestDays);
  return follows ? start : now;
}

std::vector<Person> People::Seeded(ServerCall& call) {
  const DateTime since = Since(call);
  const double worth = WorthOfALevel(call);
  std::vector<Person> people;
  for (int number = 0; number < kSeeded; ++number)
    people.push_back(SeededPerson(call, number, since, worth));
  return people;
}

std::vector<Person> People::Real(ServerCall& call) {
  std::vector<Person> people;
  for (const std::string& id : Users::All(call))
    people.push_back(RealPerson(call, id, Users::Find(call, id)));
  return people;
}

std::optional<Person> People::Find(ServerCall& call, const std::string& id) {
  if (const Json record = Users::Find(call, id); !record.IsNull())
    return RealPerson(call, id, record);
  // A rest that is no number becomes -1 and is turned down below, like a number beyond the seeded
  // people.
  const int number =
      id.starts_with(kPeopleIdPrefix) ? Json(id.substr(kPeopleIdPrefix.size())).Int(-1) : -1;
  if (number < 0 || number >= kSeeded) return {};
  return SeededPerson(call, number, Since(call), WorthOfALevel(call));
}

std::vector<Person> People::Rivals(ServerCall& call, int count, std::string_view occasion) {
  std::vector<Person> people = Seeded(call);
  // The same occasion shuffles the same list in the same way, so it always brings the same rivals
  // in the same order.
  Dice(occasion).Shuffle(people);
  // Without the upper bound, resize would fill up the list with blank people.
  people.resize(std::clamp(count, 0, kSeeded));
  return people;
}

std::string People::Name(int number) {
  return NameOf(number % (3 * kNames));
}

// Those of women stand at even places, those of men at odd ones.
int People::Portrait(int number, StableRandom& dice) {
  // With five avatars women would get 0, 2 or 4 and men 1 or 3, so the halves are rounded
  // differently.
  return PlaceOf(number) < kWomen ? 2 * dice.Below((kAvatars + 1) / 2)
                                  : 2 * dice.Below(kAvatars / 2) + 1;
}

StableRandom People::Dice(std::string_view occasion) {
  uint64_t seed = 0;
  // Each step mixes the letter into the result so far, so the order of letters matters. They are
  // unsigned because plain char is signed on some platforms, where letters beyond ASCII would give
  // other seeds.
  for (const unsigned char letter : occasion) seed = StableRandom(seed + letter).Next();
  return StableRandom(seed);
}
