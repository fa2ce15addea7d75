/*
 * Ranks people by score and books reported points into a player's progress. RankOf merely counts
 * places, so its list must have gone through Sort first. TakePoints changes just the progress
 * object that it is handed.
 */
#include "server/contests/Standings.h"

#include "server/clubs/Clubs.h"
#include "server/limits/Limits.h"

#include <algorithm>

void Standings::Sort(std::vector<Standing>& standings) {
  std::ranges::sort(standings, [](const Standing& one, const Standing& other) {
    if (one.score != other.score) return one.score > other.score;
    if (one.person.seeded() != other.person.seeded()) return one.person.seeded();
    // The sort keeps no order among equals, so the id decides last and ranks don't change between
    // requests.
    return one.person.id < other.person.id;
  });
}

int Standings::RankOf(const std::vector<Standing>& sorted, const std::string& person) {
  for (size_t place = 0; place < sorted.size(); ++place)
    if (sorted[place].person.id == person) return static_cast<int>(place) + 1;
  return 0;
}

std::optional<Person> Standings::RealPlayer(ServerCall& call, const std::string& id) {
  std::optional<Person> person = People::Find(call, id);
  if (!person || person->seeded()) return {};
  Clubs::JoinProfile(call, *person);
  return person;
}

Json Standings::Entry(ServerCall& call, const Standing& standing, std::string_view scoreName) {
  return Json()
      .Set("name", standing.person.name)
      .Set(scoreName, standing.score)
      .Set("avatar_id", standing.person.avatar)
      .Set("fb_id", nullptr)
      .Set("use_fb_pic", false)
      .Set("is_me", standing.person.id == call.player);
}

void Standings::TakePoints(ServerCall& call, const EventRun& run, const Json& sent,
                           std::string_view name, Json& progress) {
  constexpr int64_t kMost = 99'999'999;
  if (call.now >= run.end) return;
  const int64_t before = progress[name].Int(), added = sent[name].Int();
  int64_t points = before + added;
  if (sent.Has("total")) {
    const int64_t total = sent["total"].Int();
    // From a stored 50, a total of 70 gives 70; its repeat, or a late 60, leaves 70. With a
    // negative added part, the total may also lower the score.
    points = added < 0 ? total : std::max(before, total);
  }
  // Just the increase is put to the limit, so a repeated total asks for nothing.
  if (points > before)
    points = before +
             Limits::Part(call, "score in an event", call.player, ToText(run.id), points - before);
  progress.Set(name, std::clamp<int64_t>(points, 0, kMost));
}
