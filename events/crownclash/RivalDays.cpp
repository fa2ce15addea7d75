#include "events/crownclash/RivalDays.h"

#include "engine/data/Random.h"

#include <algorithm>
#include <array>

// So many shares of `total`, by turns above and below their mean by up to `swing` of it. The last
// takes what is left.
static std::vector<int> Shares(int total, int count, float swing) {
  const int mean = total / count;
  std::vector<int> shares;
  for (int left = total; std::ssize(shares) < count; left -= shares.back()) {
    const bool above = shares.empty() || shares.back() <= mean;
    const float drawn = above ? Random().FloatFromTo(mean, (1 + swing) * mean)
                              : Random().FloatFromTo((1 - swing) * mean, mean);
    const bool last = std::ssize(shares) == count - 1;
    shares.push_back(last ? left : std::min(static_cast<int>(drawn), left));
  }
  return shares;
}

static Json Day(int crowns, int sittings) {
  constexpr std::array kHours = {0, 1, 3, 5, 7, 9, 11, 13, 15, 17, 19, 21};
  std::vector<int> slots = Shares(crowns, sittings, 0.3f);
  slots.resize(kHours.size());
  Random().Shuffle(slots);
  std::array<int, 24> byHour{};
  for (size_t slot = 0; slot < kHours.size(); ++slot) byHour[kHours[slot]] = slots[slot];
  return Json().Set("crn", crowns).Set("frg", JsonList(byHour));
}

Json RivalDays::Draw(int total, int days) {
  Json list = Json::EmptyArray();
  if (total / days <= 0) return list;
  std::vector<int> sittings = {3, 4, 5, 6};  // each once, before any comes again
  Random().Shuffle(sittings);
  std::vector<Json> drawn;
  for (const int crowns : Shares(total, days, 0.15f)) {
    const size_t day = drawn.size();
    drawn.push_back(Day(crowns, day < sittings.size() ? sittings[day] : Random().FromTo(3, 6)));
  }
  Random().Shuffle(drawn);
  for (const Json& day : drawn) list.Add(day);
  return list;
}

int RivalDays::CrownsAt(const Json& days, DateTime start, DateTime end, DateTime joined,
                        DateTime time) {
  const TimeSpan hour = TimeSpan::FromHours(1);
  int64_t crowns = 0;
  DateTime next = start;
  for (const Json& day : days) {
    for (const Json& earned : day["frg"]) {
      const DateTime begins = std::exchange(next, next + hour);
      if (begins < joined || begins > time || next > end) continue;
      crowns += next <= time ? earned.Int() : earned.Long() * (time - begins).minutes() / 60;
    }
  }
  return static_cast<int>(std::clamp<int64_t>(crowns, 0, INT32_MAX / 2));
}
