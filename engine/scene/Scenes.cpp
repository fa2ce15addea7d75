/*
 * Moves scenes from request to end, one step a frame. Load and Unload only put requests in the
 * shared state; Continue() takes the unloads first, then brings each load on: look it up, Build it
 * outside the list of scenes, and in a later call Activate it. Scenes end through Close, which
 * keeps them in `gone` until the next Continue(). While a scene is built, or activated with no
 * other active, `home` decides where new root objects go. The searches at the end walk active
 * objects in drawing order.
 */
#include "engine/scene/Scenes.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>

Event<Scene*, Scene*> Scenes::activeChanged;
Event<const std::string&, LoadKind> Scenes::loading;
Event<> Scenes::built;
Event<Scene*, LoadKind> Scenes::loaded;
Event<Scene*> Scenes::unloaded;

// Asked for in one frame, done at the beginning of the next.
class SceneUnload : public AsyncOperation {
 public:
  explicit SceneUnload(std::string_view name) : name(name) {}
  bool done() const override { return over; }
  const std::string name;
  bool over = false;
};

struct Scenes::State {
  std::vector<Scene*> scenes;
  Scene* active = nullptr;
  Scene* surviving = nullptr;
  Scene* home = nullptr;                     // of what a builder makes, while it runs
  std::vector<std::unique_ptr<Scene>> gone;  // kept a frame longer than their objects
  std::vector<std::shared_ptr<SceneLoad>> loads;
  std::vector<std::shared_ptr<SceneUnload>> unloads;
  unsigned loadCount = 0;
  bool leaving = false;
  bool stopped = false;
};

static Lasting<std::map<std::string, Action, std::less<>>> Builders;

static Action (*findBuilder)(std::string_view name) = nullptr;

// Registered builders win over `findBuilder`. None means that the scene can only come from a
// template.
static Action BuilderOf(std::string_view scene) {
  if (const auto found = Builders().find(scene); found != Builders().end()) return found->second;
  return findBuilder ? findBuilder(scene) : nullptr;
}

static std::string TemplateOf(std::string_view scene) {
  return "scenes/" + std::string(scene);
}

