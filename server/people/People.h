#pragma once
// The other people of the calling game, for whatever needs company: rankings, clubs, friends,
// raids. Some hundred of them are seeded. Each has a pace and hours of their own, so their levels
// and scores follow from the time alone, and nothing of them is kept. Real players come in the same
// form and meet one another among them.
//
//   for (const Person& rival : People::Rivals(call, 49, Concat("cup ", run.id)))
//     ranking.Add(rival, rival.Score(run.start, std::min(call.now, run.end), 30));

#include "engine/data/Random.h"
#include "server/Route.h"

#include <optional>

struct Person {
  static constexpr int kNoClub = -1;

  std::string id, name;
  int avatar = 0;      // 0 to People::kAvatars - 1
  int level = 1;       // now
  int club = kNoClub;  // of a seeded one: 0 to People::kClubs - 1
  DateTime lastSeen;

  // Levels a day, on average: most play 1 to 8, the keenest 18. 0 for a real player, of whom the
  // following know nothing.
  double pace = 0;
  // Times the usual score of a level: a quiz brings far more stars than a board brings apples.
  double worth = 1;
  bool seeded() const { return pace > 0; }

  // Both grow while the person sits at the game, never fall, and add up over adjoining spans.
  int LevelsPlayed(DateTime from, DateTime to) const;
  // `perLevel`: what a level usually earns. Some earn a quarter more, some a quarter less.
  int64_t Score(DateTime from, DateTime to, double perLevel) const;
  // When they sat down to play, after `from` and up to `to`: the moments for a raid or a chat line.
  std::vector<DateTime> Sittings(DateTime from, DateTime to) const;
  DateTime LastSittingBefore(DateTime time) const;  // that time itself before there were any
};

class People {
 public:
  static constexpr int kSeeded = 300, kClubs = 24, kAvatars = 25;

  static std::vector<Person> Seeded(ServerCall& call);  // always in the same order
  // The caller too; who was seen last, first. Of very many only the latest.
  static std::vector<Person> Real(ServerCall& call);
  static std::optional<Person> Find(ServerCall& call, const std::string& id);  // of either kind

  // So many seeded ones, the same whenever the occasion is the same.
  static std::vector<Person> Rivals(ServerCall& call, int count, std::string_view occasion);
  static std::string Name(int number);  // for further people; some come more than once
  static int Portrait(int number, StableRandom& dice);  // that fits this name
  // How many times the usual score the levels of this game earn.
  static double WorthOfALevel(ServerCall& call);
  // The moment from which a game counts the levels of its people: `start`, unless the clock has
  // been so far away since or before that nothing could follow from it.
  static DateTime CountFrom(DateTime start, DateTime now);
  // For anything else that must come out the same at each call.
  static StableRandom Dice(std::string_view occasion);
};
