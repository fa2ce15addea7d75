#include "app/due/SettledIds.h"

#include "app/player/Prefs.h"

#include <algorithm>

Json SettledIds::All() const {
  const Json ids = Prefs::GetJson(key_);
  return ids.IsArray() ? ids : Json::EmptyArray();
}

bool SettledIds::Has(std::string_view id) const {
  const Json ids = All();
  return std::ranges::find(ids, Json(id)) != ids.end();
}

void SettledIds::Forget(std::string_view id) const {
  Json ids = All();
  const auto found = std::ranges::find(ids, Json(id));
  if (found == ids.end()) return;
  ids.Remove(static_cast<size_t>(found - ids.begin()));
  Prefs::SetJson(key_, ids);
}

bool SettledIds::Add(std::string_view id) const {
  if (Has(id)) return false;
  Json ids = All().Add(id);
  while (ids.size() > most_) ids.Remove(size_t{0});
  Prefs::SetJson(key_, ids);
  return true;
}
