#pragma once
// What the raid and the attack screen have in common: the rival's forest, the sign with the
// portrait, the tip of a lesson, and the result with the way back.

#include "engine/scene/Component.h"
#include "games/forest/Groveline.h"
#include "games/forest/raids/UserForestProfile.h"

namespace Groveline {

// As it may stand in a rich text: other players choose their own.
std::string NameOf(const UserForestProfile& rival);

class RivalForestView : public Component {
 public:
  Ref<SceneObject> forestContainer, bannerArea, pickingState, rewardState, ftuxRoot, ftuxTooltip;
  Ref<Image> avatar, rewardPicture;
  Ref<Label> forestLabel, rewardAmount, rewardText, ftuxText;
  Ref<Button> rewardButton, ftuxCloseButton;

  // With so many of its trees cut down, but never the last.
  GVQForestContent* ShowForest(const UserForestProfile& rival, int treesToChop);
  void ShowLesson(std::string_view text);   // without a text, without the tip
  SceneObject* PointAt(SceneObject* spot);  // the hand, below the lesson's root
  void ShowResult(std::string_view text, int acorns, std::string_view picture);

  void OnExitScreenClicked();
  void OnEnabled() override;
  void OnStart() override;
  void OnResized() override;

 private:
  struct Hand {
    Ref<SceneObject> cursor, spot;
  };

  Ref<GVQForestContent> forestContent;
  std::vector<Hand> hands;
};

}  // namespace Groveline
