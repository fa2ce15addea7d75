#include "app/player/Turns.h"

#include "app/player/Prefs.h"
#include "engine/data/Text.h"

#include <algorithm>

std::vector<std::string> Turns::Taken() const {
  return Split(Prefs::GetString(key_), " ", EmptyParts::Drop);
}

int Turns::Last(std::string_view name) const {
  const std::vector<std::string> taken = Taken();
  const auto place = std::ranges::find(taken, name);
  return place == taken.end() ? -1 : static_cast<int>(place - taken.begin());
}

bool Turns::IsLatest(std::string_view name) const {
  const std::vector<std::string> taken = Taken();
  return !taken.empty() && taken.back() == name;
}

void Turns::Take(std::string_view name) const {
  std::vector<std::string> taken = Taken();
  std::erase(taken, name);
  taken.emplace_back(name);
  Prefs::SetString(key_, Join(taken, " "));
}
