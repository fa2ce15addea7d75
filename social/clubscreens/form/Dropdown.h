#pragma once
// A button that shows one choice of several, and opens the list of all of them.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace KVQ::Social::Leagues {

class Dropdown : public Component {
 public:
  Ref<Label> caption;
  Ref<SceneObject> list;        // shown while it is open
  Ref<SceneObject> items;       // below that; gets a copy of `item` for each option
  SceneObject* item = nullptr;  // a button on a shape, with a label below it
  Event<int> changed;           // by the player

  void SetOptions(const std::vector<std::string>& options);  // and chooses the first
  int value() const { return value_; }
  void SetValue(int value);  // quietly
  void Hide() { list->SetActive(false); }

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Choose(int value);

  int value_ = 0;
};

}  // namespace KVQ::Social::Leagues