SceneObject* Scene::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  for (SceneObject* root : roots_) {
    if (root->name() != path.substr(0, slash)) continue;
    // Must come before the line below: `npos + 1` is 0, which would look for the whole path under
    // the root. For "a/b/c" the root "a" is asked for "b/c", and the next root called "a" if that
    // finds nothing.
    if (slash == path.npos) return root;
    if (SceneObject* found = root->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// ---- what there is ----

void Scenes::Register(std::string_view name, Action build) {
  Builders()[std::string(name)] = std::move(build);
}

void Scenes::FindBuildersWith(Action (*find)(std::string_view name)) {
  findBuilder = find;
}

bool Scenes::Exists(std::string_view name) {
  return BuilderOf(name) || Resources::HasTemplate(TemplateOf(name));
}

bool Scenes::IsComing(LoadKind kind) {
  return std::ranges::any_of(state().loads, [kind](const std::shared_ptr<SceneLoad>& load) {
    return load->kind_ == kind && !load->done();
  });
}

bool Scenes::leaving() {
  return state().leaving;
}

Scene* Scenes::active() {
  return state().active;
}

void Scenes::SetActive(Scene* scene) {
  if (scene == state().active || (scene && !scene->loaded_)) return;
  // Set before the event, so that listeners already get the new one from active().
  Scene* const old = std::exchange(state().active, scene);
  activeChanged(old, scene);
}

Scene* Scenes::Find(std::string_view name) {
  for (Scene* scene : all())
    if (scene->name_ == name && scene->loaded_) return scene;
  return nullptr;
}

const std::vector<Scene*>& Scenes::all() {
  return state().scenes;
}

// Above the main scene, below what is laid over both.
Scene* Scenes::surviving() {
  Scene*& surviving = state().surviving;
  if (surviving) return surviving;
  surviving = new Scene("surviving");
  surviving->loaded_ = true;
  auto& scenes = state().scenes;
  // Place 1, just above the main scene. In an empty list it takes place 0 and moves up when a main
  // scene is put in front.
  scenes.insert(scenes.begin() + (scenes.empty() ? 0 : 1), surviving);
  return surviving;
}

Scene* Scenes::Home() {
  if (state().home) return state().home;
  if (!state().active) {  // before the first load: tests and small tools need no scene of their own
    state().active = new Scene("");
    state().active->loaded_ = true;
    state().scenes.insert(state().scenes.begin(), state().active);
  }
  return state().active;
}

unsigned Scenes::loads() {
  return state().loadCount;
}

// The active scene is gone: the next one above takes over, if there is any.
void Scenes::PassOnActive() {
  Scene* next = nullptr;
  for (Scene* scene : all())
    if (!next && scene != state().surviving) next = scene;
  activeChanged(std::exchange(state().active, next), next);
}

// ---- loading ----

std::shared_ptr<SceneLoad> Scenes::Load(std::string_view name, LoadKind kind) {
  auto load = std::make_shared<SceneLoad>();
  load->name_ = name;
  load->kind_ = kind;
  state().loads.push_back(load);
  return load;
}

std::shared_ptr<AsyncOperation> Scenes::Unload(std::string_view name) {
  auto unload = std::make_shared<SceneUnload>(name);
  state().unloads.push_back(unload);
  return unload;
}

void Scenes::StopLoading() {
  state().stopped = true;
}

void Scenes::Continue() {
  state().gone.clear();
  if (state().stopped || World::quitting()) return;
  // The list is emptied first: unloads asked for by callbacks in Close wait for the next frame.
  for (const auto& unload : std::exchange(state().unloads, {})) {
    const auto& scenes = state().scenes;
    // From the end: of several scenes with one name the topmost goes.
    const auto found = std::find_if(scenes.rbegin(), scenes.rend(),
                                    [&](Scene* scene) { return scene->name_ == unload->name; });
    if (found == scenes.rend()) {
      Log::Warning("No scene ", unload->name, " to unload");
    } else {
      Scene* const scene = *found;
      Close(scene);
      if (scene == state().surviving) state().surviving = nullptr;
    }
    // Set even when nothing was found, or whoever waits for it would wait for ever.
    unload->over = true;
  }
  // A copy, since callbacks may ask for further loads, which would upset a walk over the list
  // itself.
  const auto loads = state().loads;
  for (const auto& load : loads) Continue(*load);
  std::erase_if(state().loads, [](const auto& load) { return load->done(); });
}

void Scenes::Continue(SceneLoad& load) {
  // One before it in the same round may have called it off.
  if (load.done()) return;
  if (load.state_ == SceneLoad::kReady) {
    if (!load.allowed_) return;
    // Building and activating are separate calls. Prepare is asked again each frame until all that
    // the template needs is ready.
    if (!load.scene_)
      Build(load);
    else if (Templates::Prepare(TemplateOf(load.name_)))
      Activate(load);
    return;
  }
  loading(load.name_, load.kind_);
  // Reading the template is most of the work, and shows whether there is one.
  const bool found =
      BuilderOf(load.name_) || (Exists(load.name_) && Resources::Template(TemplateOf(load.name_)));
  if (!found) Log::Error("Scene ", load.name_, " cannot be loaded: there is no such scene");
  load.state_ = found ? SceneLoad::kReady : SceneLoad::kFailed;
  load.progress_ = found ? 0.9f : 0;
  if (found && load.allowed_) Build(load);
}

// A frame before it replaces the old one, as the two together would take too long for one frame.
void Scenes::Build(SceneLoad& load) {
  load.scene_ = new Scene(load.name_);
  state().home = load.scene_;
  const Action build = BuilderOf(load.name_);
  const bool built =
      build ? Guard::Run(build.owner(), [&] { build(); })
            : SceneObject::Copy(Resources::Template(TemplateOf(load.name_))) != nullptr;
  state().home = nullptr;
  if (built) return Scenes::built();
  Log::Error("Scene ", load.name_, " cannot be loaded: its builder failed");
  // Not in the list yet, so Close sends no `unloaded` for it.
  Close(std::exchange(load.scene_, nullptr));
  load.state_ = SceneLoad::kFailed;
}

void Scenes::Activate(SceneLoad& load) {
  const bool replaces = load.kind_ == LoadKind::kReplace;
  // Kept for `activeChanged`: CloseAll sets `active` to none, but the scene itself lives on in
  // `gone`.
  Scene* const old = state().active;
  if (replaces) {
    CloseAll(state().surviving);
    CallOffOthers(load);
    World::FreeMemory();
  }

  Scene* const scene = std::exchange(load.scene_, nullptr);
  ++state().loadCount;
  auto& scenes = state().scenes;
  scenes.insert(replaces ? scenes.begin() : scenes.end(), scene);
  scene->loaded_ = true;
  const bool leads = !state().active;
  // `active` is still empty while the objects have their first callbacks; without this, Home()
  // would make a nameless scene for their new roots.
  if (leads) state().home = scene;
  for (SceneObject* root : scene->roots_) root->PlaceChanged();  // the screen may have
  SceneObject::Activate(scene->roots_);
  state().home = nullptr;

  if (leads) {
    state().active = scene;
    activeChanged(old, scene);
  }
  World::rest();
  loaded(scene, load.kind_);
  World::rest();
  // Last, so that nobody waiting sees it done before `loaded` has been heard.
  load.progress_ = 1;
  load.state_ = SceneLoad::kDone;
}

// Whoever asked for them has gone: for a scene that was to lie over his own, or that was held back.
// One that was asked for later still takes its turn.
void Scenes::CallOffOthers(const SceneLoad& load) {
  // With overlay A, this load, overlay B and replacing load C in the list, A and B fail and C
  // stays. A replacing load before this one fails too.
  bool later = false;
  for (const auto& other : std::vector(state().loads)) {
    if (other.get() == &load) later = true;
    if (other->done() || other.get() == &load || (later && other->kind_ == LoadKind::kReplace))
      continue;
    if (other->scene_) Close(std::exchange(other->scene_, nullptr));
    other->state_ = SceneLoad::kFailed;
  }
}

void Scenes::Close(Scene* scene) {
  // What its last callbacks still make in it is never active, and goes with it.
  scene->loaded_ = false;
  // Goes round until no root is left, because last callbacks can make new ones.
  const auto clear = [scene] {
    while (!scene->roots_.empty()) {
      const std::vector<SceneObject*> roots = scene->roots_;
      for (SceneObject* root : roots) root->Destroy();
      World::LastCallbacks();
    }
  };
  clear();
  // Nothing is erased for a scene that was built but not activated; then no events are sent.
  if (std::erase(state().scenes, scene)) {
    // CloseAll leaves the report to Activate, which tells of old and new at once, with no change
    // to none between.
    if (scene == state().active && !state().leaving) PassOnActive();
    unloaded(scene);
  }
  // Again, for roots made by listeners: during CloseAll the closing active scene is still Home().
  clear();
  scene->Expire();
  state().gone.emplace_back(scene);
}

// The active one last: it is the home of whatever the others make while they go.
void Scenes::CloseAll(const Scene* except) {
  state().leaving = true;
  const std::vector<Scene*> scenes = all();
  for (Scene* scene : scenes)
    if (scene != except && scene != state().active) Close(scene);
  if (state().active) Close(state().active);
  state().active = nullptr;
  if (!except) state().surviving = nullptr;
  state().leaving = false;
}

void Scenes::Reset() {
  CloseAll(nullptr);
  // Scenes built but not activated are not in the list, so CloseAll has missed them.
  for (const auto& load : state().loads)
    if (load->scene_) Close(std::exchange(load->scene_, nullptr));
  activeChanged = {};
  loading = {};
  Scenes::built = {};
  loaded = {};
  unloaded = {};
  state() = {};
}

// ---- searches ----

static SceneObject* FirstActive(const std::vector<SceneObject*>& among, const auto& fits) {
  // Parents before children, and nothing below an inactive object. `fits` returns the result
  // itself, which may lie deeper than the object it was given.
  for (SceneObject* object : among) {
    if (!object->activeInTree()) continue;
    if (SceneObject* found = fits(object)) return found;
    if (SceneObject* found = FirstActive(object->children(), fits)) return found;
  }
  return nullptr;
}

static SceneObject* FirstActive(const auto& fits) {
  for (const Scene* scene : Scenes::all())
    if (SceneObject* found = FirstActive(scene->roots(), fits)) return found;
  return nullptr;
}

SceneObject* Scenes::FindObject(std::string_view nameOrPath) {
  const size_t slash = nameOrPath.find('/');
  // For "panel/ok" each active "panel" at any depth is asked for "ok"; an inactive "ok" is passed
  // over and the search goes on.
  return FirstActive([&](SceneObject* object) -> SceneObject* {
    if (object->name() != nameOrPath.substr(0, slash)) return nullptr;
    if (slash == nameOrPath.npos) return object;
    SceneObject* found = object->Find(nameOrPath.substr(slash + 1));
    return found && found->activeInTree() ? found : nullptr;
  });
}

SceneObject* Scenes::FindTagged(std::string_view tag) {
  return FirstActive([&](SceneObject* object) { return object->tag() == tag ? object : nullptr; });
}
