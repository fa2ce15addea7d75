// The leaderboard event: all real players who have earned something, among seeded rivals. What is
// reported after the end no longer counts, so the final ranks stand still.

#include "server/contests/Standings.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

constexpr int kRivals = 149;
constexpr size_t kListed = 100;

// The id of the run picks the rivals, so each request meets the same ones, and their scores follow
// from the time alone. Real players bring their stored apples.
std::vector<Standing> LeaderboardRanking(ServerCall& call, const EventRun& run) {
  std::vector<Standing> ranking;
  // Rivals stop at the end as well: asked a day later, they still have the scores of that moment.
  const DateTime until = std::min(call.now, run.end);
  for (const Person& rival : People::Rivals(call, kRivals, Concat("leaderboard ", run.id)))
    ranking.push_back({rival, rival.Score(run.start, until, Standings::kApplesPerLevel)});
  for (const std::string& id : Users::All(call)) {
    const int apples = LiveEvents::Progress(call, run, id)["apples"].Int();
    // The caller stays in even without apples, so that he can be given a rank.
    if (apples == 0 && id != call.player) continue;
    if (const std::optional<Person> player = Standings::RealPlayer(call, id))
      ranking.push_back({*player, apples});
  }
  Standings::Sort(ranking);
  return ranking;
}

// Both ends of a tier belong to it, and the first that fits decides. With tiers 1 to 1 and 2 to
// 10, rank 10 gets the second one's reward and rank 11 gets 0.
int PrizeOf(const EventRun& run, int rank) {
  for (const Json& tier : run.data["economy"]["value"])
    if (tier["min"].Int() <= rank && rank <= tier["max"].Int()) return tier["rew"].Int();
  return 0;
}

void UploadScore(ServerCall& call, const EventRun& run, const Json& sent, Json& progress) {
  Standings::TakePoints(call, run, sent, "apples", progress);
}

void DescribeLeaderboard(ServerCall& call, const EventRun& run, Json& data) {
  const std::vector<Standing> ranking = LeaderboardRanking(call, run);
  Json list = Json::EmptyArray();
  for (size_t place = 0; place < std::min(kListed, ranking.size()); ++place) {
    const Person& person = ranking[place].person;
    list.Add(
        Json()
            .Set("rank", place + 1)
            .Set("stats", ranking[place].score)
            .Set(
                "membership",
                Json().Set("name", person.name).Set("avatar", person.avatar).Set("use_fb", false)));
  }
  if (!data.Has("leaderboard")) data.Set("leaderboard", list);  // else a script has brought its own

  // Ranks count from 1 through the whole ranking, not just the part listed, so a player in place
  // 120 still learns his rank and score. 0 means that he is not in it.
  const int rank = Standings::RankOf(ranking, call.player);
  if (rank == 0) return;
  const bool rewarded = data["progress"]["rewarded"].Bool() && call.now >= run.end;
  data.Set("apples", ranking[rank - 1].score).Set("rank", rank).Set("index", rank);
  data.Set("rewarded", rewarded);
  if (call.now >= run.end) data.Set("final_rank", rank).Set("final_reward", PrizeOf(run, rank));
}

const LiveEvents::Rules kLeaderboardRules("Leaderboard", {.upload = UploadScore,
                                                          .describe = DescribeLeaderboard,
                                                          .hasResult = true});

}  // namespace
