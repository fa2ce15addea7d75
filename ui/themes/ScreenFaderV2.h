#pragma once
// Hides the screen while one scene gives way to the next: it fades in with a copy of the old
// scene's background (the object tagged "background_image"), and out again when a scene has loaded.
// CUtils and the game's behaviour change scenes through it.

#include "common/SceneFader.h"
#include "engine/scene/Callback.h"

#include <string>

class Scene;
enum class LoadKind;

// What both faders do, however they cover the screen.
class SceneFaderBase : public SceneFader {
 public:
  static constexpr float fadeOutTime = 0.2f, fadeInTime = 0.2f;

  bool isFading = false;
  bool isLoadingScene = false;

  // Nothing happens while another fade runs.
  void FadeOut(Action onComplete = {});  // the old scene disappears
  void FadeIn(Action onComplete = {});

  bool busy() const override { return isFading || isLoadingScene; }
  // Nothing happens while it is busy. A scene that cannot be loaded leaves the old one standing.
  void GotoScene(std::string_view sceneName) override;

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  virtual void Prepare() {}                            // before a scene change hides the screen
  virtual Tween Cover(bool cover, float seconds) = 0;  // or uncover
  virtual void Uncovered() {}

 private:
  Routine Load(std::string sceneName);
  void OnSceneLoaded(Scene* scene, LoadKind kind);

  bool hides_ = false;  // the screen, at least in part
};

class ScreenFaderV2 : public SceneFaderBase {
 public:
  static ScreenFaderV2* Instance();

  Ref<SceneObject> plainSky;  // stands in for a background where there is none
  // One flat picture: of things that fade one by one, those behind show through.
  Ref<TextureImage> backgroundCopy;

  void OnCreated() override;

 protected:
  void Prepare() override;
  Tween Cover(bool cover, float seconds) override;
  void Uncovered() override;

 private:
  void SetBlocking(bool blocking);

  Ref<FadeGroup> canvasGroup;
};

// Nothing uses this yet. The older one, a plain image that fades.
class ScreenFader : public SceneFaderBase {
 public:
  static ScreenFader* Instance();

  void OnCreated() override;

 protected:
  Tween Cover(bool cover, float seconds) override;
  void Uncovered() override;

 private:
  static inline Ref<ScreenFader> instance_;
  Ref<class Image> bgImage;
};
