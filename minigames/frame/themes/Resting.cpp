/*
 * Draws a name at random from those missing in the history, or else from what is left once the
 * most recently played half is dropped.
 */
#include "minigames/frame/themes/Resting.h"

#include "engine/data/Random.h"

#include <algorithm>

namespace KVQ::Minigames {

std::string DrawRested(const std::vector<std::string>& names,
                       const std::vector<std::string>& history) {
  std::vector<std::string> choice;
  for (const std::string& name : names)
    if (std::ranges::find(history, name) == history.end()) choice.push_back(name);
  if (!choice.empty()) return Random().Pick(choice);

  choice = names;
  size_t toDrop = names.size() / 2;
  // Walks from the newest entry and counts a name once: for A B C D with history A B C D D, D and
  // C drop out, leaving A or B.
  for (auto played = history.rbegin(); played != history.rend() && toDrop > 0; ++played)
    toDrop -= std::erase(choice, *played) > 0;
  return choice.empty() ? names.front() : Random().Pick(choice);
}

}  // namespace KVQ::Minigames
