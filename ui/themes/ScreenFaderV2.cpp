/*
 * Covers the screen while one scene replaces another. GotoScene runs Prepare, fades out and only
 * then starts Load; the scene-loaded event leads to OnSceneLoaded, which fades back in. The base
 * class keeps this order and the flags isFading, isLoadingScene and hides_, while each fader
 * supplies Cover and Uncovered for its own way of hiding things. ScreenFaderV2 covers with a
 * snapshot of the old background or a plain sky, ScreenFader with a single image.
 */
#include "ui/themes/ScreenFaderV2.h"

#include "app/SceneManagers.h"
#include "app/scenes/SceneChange.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/Camera.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/TextureImage.h"

DESCRIBE(ScreenFaderV2, Component) {
  REQUIRED(plainSky, backgroundCopy);
}
DESCRIBE(ScreenFader, Component) {}

static const SceneManagers::Entry screenFaderV2Manager(kAllGames, "ScreenFaderV2",
                                                       {SceneType::Bootstrap}, 0,
                                                       [](SceneObject& object) {
                                                         object.Stretch();
                                                         Resources::Make("ui/themes/ScreenFader",
                                                                         &object);
                                                         // The fade starts in the old scene and ends in the
                                                         // new one, so the object has to outlive both.
                                                         object.Survive();
                                                       });

// ---- what both do ----

void SceneFaderBase::OnEnabled() {
  Scenes::loaded.AddOnce(this, &SceneFaderBase::OnSceneLoaded);
}

void SceneFaderBase::OnDisabled() {
  Scenes::loaded.Remove(this, &SceneFaderBase::OnSceneLoaded);
}

void SceneFaderBase::FadeOut(Action onComplete) {
  // A call refused here drops its onComplete too, so callers can't count on being called back.
  if (std::exchange(isFading, true)) return;
  hides_ = true;
  Cover(true, fadeOutTime).InRealTime().OnComplete(this, [this, onComplete] {
    // Cleared before the callback, so that the callback itself may start the next fade.
    isFading = false;
    onComplete();
  });
}

void SceneFaderBase::FadeIn(Action onComplete) {
  if (std::exchange(isFading, true)) return;
  Cover(false, fadeInTime).InRealTime().OnComplete(this, [this, onComplete] {
    Uncovered();
    hides_ = false;
    isFading = false;
    onComplete();
  });
}

void SceneFaderBase::GotoScene(std::string_view sceneName) {
  if (busy()) return;
  Prepare();
  FadeOut({this, [this, name = std::string(sceneName)] { StartRoutine(Load(name)); }});
}

Routine SceneFaderBase::Load(std::string sceneName) {
  isLoadingScene = true;
  const auto load = SceneChange::LoadSceneImmediate(sceneName);
  co_await load;
  // On success OnSceneLoaded clears the flag and fades in. After a failure this routine has to do
  // both, or the screen would stay covered and busy.
  if (!load->failed()) co_return;
  Log::Error("The screen goes on without scene ", sceneName);
  isLoadingScene = false;
  FadeIn();
}

void SceneFaderBase::OnSceneLoaded(Scene*, LoadKind) {
  isLoadingScene = false;
  // hides_ is set from the start of a fade out to the end of the fade in, so a scene loaded
  // without a fade out leaves the layer alone.
  if (hides_) FadeIn();
}

// ---- the one in use ----

static Ref<ScreenFaderV2> instance;

ScreenFaderV2* ScreenFaderV2::Instance() {
  return instance;
}

void ScreenFaderV2::OnCreated() {
  // The first fader stays; a later one destroys itself before it has set anything up.
  if (instance) return object()->Destroy();
  instance = this;
  canvasGroup = GetOrAdd<FadeGroup>();
}

// Only a finger that meets the layer is kept from what lies below it.
void ScreenFaderV2::SetBlocking(bool blocking) {
  canvasGroup->SetTakesInput(blocking);
  canvasGroup->SetBlocksInput(blocking);
}

Tween ScreenFaderV2::Cover(bool cover, float seconds) {
  // Input is blocked before the layer starts to show and released in Uncovered, after it has gone,
  // so taps are held back during both fades.
  if (cover) SetBlocking(true);
  return Tween::Alpha(object(), cover ? 1 : 0, seconds);
}

void ScreenFaderV2::Uncovered() {
  backgroundCopy->SetPicture(nullptr);
  SetBlocking(false);
}

void ScreenFaderV2::Prepare() {
  SceneObject* const background = Scenes::FindTagged("background_image");
  plainSky->SetActive(!background);  // below a copy it would darken the picture halfway
  if (!background) return;
  // Half of each side is a quarter of the pixels: 1080 by 1920 becomes 540 by 960.
  const Vec2 pixels = Screen::fit().pixels * 0.5f;  // soft hills for a moment need no more
  backgroundCopy->SetPicture(Get<Camera>()->Snapshot(background, int(pixels.x), int(pixels.y)));
}

// ---- the older one ----

ScreenFader* ScreenFader::Instance() {
  return instance_;
}

// Unlike ScreenFaderV2, the fader created last becomes the instance.
void ScreenFader::OnCreated() {
  instance_ = this;
  bgImage = GetOrAdd<Image>();
}

Tween ScreenFader::Cover(bool cover, float seconds) {
  if (cover)
    bgImage->SetEnabled(true);
  else
    bgImage->SetSprite(SpriteRef());
  return Tween::Alpha(object(), cover ? 1 : 0, seconds);
}

void ScreenFader::Uncovered() {
  bgImage->SetEnabled(false);
}
