// When each seasonal category pack is on sale, which games get among their knobs. The "packs"
// settings name the days, the same in every year, unless somebody has set an "ltc" by hand.

#include "server/users/Users.h"

namespace {

// The window that is open, or else the next.
Json Window(const Json& season, DateTime now) {
  for (int year = now.year() - 1; year <= now.year() + 1; ++year) {
    const std::string day = Concat(year, "-", season["from"].Text());
    DateTime start;
    if (FromText(day, start) && start.AddDays(season["days"].Int()) >= now)
      return Json().Set("id", season["id"]).Set("start_date", day).Set("duration", season["days"]);
  }
  return {};
}

const Users::OnSync kSeasons("packs", [](ServerCall& call, Json& answer) {
  const Json settings = call.Settings("packs");
  if (settings["seasons"].empty()) return;
  Json windows = Json::EmptyArray();
  for (const Json& season : settings["seasons"]) windows.Add(Window(season, call.now));
  Json& knobs = answer.Edit("data").Edit("knobs").Edit("word_gameplay").Edit("cat");
  if ((knobs.IsNull() || knobs.IsObject()) && !knobs.Has("ltc")) knobs.Set("ltc", windows);
});

}  // namespace
