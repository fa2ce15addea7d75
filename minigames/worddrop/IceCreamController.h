#pragma once
// The holder that follows the finger, and the chain that hangs from it on hinges: the scoops
// caught, newest first, and at its end the cone.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

struct Contact;

namespace KVQ::Minigames::WordDrop {

class IceCreamController : public Component {
 public:
  SceneObject* tailMoldkit = nullptr;
  Ref<SceneObject> tailparent, coneObject;
  std::vector<Ref<SceneObject>> myTails;

  void Init(bool reset);
  void HandleHorizInput(float screenDragAmount);  // a share of the screen's width
  void AddTail(std::string_view word, SpriteRef sprite);
  void DeleteWordScoops();  // they fall off one by one, within a second

  void OnStart() override;

 private:
  void OnTouched(const Contact& contact);
  void HangChain() const;
  void LetFall(SceneObject* tail);
  void FinishBreaking();
  Routine BreakJoints();
  bool OnKey(const KeyPress& press);

  RoutineHandle breaking_;
};

}  // namespace KVQ::Minigames::WordDrop
