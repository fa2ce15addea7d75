#include "ui/overlay/OverlayScene.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/WGResources.h"
#include "common/screen/CameraManagerPanelry.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/touch/Input.h"
#include "ui/windows/KVQHUDWindow.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/WGFlyoutManager.h"

#include <algorithm>

DESCRIBE(OverlayScene, Component) {
  REQUIRED(moldkitsFolder);
  FIELDS(hidesBelow, givesWay);
  FUNCTIONS(Back);
  Function("Close", static_cast<void (OverlayScene::*)()>(&OverlayScene::Close));
}

namespace {

// From the wish to open a scene until it is closed.
struct OpenScene {
  std::string name;
  Ref<Scene> below;
  std::shared_ptr<SceneLoad> load;
  Callback<void(OverlayScene&)> whenThere;
  std::vector<Action> whenClosed;
  Ref<OverlayScene> scene;
  bool started = false;
  bool calledOff = false;  // a load cannot be stopped: the scene closes before it is seen

  bool outlived() const { return below.remains() && !below; }
  bool wanted() const { return !calledOff && !outlived() && !(load && load->failed()); }
};

std::vector<OpenScene>& openScenes = PerWorld();  // from the bottom up

// A load that fails leaves nothing to close: mostly because the scene below was replaced.
OpenScene* FindOpen(std::string_view name) {
  std::erase_if(openScenes, [](const OpenScene& open) { return open.load && open.load->failed(); });
  const auto found = std::ranges::find(openScenes, name, &OpenScene::name);
  return found == openScenes.end() ? nullptr : &*found;
}

OpenScene* FindOpen(const OverlayScene* scene) {
  const auto found = std::ranges::find_if(
      openScenes, [&](const OpenScene& open) { return open.scene.remains() == scene; });
  return found == openScenes.end() ? nullptr : &*found;
}

// Answers with the callbacks that are due.
std::vector<Action> EndVisit(OpenScene* open) {
  if (!open) return {};
  std::vector<Action> due;
  if (!open->outlived()) due = std::move(open->whenClosed);
  openScenes.erase(openScenes.begin() + (open - openScenes.data()));
  return due;
}

void CallAll(const std::vector<Action>& actions) {
  for (const Action& action : actions) Guard::Call(action);
}

std::string SceneName(SceneType type) {
  return MetaGame().GetSceneNameFromSceneType(type);
}

// The running game's own version, if it has one.
SceneObject* TemplateOf(const std::string& scene) {
  return WGResources::Find<SceneObject>("Scenes/" + scene);
}

template <class T>
std::vector<T*> AllIn(const Scene& scene) {
  std::vector<T*> all;
  for (const SceneObject* root : scene.roots())
    for (T* found : root->GetAllBelow<T>()) all.push_back(found);
  return all;
}

}  // namespace

// ---- from outside ----

bool OverlayScene::Open(SceneType type, Callback<void(OverlayScene&)> whenThere,
                        Action whenClosed) {
  if (MetaGame().IsLoadingScene()) return false;
  const std::string name = SceneName(type);
  const SceneObject* const original = TemplateOf(name);
  if (!original || !original->Get<OverlayScene>()) {
    Log::Error("There is no scene ", name, " to lay over this one");
    return false;
  }
  if (!Scenes::Exists(name))
    Scenes::Register(name, [name] { SceneObject::Copy(TemplateOf(name)); });

  OpenScene* open = FindOpen(name);
  if (!open) {
    open = &openScenes.emplace_back(OpenScene{
        .name = name, .below = Scenes::active(), .load = Scenes::Load(name, LoadKind::kOverlay)});
  } else if (!open->wanted()) {
    *open = {.name = name, .below = Scenes::active(), .load = open->load, .scene = open->scene};
  }
  if (whenClosed) open->whenClosed.push_back(std::move(whenClosed));
  if (!whenThere) return true;
  if (open->started) {
    whenThere(*open->scene);
  } else {
    open->whenThere = std::move(whenThere);
  }
  return true;
}

static void CloseIfOpen(std::string_view name) {
  OpenScene* const open = FindOpen(name);
  if (!open || !open->wanted()) return;
  if (open->scene) return open->scene->Close();
  open->calledOff = true;
  CallAll(std::exchange(open->whenClosed, {}));
}

void OverlayScene::Close(SceneType type) {
  CloseIfOpen(SceneName(type));
}

// One that is on its way is still to be asked by its template.
static bool GivesWay(const OpenScene& open) {
  return (open.scene ? open.scene.get() : TemplateOf(open.name)->Get<OverlayScene>())->givesWay;
}

static const Step uncover(kAllGames, BehaviorHooks::Get().sceneWillShow, 0, [] {
  for (const OpenScene& open : std::vector(openScenes))
    if (GivesWay(open)) CloseIfOpen(open.name);
});

bool OverlayScene::IsOpen(SceneType type) {
  const OpenScene* const open = FindOpen(SceneName(type));
  return open && open->wanted();
}

