#pragma once
// Scenes hold the trees of objects. `Scenes` loads, replaces and unloads them; the name of a scene
// says how it is filled: a template "scenes/NAME.xml", or a builder registered in code.
//
// Order of a load: all objects built with their fields, but not active yet; a frame later the old
// scene gone with its callbacks (replace only), created and enabled of all, active scene set,
// `activeChanged`, `loaded`, start of all.

#include "engine/data/Lasting.h"
#include "engine/scene/Callback.h"
#include "engine/scene/Routine.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

class Scene : public Object {
 public:
  const std::string& name() const { return name_; }
  const std::vector<SceneObject*>& roots() const { return roots_; }
  bool loaded() const { return loaded_; }
  SceneObject* Find(std::string_view path) const;  // by path from a root

 private:
  friend class Scenes;
  friend class SceneObject;
  explicit Scene(std::string_view name) : name_(name) {}

  std::string name_;
  std::vector<SceneObject*> roots_;
  bool loaded_ = false;  // from when all is built; only then its objects can be active
};

enum class LoadKind {
  kReplace,  // the new scene takes the place of all others, and of what was to lie over them
  kOverlay,  // it stands above the living ones, until it is unloaded by name
};

// A load on its way. It runs over several frames; wait for it in a routine or ask `done`.
class SceneLoad : public AsyncOperation {
 public:
  bool done() const override { return state_ == kDone || state_ == kFailed; }
  bool failed() const { return state_ == kFailed; }
  float progress() const { return progress_; }  // 0 to 1; stays at 0.9 while held back
  // While false, the load stops just before anything of the new scene is created.
  void AllowActivation(bool allow) { allowed_ = allow; }
  const std::string& name() const { return name_; }

 private:
  friend class Scenes;
  enum State { kWaiting, kReady, kDone, kFailed } state_ = kWaiting;
  std::string name_;
  LoadKind kind_ = LoadKind::kReplace;
  float progress_ = 0;
  bool allowed_ = true;
  Scene* scene_ = nullptr;  // built, and not among the others yet
};

class Scenes {
 public:
  static std::shared_ptr<SceneLoad> Load(std::string_view name, LoadKind kind = LoadKind::kReplace);
  static std::shared_ptr<AsyncOperation> Unload(std::string_view name);
  static bool Exists(std::string_view name);  // could be loaded
  static bool IsComing(LoadKind kind);        // whether one is on its way
  // While the scenes that are replaced have their last callbacks: nothing can be shown any more.
  static bool leaving();
  // The game is about to end: whatever is on its way no longer comes up.
  static void StopLoading();

  static Scene* active();
  static void SetActive(Scene* scene);
  static Scene* Find(std::string_view name);  // loaded, none otherwise
  static const std::vector<Scene*>& all();    // in the order in which they are drawn
  static Scene* surviving();                  // home of objects that outlive scene changes

  // Fills scenes in code; `build` makes the root objects. A test's fresh world still knows them.
  static void Register(std::string_view name, Action build);
  // Asked for all other names, by a program that has several scenes of one name to choose from.
  static void FindBuildersWith(Action (*find)(std::string_view name));

  // A scene that is gone can still be asked for its name.
  static Event<Scene*, Scene*> activeChanged;          // old, new; either may be none
  static Event<const std::string&, LoadKind> loading;  // before anything of it is read
  static Event<> built;  // its objects are there, and have asked for their art
  static Event<Scene*, LoadKind> loaded;
  static Event<Scene*> unloaded;
  // Grows with each load, before anything of the new scene is created: a search that found nothing
  // is worth another try.
  static unsigned loads();

  // ---- searches in all loaded scenes; active objects only unless asked ----
  template <class T>
  static T* FindFirst(bool inactiveToo = false);
  template <class T>
  static std::vector<T*> FindAll(bool inactiveToo = false);
  static SceneObject* FindObject(std::string_view nameOrPath);
  static SceneObject* FindTagged(std::string_view tag);

 private:
  friend class SceneObject;
  friend class World;
  struct State;
  static inline Lasting<State> state;

  static Scene* Home();    // of root objects made now
  static void Continue();  // brings all loads on, once a frame
  static void Continue(SceneLoad& load);
  static void Activate(SceneLoad& load);
  static void Build(SceneLoad& load);
  static void Close(Scene* scene);
  static void CallOffOthers(const SceneLoad& load);
  static void CloseAll(const Scene* except);
  static void PassOnActive();
  static void Reset();
};

#include "engine/scene/ScenesSearch.h"
