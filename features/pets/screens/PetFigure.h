#pragma once
// A pet on a screen, as it is now: lively when fed, pale and thinking of food when hungry, and a
// still silhouette while locked. Its clips stand in "features/pets/figure".

#include "engine/scene/Component.h"
#include "features/pets/LXQPet.h"

class PetFigure : public Component {
 public:
  Ref<Image> petImage;
  Ref<SceneObject> thinkBubble;
  Ref<ClipPlayer> petAnim;

  void Show(const LXQPet& pet);
  void ShowAtItsBest(const LXQPet& pet);  // whatever its state
  // Once, and then it goes on as before. A locked one stays still.
  void Eat() { Play("Eat"); }
  void Cheer() { Play("Cheer"); }

 private:
  void Look(const std::string& sprite, std::string_view clip);
  void Play(std::string_view clip);
};
