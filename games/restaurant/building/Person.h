#pragma once
// Somebody in a restaurant: cook, guest or animal. Nobody is ever hurt there: what is aimed at or
// breaks keeps clear of them, smoke rises behind them, and they are startled when it happens beside
// them. Who is only a part of another picture has a rectangle of his own, and stays where he is.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <string_view>
#include <vector>

namespace Larderlux {

class Person : public Component {
 public:
  bool stays = false;  // nobody else fits into his place, nor he beside it

  Rect Figure(const SceneObject* room) const;  // all these are seen from the room's middle
  Rect Face(const SceneObject* room) const;
  // Somebody with the same part in another room takes his place.
  void GiveWayTo(std::string_view otherRoom);
  void Startle(Vec2 noise, const SceneObject* room);  // who stands jumps aside
  void CalmDown();

 private:
  void ChangeFace(std::string_view from, std::string_view to);
  Routine Look(SpriteRef changed);
};

// Their figures or only their faces. Not those of guests who are still to come.
std::vector<Rect> PeopleIn(const SceneObject* room, bool onlyFaces);

// Finds places in a room: each as near as can be to where it is wanted, but beside all faces and
// beside those that it gave away before.
class FreePlaces {
 public:
  FreePlaces(const SceneObject* room, Vec2 size);  // with round ends
  bool IsFree(Vec2 place) const;
  // Their middles; where nothing is free there, anywhere between the bars of every screen.
  Vec2 Take(Vec2 wanted, const Rect& preferred = {});
  bool crowded() const { return crowded_; }  // nothing was free for one, which lies as wanted

 private:
  std::vector<Rect> faces_;
  std::vector<Vec2> taken_;
  Vec2 size_;
  float radius_;
  bool crowded_ = false;
};

// Where it stands below `room`, whatever that is shown at.
Vec2 PlaceIn(const SceneObject* room, const SceneObject* object);
Rect RectIn(const SceneObject* room, const SceneObject* object);
float Distance(const Rect& from, Vec2 to);  // 0 inside

}  // namespace Larderlux
