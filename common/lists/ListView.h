#pragma once
// Nothing uses this yet. Sets the active children of an object in one row or column, at even steps,
// and makes the object as long as they are. For a handful of things that come and go; rows that
// size themselves are better off in a Row or Column.
//
//   list.SetType(ListView::Horizontal).SetRoot(content).SetItemSize(220).Build();

#include "engine/scene/Component.h"

#include <vector>

class ListView : public Object {
 public:
  enum Type { Verticle, Horizontal };

  // `behaviour` runs what comes later.
  explicit ListView(Component* behaviour) : behaviour_(behaviour) {}

  ListView& SetType(Type type);
  ListView& SetSnapScroll(bool isSnap);  // half a step of room at both ends
  ListView& SetRoot(SceneObject* root);  // takes all its children
  ListView& SetItemSize(float itemSize);
  void Build() { UpdateList(); }

  void UpdateList();
  std::vector<SceneObject*> GetActiveItems() const;
  int GetActiveItemsCount() const { return static_cast<int>(GetActiveItems().size()); }
  void DisappearItems(const std::vector<int>& indexes);
  void DisappearItemsAfterTime(float delay, std::vector<int> indexes);

 private:
  Type type_ = Verticle;
  bool isSnapScroll_ = false;
  float itemSize_ = 0;
  Ref<SceneObject> root_;
  std::vector<Ref<SceneObject>> items_;
  Ref<Component> behaviour_;
};
