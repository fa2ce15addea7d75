#pragma once
// A scene laid over the living one: store, library, clubs, pets, raids. It hides what lies below
// and gives it back as it was, keeps a stack of screens, takes the back key, and has popups,
// spotlight and tooltips of its own. README.md in this folder shows all that a feature writes.
//
//   OverlayScene::Open(SceneType::Library,
//                      [](OverlayScene& scene) { scene.ShowScreen<Shelves>(); });

#include "app/SceneType.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <vector>

class OverlayScene : public Component {
 public:
  // Loads the scene unless it is there or on its way. `whenThere` runs before it is first seen, or
  // at once; of several that wait, only the latest. Each `whenClosed` runs once, when the scene
  // below is back, and never if that has been replaced. False, and neither runs, when there is no
  // such scene or the one below is just leaving.
  static bool Open(SceneType type, Callback<void(OverlayScene&)> whenThere = {},
                   Action whenClosed = {});
  static void Close(SceneType type);          // also one that is on its way; none is fine
  static bool IsOpen(SceneType type);         // or on its way
  static OverlayScene* Find(SceneType type);  // none until it is there
  static int Count();                         // of those that are open or on their way
  // Whether an object is active, and in a scene that no overlay hides.
  static bool IsInSight(const SceneObject* object) {
    return object->activeInTree() && !IsHidden(object);
  }
  static bool IsHidden(const SceneObject* object);

  Ref<MoldkitsFromFolder> moldkitsFolder;  // of its screens
  bool hidesBelow = true;                  // from its start; off for one that slides in
  bool givesWay = true;  // closes for a link to the scene below; off for what is played to its end
  Action onBack;         // what the back key does instead of Back

  // With its windows, and with the overlays above it.
  void Close();
  void HideBelow(bool hide);

  // The screen from the template named after T, on top of the stack; only the top one is active.
  template <class T>
  T* ShowScreen() {
    T* const screen = moldkitsFolder->LoadStrictlyTypeNamedMoldkit<T>();
    if (screen) Push(screen->object());
    return screen;
  }
  void Back();                     // to the screen before, and from the last one out
  SceneObject* TopScreen() const;  // or none
  void DropScreen();               // destroys it; unlike Back, this leaves the scene open

  void OnCreated() override;
  void OnStart() override;
  void OnDestroyed() override;

 private:
  void Push(SceneObject* screen);
  bool OnKey(const KeyPress& press);
  void SetVisible(bool visible) const;
  void HideScenesBelow() const;

  std::vector<Ref<SceneObject>> screens_;
  bool hiding_ = false, closed_ = false;
};
