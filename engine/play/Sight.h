#pragma once
// What a player sees at this moment, by name, and where a finger would reach it. The driver looks
// through it, so that a script can do no more than a player.

#include "engine/data/Geometry.h"
#include "engine/data/Json.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/DrawOrder.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Sight {
 public:
  struct Seen {
    SceneObject* object;
    std::string path;  // "Menu/Row/Play", of the next row "Menu/Row[2]/Play"
  };
  struct Reach {
    Vec2 place;
    std::string obstacle;  // empty when a finger at `place` reaches the object
  };

  Sight();

  // In the order of the tree.
  const std::vector<Seen>& all() const { return all_; }
  // By its name or the end of its path, as `all` has them, or by its text in quotes. Of several the
  // one in front, or with "[2]" behind a quoted text the second in the order of the tree.
  const Seen* Find(std::string_view what) const;
  // No when nothing is called or reads so, in sight or out of it. Takes far less time than a look,
  // for who asks in every frame.
  static bool MayFind(std::string_view what);

  // Its letters as they show, when it is a label.
  static std::string TextOf(const SceneObject* object);
  static std::string SpriteOf(const SceneObject* object);  // by name, when it is an image
  // Of a toggle whether it is on, of a slider its value, of a fill its amount; else null.
  static Json ValueOf(const SceneObject* object);
  // Whether it, or a thing around it that it belongs to, answers a finger.
  Reach Touch(SceneObject* object) const;
  // What lies over it everywhere; empty when a finger gets to it, whether it answers or not.
  std::string Cover(const SceneObject* object) const;
  // Answers fingers itself, if nothing is in the way.
  static bool IsTouchable(const SceneObject* object);

 private:
  void Collect(SceneObject* object, const std::string& above);
  const Seen* Front(const std::vector<const Seen*>& found) const;
  const Seen* FindText(std::string_view quoted) const;

  DrawOrder order_;
  std::unordered_map<const SceneObject*, size_t> front_;  // how far in front its last part stands
  std::unordered_map<std::string, int> paths_;            // how many there are of each
  std::vector<Seen> all_;
};
