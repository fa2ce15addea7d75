#include "economy/store/StoreMessages.h"

#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGSoundController.h"
#include "ui/popups/WGMessagePopup.h"

void SetupStoreMessage(WGMessagePopup* popup, std::string_view title, std::string_view message,
                       Action then) {
  if (!popup) return;
  const WGMessagePopup::Answer ok = [then] {
    then();
    return true;
  };
  popup->SetupMessage(title, message, {true, false},
                      {Localization::Localize("ok_upper", "OK"), "NO"}, false, {ok});
}

SceneObject* ShowThanks(SceneObject* button) {
  SceneObject* const thanks =
      SceneObject::Copy(Resources::Template("economy/store/thanks"), button->parent());
  thanks->SetWorldPosition(button->worldPosition());
  button->SetActive(false);
  return thanks;
}
