#include "ui/menus/DailyChallengeShortcut.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(DailyChallengeShortcut, Component) {
  REQUIRED(challenge_number_text, challenge_Button);
  FIELDS(sun_groups, moon_groups, sunTextColor, moonTextColor, sunTextOutlineColor,
         moonTextOutlineColor);
}

void DailyChallengeShortcut::Show(const DailyChallengeNow& now, bool shown) {
  const bool morning = now.open == DailyChallengeNow::Morning;
  object()->SetActive(shown && now.open != DailyChallengeNow::None);
  for (const Ref<SceneObject>& group : sun_groups) group->SetActive(morning);
  for (const Ref<SceneObject>& group : moon_groups) group->SetActive(!morning);
  challenge_number_text->SetColor(morning ? sunTextColor : moonTextColor);
  challenge_number_text->SetOutlineColor(morning ? sunTextOutlineColor : moonTextOutlineColor);
}
