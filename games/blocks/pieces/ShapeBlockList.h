#pragma once
// All shapes that can be dealt, each with its template.

#include <string_view>
#include <vector>

class SceneObject;

namespace Tessarock {

struct ShapeBlockSpawn {
  int BlockID = 0;  // the `shapeId` of the template
  SceneObject* shapeBlock = nullptr;
  int spawnProbability = 1;  // all are dealt equally often, whatever this says
};

struct ShapeBlockList {
  static ShapeBlockList Load(std::string_view folder);  // every template in it, by id

  std::vector<ShapeBlockSpawn> ShapeBlocks;

  SceneObject* Find(int shapeId) const;  // its template, or none
};

}  // namespace Tessarock
