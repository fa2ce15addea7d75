// The clearing at the head of this game's windows lies in the forest that the player is growing:
// whatever bears the name of a part of that forest's land on the trail looks like it.

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "games/forest/model/GVQForestManager.h"

namespace Groveline {

class GVQGlade : public Component {
 public:
  Color light{1, 1, 1, 1};  // that of the hour, over all colours

  void OnStart() override {
    const int forest = GVQForestManager::Instance()->CurrentForestLevel();
    const SceneObject* const land =
        Resources::Template(Concat("games/forest/trail/lands/", forest));
    for (Image* const part : object()->GetAllBelow<Image>(true))
      if (const SceneObject* const model = land->Find(part->object()->name()))
        Dress(*part, *model->Get<Image>());
  }

 private:
  void Dress(Image& part, const Image& model) const {
    if (!part.sprite()) part.SetSprite(model.sprite());
    part.SetColor(model.color() * light);
    part.SetGradient(model.colorTop(), model.colorBottom());
  }
};

DESCRIBE(GVQGlade, Component) {
  FIELDS(light);
}

}  // namespace Groveline
