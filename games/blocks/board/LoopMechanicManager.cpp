/*
 * Turns the next-cell links of a layout into closed paths, then reverses about half of them by
 * draws from a generator seeded with the number in the mechanic's data. Paths are gathered in the
 * order of the extra grid data and draw one number each, so the same layout and seed give the same
 * directions.
 */
#include "games/blocks/board/LoopMechanicManager.h"

#include "engine/data/Random.h"

#include <map>
#include <set>

namespace Tessarock {

using Links = std::map<int, GridCellData*>;

DESCRIBE(LoopMechanicManager, Component) {}

static constexpr std::string_view kSeed = "dir_randseed";

LevelMechanicMetadata LoopMechanicManager::GetMetadata() {
  LevelMechanicMetadata metadata{MechanicType::Loops};
  metadata.mechanicData.Set(kSeed, Random().FromTo(0, 999));
  return metadata;
}

// Empty unless it leads back to its start.
static LoopMechanicManager::Path Follow(int start, const Links& links, std::set<int>& visited) {
  LoopMechanicManager::Path path;
  // The size limit ends a walk that runs into a ring without its start: with links 1 to 2, 2 to 3
  // and 3 to 2, it stops after three cells.
  for (int cell = start; links.contains(cell) && path.size() < links.size();) {
    path.push_back(cell);
    visited.insert(cell);
    cell = links.at(cell)->loopNextCell;
    if (cell == start) return path;
  }
  return {};
}

void LoopMechanicManager::SetupLoops(GridLayout& gridLayout, const LevelMechanicMetadata& mechRef) {
  // A generator of its own: seeding the shared one would deal the same pieces at every try.
  StableRandom random(uint64_t(mechRef.GetData(kSeed).Long(Random().FromTo(0, 999))));
  Links links;
  for (GridCellData& data : gridLayout.extraGridData)
    if (data.loopNextCell >= 0) links[data.cellId] = &data;

  loopList.clear();
  std::set<int> visited;
  for (const GridCellData& data : gridLayout.extraGridData) {
    if (visited.contains(data.cellId)) continue;
    if (Path path = Follow(data.cellId, links, visited); !path.empty())
      loopList.push_back(std::move(path));
  }
  for (Path& path : loopList) {
    if (random.FromTo(1, 100) % 2 == 1) continue;
    std::ranges::reverse(path);
    // The remainder ties the last cell to the first: 3, 2, 1 is linked 3 to 2, 2 to 1 and 1 to 3.
    for (size_t i = 0; i < path.size(); ++i)
      links[path[i]]->loopNextCell = path[(i + 1) % path.size()];
  }
}

}  // namespace Tessarock
