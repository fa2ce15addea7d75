#include "ui/menus/DailyChallengeShortcut.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

using This = DailyChallengeShortcut;
static const auto described = Describe<This, Component>("DailyChallengeShortcut")
                                  .Field("sun_groups", &This::sun_groups)
                                  .Field("moon_groups", &This::moon_groups)
                                  .Required("challenge_number_text", &This::challenge_number_text)
                                  .Required("challenge_Button", &This::challenge_Button)
                                  .Field("sunTextColor", &This::sunTextColor)
                                  .Field("moonTextColor", &This::moonTextColor)
                                  .Field("sunTextOutlineColor", &This::sunTextOutlineColor)
                                  .Field("moonTextOutlineColor", &This::moonTextOutlineColor);

DailyChallengeHooks& DailyChallengeHooks::Get() {
  static auto& hooks = *new DailyChallengeHooks;
  return hooks;
}

// Made at once, so that `unanswered` lists its questions before they are first asked.
static const DailyChallengeHooks& listed = DailyChallengeHooks::Get();

void DailyChallengeShortcut::Show(const DailyChallengeNow& now, bool shown) {
  const bool morning = now.open == DailyChallengeNow::Morning;
  object()->SetActive(shown && now.open != DailyChallengeNow::None);
  for (const Ref<SceneObject>& group : sun_groups) group->SetActive(morning);
  for (const Ref<SceneObject>& group : moon_groups) group->SetActive(!morning);
  challenge_number_text->SetColor(morning ? sunTextColor : moonTextColor);
  challenge_number_text->SetOutlineColor(morning ? sunTextOutlineColor : moonTextOutlineColor);
}
