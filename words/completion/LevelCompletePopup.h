#pragma once
// The window that ends every level. It praises, shows what was won and how far the book has come,
// and leads on: with the panel for a level, or the one for a chapter. The level flow opens it; by
// then everything is settled and paid. However the window closes, it hands back to the flow, which
// loads the next level. Games may have a subclass of their own.

#include "engine/scene/Component.h"
#include "engine/scene/Type.h"

class ChapterBookLevelCompleteDisplay;
class MainController;
class WGChapterClearPopup;
class WGLevelClearPopup;

class LevelCompletePopup : public Component {
 public:
  Ref<WGLevelClearPopup> levelClearPopup;
  Ref<WGChapterClearPopup> chapterClearPopup;
  Ref<Label> title;
  Ref<FadeGroup> rootCanvasGroup, allUpperUI, allLowerUI;
  // One of these two shows; both may be missing.
  Ref<ChapterBookLevelCompleteDisplay> chapterBookLevelComplete;
  Ref<SceneObject> categoryInfoDisplayContainer;  // after a level of a category pack

  FadeGroup* RootCanvasGroup() const { return rootCanvasGroup.get(); }
  void SetTitle(std::string_view text);

  // Chooses the panel; called once, right after the window was queued.
  virtual void ShowWithEffects();
  // `chapterClear`: from the panel for a chapter, or from the book.
  virtual void HandleWindowClose(bool chapterClear);

  // The halves of the card.
  void HideUpperUI(float fadeOutDuration, float delay);
  void ShowUpperUI(float fadeInDuration, float delay);
  void HideLowerUI(float fadeOutDuration, float delay);
  void ShowLowerUI(float fadeInDuration, float delay);  // Nothing calls this yet.

  // The card becomes at least that high, by a line of it.
  static void GrowCard(SceneObject* line, float height);

  // Nothing calls this yet. Opens another window, and this one again after it.
  template <class T>
  T* OpenStackingMonolith() {
    return dynamic_cast<T*>(OpenStackingMonolith(TypeName<T>()));
  }
  void HideSelfAndDontDestroy();
  void RestoreHiddenSelf();

  void OnCreated() override;
  void OnEnabled() override;

 protected:
  virtual void WaitAndPlayAnim();
  virtual void HandBack(MainController& flow);  // once, however the window closed

 private:
  Component* OpenStackingMonolith(std::string_view window);
  void OnClosed();

  bool chapterClear_ = false;
  bool handedBack_ = false;
};
