/*
 * Ties a Toggle to a setting in reverse: on means that the feature is off. OnStart reads the
 * setting through FeatureIsOn and brings the Toggle into line. Later changes arrive in
 * OnToggleChange, where a derived class writes its setting first and then calls the base for the
 * click sound and the picture.
 */
#include "ui/menus/settings/WGMyToggle.h"

#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGAudioController.h"

DESCRIBE(WGMyToggle, Component) {
  FIELDS(off);
}
DESCRIBE(WGToggleMusicToggle, WGMyToggle) {}
DESCRIBE(WGToggleSoundToggle, WGMyToggle) {}
DESCRIBE(WGToggleNotificationsToggle, WGMyToggle) {}

void WGMyToggle::OnStart() {
  toggle = object()->GetBelow<Toggle>();
  if (!toggle) return;
  // The picture of the template has to be kept before UpdateVisual puts another in its place.
  if (const auto* const picture = dynamic_cast<Image*>(toggle->target.get()))
    on = picture->sprite();
  toggle->changed.Add(this, &WGMyToggle::OnToggleChange);
  toggle->SetOn(!FeatureIsOn());
  // Called directly as well, so that the picture is right even if SetOn changed nothing and
  // reported nothing.
  UpdateVisual(toggle->on());
  initialized = true;
}

void WGMyToggle::OnToggleChange(bool state) {
  PlaySound(ButtonClip::Default);
  UpdateVisual(state);
}

void WGMyToggle::UpdateVisual(bool state) {
  if (auto* const picture = dynamic_cast<Image*>(toggle->target.get()))
    picture->SetSprite(state ? off : on);
}

// ---- music ----

bool WGToggleMusicToggle::FeatureIsOn() const {
  return WGMusicController::IsEnabled();
}

void WGToggleMusicToggle::OnToggleChange(bool state) {
  if (auto* const audio = WGAudioController::Instance()) audio->music->SetEnabled(!state, true);
  WGMyToggle::OnToggleChange(state);
}

// ---- sound ----

bool WGToggleSoundToggle::FeatureIsOn() const {
  return WGSoundController::IsEnabled();
}

void WGToggleSoundToggle::OnToggleChange(bool state) {
  WGSoundController::SetEnabled(!state, initialized);
  const auto* const music =
      object()->parent() ? object()->parent()->GetBelow<WGToggleMusicToggle>() : nullptr;
  // Without initialized, opening the settings with the sound off would switch off the music too.
  // Switching the sound on again leaves the music as it is.
  if (state && initialized && music) music->object()->GetBelow<Toggle>()->SetOn(true);
  WGMyToggle::OnToggleChange(state);
}

// ---- notifications ----

bool WGToggleNotificationsToggle::FeatureIsOn() const {
  return LocalNotificationsPlugin::notification_status();
}

void WGToggleNotificationsToggle::OnToggleChange(bool state) {
  using Plugin = LocalNotificationsPlugin;
  // With state true, on is false, and the plugin is called only if AllOn() still says true; when
  // the two agree it is left alone.
  if (const bool on = !state; on != Plugin::AllOn())
    on ? Plugin::EnableNotifications() : Plugin::DisableNotifications();
  WGMyToggle::OnToggleChange(state);
}
