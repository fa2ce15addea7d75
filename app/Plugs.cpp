/*
 * Keeps registrations in a fixed order and decides which of them count in a game. Each list enters
 * itself in a shared register when it is constructed and leaves it when destroyed, which lets
 * Turns and Faults go through all lists. The values lie in Plugs, parallel to plugs_, at the index
 * that Insert returns. What counts is worked out anew at each call, so no list needs an update
 * when the running game changes.
 */
#include "app/Plugs.h"

#include "app/ThisRun.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <tuple>

static Lasting<std::vector<const AnyPlugs*>> Lists;

static std::string_view FileOf(const Plug& plug) {
  const std::string_view path = plug.from.file_name();
  // Without a slash, rfind gives npos, and adding 1 wraps it to 0, which keeps the whole path.
  return path.substr(path.rfind('/') + 1);
}

static bool StandsBefore(const Plug& a, const Plug& b) {
  const auto place = [](const Plug& plug) {
    // Path and line come last, to part entries from files of the same name or from one file.
    return std::tuple(plug.order, std::string_view(plug.key), FileOf(plug),
                      std::string_view(plug.from.file_name()), plug.from.line());
  };
  return place(a) < place(b);
}

AnyPlugs::AnyPlugs(std::string_view what) : what_(what) {
  Lists().push_back(this);
}

// A copy has an address of its own and must be registered too, which the delegated constructor
// does.
AnyPlugs::AnyPlugs(const AnyPlugs& other) : AnyPlugs(other.what_) {
  plugs_ = other.plugs_;
}

AnyPlugs::~AnyPlugs() {
  std::erase(Lists(), this);
}

size_t AnyPlugs::Insert(Plug plug) {
  const auto place = std::ranges::upper_bound(plugs_, plug, StandsBefore);
  // Taken before the insertion, which can invalidate the iterator.
  const size_t index = place - plugs_.begin();
  plugs_.insert(place, std::move(plug));
  return index;
}

bool AnyPlugs::Counts(size_t index) const {
  return Counts(index, ThisRun::game);
}

// Of two that are equally narrow the first counts, so that a fault is the same in every build.
bool AnyPlugs::Counts(size_t index, GameId game) const {
  const Plug& plug = plugs_[index];
  if (!plug.games.Has(game)) return false;
  if (plug.key.empty()) return true;
  for (size_t i = 0; i < plugs_.size(); ++i) {
    const Plug& rival = plugs_[i];
    // Width is compared before position: a game by name (0) at index 5 beats a family (1) at index
    // 2, but of two by name the lower index wins.
    if (std::pair(rival.games.width(), i) < std::pair(plug.games.width(), index) &&
        rival.key == plug.key && rival.games.Has(game))
      return false;
  }
  return true;
}

bool AnyPlugs::HasOwn(GameId game, std::string_view folder) const {
  return std::ranges::any_of(plugs_, [&](const Plug& plug) {
    // The added slash keeps "games/blocks" from matching a folder such as "games/blocks2".
    return plug.games.width() < kAllGames.width() && plug.games.Has(game) &&
           (folder.empty() ||
            std::string_view(plug.from.file_name()).starts_with(Concat(folder, "/")));
  });
}

size_t AnyPlugs::IndexOf(std::string_view key) const {
  size_t index = 0;
  while (index < plugs_.size() && !(plugs_[index].key == key && Counts(index))) ++index;
  return index;
}

std::vector<AnyPlugs::Turn> AnyPlugs::Turns(std::string_view lists) {
  std::vector<Turn> turns;
  for (const AnyPlugs* list : Lists())
    for (size_t i = 0; i < list->plugs_.size(); ++i)
      if (list->what_.starts_with(lists) && list->Counts(i))
        turns.push_back({list->what_, list->plugs_[i].order,
                         Concat(FileOf(list->plugs_[i]), ':', list->plugs_[i].from.line())});
  // Removes the influence of the order in which lists were constructed; being stable, it leaves
  // the entries of one list in their turn.
  std::ranges::stable_sort(turns, {}, &Turn::list);
  return turns;
}

std::vector<std::string> AnyPlugs::Faults(GameId game) {
  std::vector<std::string> faults;
  for (const AnyPlugs* list : Lists()) {
    for (size_t i = 0; i < list->plugs_.size(); ++i) {
      const Plug& plug = list->plugs_[i];
      // Only the entry that counts reports its equals, so a pair gives one message instead of two,
      // and a clash beneath a narrower entry gives none.
      if (plug.key.empty() || !list->Counts(i, game)) continue;
      for (const Plug& rival : list->plugs_) {
        if (&rival != &plug && rival.key == plug.key && rival.games.Has(game) &&
            rival.games.width() == plug.games.width())
          faults.push_back(Concat(game, " has the ", list->what_, " \"", plug.key,
                                  "\" twice: from ", FileOf(plug), " and from ", FileOf(rival)));
      }
    }
  }
  std::ranges::sort(faults);
  return faults;
}
