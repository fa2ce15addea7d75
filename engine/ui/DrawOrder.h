#pragma once
// The graphics of one or more trees in the order in which they are drawn, with the fades and masks
// around each. `Screen` draws from it and, from its end, looks what lies under a pointer.

#include "engine/ui/Seen.h"

#include <chrono>
#include <vector>

class DrawList;

class DrawOrder {
 public:
  struct Item {
    Graphic* graphic;
    DrawState state;
  };

  void Clear();  // keeps the memory
  void Add(SceneObject* root) { Add(root, {}); }
  void Finish();  // puts the canvases in their order
  const std::vector<Item>& items() const { return items_; }

  // False, and unfinished, when letters that were never drawn before take longer than that.
  bool Draw(DrawList& list, std::chrono::nanoseconds forNewLetters = kAsLongAsItTakes) const;
  static constexpr auto kAsLongAsItTakes = std::chrono::nanoseconds::max();
  // Whether the masks around an item leave a point of the screen free.
  bool Shows(const Item& item, Vec2 point) const;

 private:
  struct Clip {
    const SceneObject* object;
    int around;  // the next mask outwards, -1: none
  };

  void Add(SceneObject* object, DrawState state);
  int PushClips(DrawList& list, int clip) const;

  std::vector<Item> items_;
  std::vector<Clip> clips_;
  bool sorted_ = true;
};
