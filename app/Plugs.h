#pragma once
// The one list behind every kind of registration: steps, answers, managers, scenes, parts of the
// stage. A lower floor owns the list and reads it; features add to it from static variables in
// their own folders, and are known to nobody.
//
// An entry counts only in its games. Entries stand by order number, then by key, then by the name
// of the file that made them, so nothing depends on the order of linking. Of those with one key
// only the narrowest counts (see Games.h); two that are equally narrow are a fault.
//
// Lists belong to the program, not to a run of the game: they stay when a test starts afresh.

#include "app/Games.h"
#include "engine/data/Lasting.h"

#include <source_location>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct Plug {
  Games games;
  int order = 0;
  std::string key;  // empty: any number of such entries count side by side
  std::source_location from;
};

class AnyPlugs {
 public:
  // Of all lists, in that game; the app logs them at its start.
  static std::vector<std::string> Faults(GameId game);
  // Whether this list has something for that game which not all games have. With a folder, such as
  // "games/blocks", only what comes from there.
  bool HasOwn(GameId game, std::string_view folder = {}) const;
  // Who takes turns in the running game, in the lists whose names begin like this.
  struct Turn {
    std::string_view list;
    int order;
    std::string from;  // "WGReviewManager.cpp:43"
  };
  static std::vector<Turn> Turns(std::string_view lists);

 protected:
  explicit AnyPlugs(std::string_view what);
  AnyPlugs(const AnyPlugs& other);
  AnyPlugs& operator=(const AnyPlugs& other) = default;
  ~AnyPlugs();

  size_t Insert(Plug plug);                    // its index
  bool Counts(size_t index) const;             // in the running game
  size_t IndexOf(std::string_view key) const;  // of the one that counts; else past the end

  std::string_view what_;
  std::vector<Plug> plugs_;

 private:
  bool Counts(size_t index, GameId game) const;
};

template <class T>
class Plugs : public AnyPlugs {
 public:
  // `what` names an entry in faults: "scene".
  explicit Plugs(std::string_view what = "entry") : AnyPlugs(what) {}

  void Add(Plug plug, T value) {
    const size_t index = Insert(std::move(plug));
    values_.insert(values_.begin() + index, std::move(value));
  }

  // ---- in the running game ----
  // visit(value), or visit(value, plug)
  void ForEach(auto&& visit) const {
    for (size_t i = 0; i < values_.size(); ++i) {
      if (!Counts(i)) continue;
      if constexpr (requires { visit(values_[i]); })
        visit(values_[i]);
      else
        visit(values_[i], plugs_[i]);
    }
  }
  std::vector<T> All() const {
    std::vector<T> all;
    ForEach([&](const T& value) { all.push_back(value); });
    return all;
  }
  const T* Find(std::string_view key) const {
    const size_t index = IndexOf(key);
    return index < values_.size() ? &values_[index] : nullptr;
  }

 private:
  std::vector<T> values_;
};