OverlayScene* OverlayScene::Find(SceneType type) {
  const OpenScene* const open = FindOpen(SceneName(type));
  return open && open->wanted() ? open->scene.get() : nullptr;
}

bool OverlayScene::IsHidden(const SceneObject* object) {
  while (object->parent()) object = object->parent();
  const auto* const canvas = object->Get<Canvas>();
  return canvas && !canvas->visible();
}

int OverlayScene::Count() {
  return static_cast<int>(std::ranges::count_if(openScenes, &OpenScene::wanted));
}

// ---- coming and going ----

void OverlayScene::OnCreated() {
  const std::string& name = object()->scene()->name();
  OpenScene* const open = FindOpen(name);
  (open ? *open : openScenes.emplace_back(OpenScene{.name = name})).scene = this;
}

void OverlayScene::OnStart() {
  OpenScene* const open = FindOpen(this);
  if (!open || !open->wanted()) return Close();
  open->started = true;
  Input::TakeKeys(this, {this, &OverlayScene::OnKey});
  if (hidesBelow) HideBelow(true);
  if (const auto command = std::exchange(open->whenThere, {})) command(*this);
}

// The scene goes only with the next frame; until then it is inactive, so that what the callbacks
// open or light up is that of the scene below.
void OverlayScene::Close() {
  if (std::exchange(closed_, true)) return;
  while (FindOpen(this)) {
    const auto top =
        std::find_if(openScenes.rbegin(), openScenes.rend(), [&](const OpenScene& open) {
          return open.scene == this || (open.scene && !open.scene->closed_);
        });
    if (top->scene == this) break;
    top->scene->Close();
  }
  const std::vector<Action> whenClosed = EndVisit(FindOpen(this));
  HideBelow(false);
  SetVisible(false);  // its manager takes no more windows
  Input::LeaveKeys(this);

  const Scene& scene = *object()->scene();
  for (WindowQueue* windows : AllIn<WindowQueue>(scene)) windows->CloseAllWindows();
  for (SceneObject* root : std::vector(scene.roots())) root->SetActive(false);
  Scenes::Unload(scene.name());
  CallAll(whenClosed);
}

// Not closed, but replaced or unloaded.
void OverlayScene::OnDestroyed() {
  HideBelow(false);
  EndVisit(FindOpen(this));
}

// ---- what lies below ----

void OverlayScene::SetVisible(bool visible) const {
  for (SceneObject* root : object()->scene()->roots())
    root->GetOrAdd<Canvas>()->SetVisible(visible);
}

void OverlayScene::HideBelow(bool hide) {
  if (std::exchange(hiding_, hide) == hide) return;
  if (hide)
    HideScenesBelow();
  else
    CameraManagerPanelry::RestoreCameraStateSnapshot();
  OneAtATime::HideWhatIsBehind();
}

// What survives scene changes, such as the fader, stays in sight. So do the flyouts, which go on
// coming from the scene below, and a tester's HUD.
void OverlayScene::HideScenesBelow() const {
  const Scene* const surviving = Scenes::surviving();
  for (const Scene* scene : Scenes::all()) {
    if (scene == object()->scene()) break;
    if (scene == surviving) continue;
    for (SceneObject* root : scene->roots())
      if (!root->GetBelow<WGFlyoutManager>() && !root->GetBelow<KVQHUDWindow>())
        root->GetOrAdd<CameraOperatorPanelry>();
  }
  CameraManagerPanelry::TakeCameraStateSnapshot();
  CameraManagerPanelry::DisableSnapshottedCameras();
  SetVisible(true);
}

// ---- screens ----

void OverlayScene::Push(SceneObject* screen) {
  std::erase_if(screens_, [&](const Ref<SceneObject>& one) { return !one || one == screen; });
  if (!screens_.empty()) screens_.back()->SetActive(false);
  screens_.push_back(screen);
  screen->SetActive(true);
}

SceneObject* OverlayScene::TopScreen() const {
  return screens_.empty() ? nullptr : screens_.back().get();
}

void OverlayScene::DropScreen() {
  if (SceneObject* const top = TopScreen()) top->Destroy();
  if (!screens_.empty()) screens_.pop_back();
  if (SceneObject* const before = TopScreen()) before->SetActive(true);
}

void OverlayScene::Back() {
  std::erase_if(screens_, [](const Ref<SceneObject>& screen) { return !screen; });
  if (screens_.size() < 2) return Close();
  SceneObject* const left = screens_.back();
  screens_.pop_back();
  left->SetActive(false);
  screens_.back()->SetActive(true);
}

// The key never reaches the scene below, nor this one through a window that does not close by it.
bool OverlayScene::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (std::ranges::any_of(AllIn<WindowQueue>(*object()->scene()), &WindowQueue::HasQueuedWindows))
    return true;
  onBack ? onBack() : Back();
  return true;
}
