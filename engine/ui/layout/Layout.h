#pragma once
// The base of everything that gives objects their place or size by a rule: rows, grids, fits,
// pages. All of them work in the layout phase of a frame, and only when something has changed. So a
// child that a tween or a hand moves keeps its place until the rule comes to another result.

#include "engine/ui/Seen.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Padding {
  float left = 0, bottom = 0, right = 0, top = 0;

  Vec2 size() const { return {left + right, bottom + top}; }
  Rect Inside(const Rect& rect) const {
    return {rect.x + left, rect.y + bottom, rect.w - left - right, rect.h - bottom - top};
  }
  bool operator==(const Padding&) const = default;
};
std::string ToText(const Padding& padding);  // "left bottom right top"
bool FromText(std::string_view text, Padding& padding);

class Layout : public Seen {
 public:
  // Lays out an object and everything below it at once, for whoever needs places and sizes before
  // the frame gets there. Children that were moved away come back.
  static void Now(SceneObject* object);
  // What an object would like to measure: as its row or grid needs, else as its largest text or
  // picture does. None when it has no wish. `maxWidth` 0: no limit.
  static std::optional<Vec2> Wanted(const SceneObject* object, float maxWidth = 0);

  void OnEnabled() override;
  void OnDisabled() override;

  // ---- called in the layout phase ----
  // False when all was as it should be.
  virtual bool Arrange() = 0;
  virtual std::optional<Vec2> wantedSize() const { return std::nullopt; }

 protected:
  // A child and its rectangle, in the parent's own coordinates.
  struct Slot {
    Ref<SceneObject> child;
    Rect place;
    bool operator==(const Slot&) const = default;
  };
  // Moves the children, unless the same was asked the last time.
  bool Put(std::vector<Slot> slots);
  virtual void Forget();  // what was asked the last time

 private:
  static void Phase();
  static void Settle(const std::vector<Layout*>& layouts);

  std::vector<Slot> slots_;
  Rect around_;
};
