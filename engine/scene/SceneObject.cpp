/*
 * Keeps the scene tree: makes, copies, moves and destroys its nodes, and works out where each lies
 * and whether it is active. Enter and Leave link a node to its siblings, and UpdateActive follows
 * once a node has entered. Setters of the place only mark the node and those below as dirty;
 * getters compute through Place() when asked, parents first. Activity is cached in `activeInTree_`
 * and spread over a whole subtree before any component is told. Destroying unlinks and expires a
 * tree, then hands it to World.
 */
#include "engine/scene/SceneObject.h"

#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Substitutes.h"
#include "engine/scene/Timers.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <deque>

// Multiplying turns radians into degrees, dividing turns them back.
static constexpr float kDegrees = 57.29577951f;  // in a radian

// ---- making and copying ----

SceneObject* SceneObject::Make(std::string_view name, SceneObject* parent) {
  auto* made = new SceneObject;
  made->name_ = name;
  // Enter comes first, since UpdateActive looks at the parent and the scene.
  made->Enter(parent, parent ? parent->scene_ : Scenes::Home());
  made->UpdateActive();
  return made;
}

SceneObject* SceneObject::MakeTemplate(std::string_view name) {
  auto* made = new SceneObject;
  made->name_ = name;
  return made;
}

// Works in two passes: CopyTree makes all twins and notes them in `copies`, then CopyFields fills
// them in, so a reference can point to an object that comes later in the tree. The copy enters the
// scene last and therefore becomes active only with its fields in place.
SceneObject* SceneObject::Copy(const SceneObject* original, SceneObject* parent) {
  if (!original) return nullptr;
  CopyMap copies;
  SceneObject* copy = original->CopyTree(copies);
  copy->CopyFields(*original, copies);
  copy->Enter(parent, parent ? parent->scene_ : Scenes::Home());
  copy->UpdateActive();
  return copy;
}

SceneObject* SceneObject::CopyTree(CopyMap& copies) const {
  auto* copy = new SceneObject;
  copies.Add(this, copy);
  copy->name_ = name_;
  copy->tag_ = tag_;
  copy->layer_ = layer_;
  copy->active_ = active_;
  copy->anchorMin_ = anchorMin_;
  copy->anchorMax_ = anchorMax_;
  copy->pivot_ = pivot_;
  copy->anchored_ = anchored_;
  copy->sizeDelta_ = sizeDelta_;
  copy->scale_ = scale_;
  copy->rotation_ = rotation_;

  copy->components_.reserve(components_.size());
  for (const Component* component : components_) {
    // `makeAnother_` makes a component of the same kind without its type being known here.
    Component* twin = copy->Attach(typeid(*component), component->makeAnother_);
    twin->enabled_ = component->enabled_;
    copies.Add(component, twin);
  }
  copy->children_.reserve(children_.size());
  for (const SceneObject* child : children_) {
    SceneObject* twin = child->CopyTree(copies);
    // Linked by hand, not by Enter: the copy has no scene yet, and the Enter in Copy spreads the
    // scene to all below.
    twin->parent_ = copy;
    copy->children_.push_back(twin);
  }
  return copy;
}

// Pairs components and children by index, so it needs the tree just as CopyTree built it, before
// anything is added, removed or reordered.
void SceneObject::CopyFields(const SceneObject& original, const CopyMap& copies) {
  for (size_t i = 0; i < components_.size(); ++i) {
    const Component& from = *original.components_[i];
    Type::OfComponent(from).CopyFields(from, *components_[i], copies);
  }
  for (size_t i = 0; i < children_.size(); ++i)
    children_[i]->CopyFields(*original.children_[i], copies);
}

// Gives null for a type that is not a component.
Component* SceneObject::Add(const Type& type) {
  return type.isComponent() ? Attach(type.makeComponent_) : nullptr;
}

Component* SceneObject::Attach(const std::type_info& type, Component* (*make)()) {
  const Substitutes::Make substitute = Substitutes::For(type);
  return Attach(substitute ? substitute : make);
}

Component* SceneObject::Attach(Component* (*make)()) {
  Component* component = make();
  // The owner, the maker and the place in the list are set before Create(), so that code run from
  // there can already use its object and find the component on it.
  component->object_ = this;
  component->makeAnother_ = make;
  components_.push_back(component);
  component->Create();
  component->UpdateEnabled();
  return component;
}

// ---- destroying ----

SceneObject::~SceneObject() {
  // The object owns its components and children. Deleting a child does not unlink it from here, so
  // the list stays as it is during the loop.
  for (Component* component : components_) delete component;
  for (SceneObject* child : children_) delete child;
}

void SceneObject::Destroy() {
  if (!alive()) return;
  // Only the top is unlinked; what is below stays attached to it and is buried with it.
  Leave();
  ExpireTree();
  World::Bury(this);
}

void SceneObject::DestroyAfter(float seconds) {
  Timers::Add(this, {}, seconds, false, [this] { Destroy(); });
}

void SceneObject::DestroyNow() {
  if (!alive()) return;
  Leave();
  ExpireTree();
  World::BuryNow(this);
}

void SceneObject::Destroy(Component* component) {
  if (!component || !component->alive()) return;
  // Taken off the list at once: Get() no longer finds it, and the object's destructor will not
  // delete what World now has.
  std::erase(component->object_->components_, component);
  component->StopAllRoutines();
  component->Expire();
  World::Bury(component);
}

void SceneObject::ExpireTree() {
  Expire();
  // Set directly, without UpdateActive, so no UpdateEnabled() is called from here.
  activeInTree_ = false;
  for (Component* component : components_) {
    component->StopAllRoutines();
    component->Expire();
  }
  for (SceneObject* child : children_) child->ExpireTree();
}

// ---- activity ----

void SceneObject::SetActive(bool active) {
  if (active == active_) return;
  active_ = active;
  UpdateActive();
}

// A node is active when its own flag is set, it is alive, and its parent is active in the tree or,
// for a root, its scene is loaded. The root of a template has neither parent nor scene and so
// stays inactive. Below an inactive parent SetActive(true) only stores the flag, and the early
// return keeps components from being told.
void SceneObject::UpdateActive() {
  const bool around = parent_ ? parent_->activeInTree_ : scene_ && scene_->loaded_;
  const bool active = around && active_ && alive();
  if (active == activeInTree_) return;
  PlaceChanged();
  if (active) return Activate({this});

  std::vector<Component*> reached;
  // First all flags, then all routines, then the components: by the time one of them hears of it,
  // the whole subtree is off and its routines are stopped.
  SpreadActive(false, reached);
  for (Component* component : reached) component->StopAllRoutines();
  for (Component* component : reached) component->UpdateEnabled();
}

// Takes several roots together so that all are marked active before the first component runs.
// Create() goes through all components before any UpdateEnabled(), so one that is being enabled
// finds the others created.
void SceneObject::Activate(const std::vector<SceneObject*>& roots) {
  std::vector<Component*> reached;
  for (SceneObject* root : roots)
    if (root->active_) root->SpreadActive(true, reached);
  // Any of these calls may change what is active; each component looks for itself.
  for (Component* component : reached) component->Create();
  for (Component* component : reached) component->UpdateEnabled();
}

// A child whose own flag is off is skipped with all below it. If it is off and its own child is
// on, both stay inactive, as they were.
void SceneObject::SpreadActive(bool active, std::vector<Component*>& reached) {
  activeInTree_ = active;
  reached.insert(reached.end(), components_.begin(), components_.end());
  for (SceneObject* child : children_)
    if (child->active_) child->SpreadActive(active, reached);
}

// ---- tree ----

std::vector<SceneObject*>* SceneObject::Siblings() const {
  if (parent_) return &parent_->children_;
  return scene_ ? &scene_->roots_ : nullptr;
}

// Appends the node as the last sibling, which is drawn in front. Parent and scene are set first
// because Siblings() reads them. The node must have left its old siblings before, and the caller
// has to call UpdateActive() afterwards.
void SceneObject::Enter(SceneObject* parent, Scene* scene) {
  parent_ = parent;
  if (scene_ != scene) SetScene(scene);
  if (auto* siblings = Siblings()) siblings->push_back(this);
  if (parent_) parent_->ChildrenChanged();
  PlaceChanged();
}

// What it left can still be asked for: code that runs on a destroyed object looks around.
void SceneObject::Leave() {
  if (auto* siblings = Siblings()) std::erase(*siblings, this);
  if (parent_) parent_->ChildrenChanged();
  PlaceChanged();
}

void SceneObject::SetScene(Scene* scene) {
  scene_ = scene;
  for (SceneObject* child : children_) child->SetScene(scene);
}

// Without a parent it becomes a root of the scene it is in.
void SceneObject::SetParent(SceneObject* parent, bool keepPlace) {
  MoveTo(parent, parent ? parent->scene_ : scene_, keepPlace);
}

// Leaves its parent behind and becomes a root of the surviving scene. Templates, which have no
// scene, are left alone.
void SceneObject::Survive() {
  if (scene_ && scene_ != Scenes::surviving()) MoveTo(nullptr, Scenes::surviving(), true);
}

void SceneObject::MoveTo(SceneObject* parent, Scene* scene, bool keepPlace) {
  if (!alive() || (parent == parent_ && scene == scene_)) return;
  // Such a move would close a ring, and walks up or down the tree would not end.
  if (parent && (parent == this || parent->IsBelow(this))) {
    Log::Error(Path(), " cannot move below itself, to ", parent->Path());
    return;
  }
  // Copies, not references: world() returns a cache that is computed anew after the move.
  const Matrix before = world(), aroundBefore = parent_ ? parent_->world() : Matrix();
  const Vec2 sizeBefore = size();
  Leave();
  Enter(parent, scene);
  if (keepPlace) {
    // With anchors that span, the same `sizeDelta_` would give another size in another parent.
    SetSize(sizeBefore);
    KeepPlace(before, aroundBefore);
  }
  // Comes last, so that components react to the final place.
  UpdateActive();
}

// Finds the numbers that give the old world matrix below the new parent. Moved from a root at
// scale 1 into a parent at scale 2, a node gets scale 0.5.
void SceneObject::KeepPlace(const Matrix& before, const Matrix& aroundBefore) {
  const Matrix around = parent_ ? parent_->world() : Matrix();
  if (around.a * around.d == around.b * around.c) return;  // scaled to nothing: no place to find
  const Matrix own = around.Inverse() * before;
  SetPosition({own.x, own.y});

  // Between parents that are turned and scaled alike these two stay exactly as they are.
  const auto turn = [](const Matrix& m) { return Matrix{m.a, m.b, m.c, m.d}; };
  const float width = Vec2{own.a, own.b}.Length();
  if (turn(around) == turn(aroundBefore) || width == 0) return;
  // The first column is the turned x axis, so its length is the x scale, and the determinant
  // divided by it is the y scale. A mirrored x comes back as a mirrored y with half a turn: scale
  // (-1, 1) at 0 degrees becomes (1, -1) at 180.
  SetScale({width, (own.a * own.d - own.b * own.c) / width});
  SetRotation(std::atan2(own.b, own.a) * kDegrees);
}

SceneObject* SceneObject::child(size_t index) const {
  return index < children_.size() ? children_[index] : nullptr;
}

size_t SceneObject::index() const {
  const auto* siblings = Siblings();
  if (!siblings) return 0;
  return std::find(siblings->begin(), siblings->end(), this) - siblings->begin();
}

void SceneObject::SetIndex(size_t index) {
  auto* siblings = Siblings();
  // A destroyed object is no longer in the list though its parent is still known; index() would
  // give the list's size, and erase() would go past the end.
  if (!siblings || !alive()) return;
  // `to` is the place in the finished order. Among 4 siblings anything above 3 becomes 3, which
  // after the erase is the end of the remaining three.
  const size_t from = this->index(), to = std::min(index, siblings->size() - 1);
  if (from == to) return;
  siblings->erase(siblings->begin() + from);
  siblings->insert(siblings->begin() + to, this);
  if (parent_) parent_->ChildrenChanged();
  PlaceChanged();
}

void SceneObject::MoveToFront() {
  // The largest possible index, which SetIndex cuts down to the last place.
  SetIndex(std::string::npos);
}

void SceneObject::MoveToBack() {
  SetIndex(0);
}

// An object is not below itself, so MoveTo checks that case separately.
bool SceneObject::IsBelow(const SceneObject* other) const {
  for (const SceneObject* above = parent_; above; above = above->parent_)
    if (above == other) return true;
  return false;
}

void SceneObject::SetLayer(int layer, bool below) {
  layer_ = layer;
  if (!below) return;
  for (SceneObject* child : children_) child->SetLayer(layer, true);
}

std::string SceneObject::Path() const {
  return parent_ ? parent_->Path() + "/" + name_ : name_;
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  for (SceneObject* child : children_) {
    if (child->name_ != path.substr(0, slash)) continue;
    if (slash == path.npos) return child;
    // Siblings may share a name: if the first "Card" has no "Title", the search for "Card/Title"
    // goes on with the next "Card".
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// Goes level by level through a queue, so a grandchild is found before anything deeper. The object
// itself is not considered.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
  std::deque<const SceneObject*> level{this};
  for (; !level.empty(); level.pop_front()) {
    for (SceneObject* child : level.front()->children_) {
      if (child->name_ == name) return child;
      level.push_back(child);
    }
  }
  return nullptr;
}

// ---- place ----

void SceneObject::PlaceChanged() {
  ++sizeChanges_;
  Moved();
}

void SceneObject::Moved() {
  ++changes_;
  SpreadPlaceChange();
}

void SceneObject::SpreadPlaceChange() {
  // A dirty node has only dirty ones below it, so the walk can end here, and many changes in a row
  // cost little. ComputePlace keeps this true by cleaning the parent first.
  if (placeDirty_) return;
  placeDirty_ = true;
  for (SceneObject* child : children_) child->SpreadPlaceChange();
}

// Those below stay where they are.
void SceneObject::ChildrenChanged() {
  ++changes_;
  ++sizeChanges_;
}

static Rect& RootScreen() {
  static Rect screen{0, 0, 1080, 1920};
  return screen;
}

void SceneObject::SetScreen(const Rect& screen) {
  if (screen == RootScreen()) return;
  RootScreen() = screen;
  for (const Scene* scene : Scenes::all()) {
    // Roots pass the change on to everything below them.
    for (SceneObject* root : scene->roots()) root->PlaceChanged();
  }
}

Rect SceneObject::Around() const {
  if (parent_) return parent_->rect();
  return anchorMin_ == anchorMax_ ? Rect{} : RootScreen();
}

// Around() calls the parent's rect(), which brings the parent's place up to date; only therefore
// may `parent_->world_` be read directly below. Anchors 0 to 1 in a parent 300 wide with a
// `sizeDelta_` of -20 give a width of 280; anchors that meet give `sizeDelta_` itself.
void SceneObject::ComputePlace() const {
  const Rect around = Around();
  size_ = sizeDelta_ + (anchorMax_ - anchorMin_) * around.size();
  position_ = AnchorPoint(around) + anchored_;

  Matrix own{scale_.x, 0, 0, scale_.y, position_.x, position_.y};
  if (rotation_ != 0) {
    const float sine = std::sin(rotation_ / kDegrees), cosine = std::cos(rotation_ / kDegrees);
    own = {cosine * scale_.x, sine * scale_.x, -sine * scale_.y, cosine * scale_.y, own.x, own.y};
  }
  world_ = parent_ ? parent_->world_ * own : own;
  placeDirty_ = false;
}

// Where the pivot lies between the anchors, seen from the parent's pivot.
Vec2 SceneObject::AnchorPoint(const Rect& around) const {
  // In a parent 200 wide with its pivot in the middle, x starts at -100: anchors at 1 give 100,
  // anchors 0 to 1 with pivot 0.5 give 0.
  return around.position() + (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_) * around.size();
}

void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
  Change(anchorMin_, min);
  Change(anchorMax_, max);
}

void SceneObject::Stretch(float left, float bottom, float right, float top) {
  SetAnchors({0, 0}, {1, 1});
  SetSizeDelta({-left - right, -bottom - top});
  // Needs the size delta set just before. Margins of 10 left and 30 right with pivot 0.5 give a
  // delta of -40 and an anchored x of 10 - 20 = -10.
  SetAnchored(Vec2{left, bottom} + pivot_ * sizeDelta_);
}

void SceneObject::SetPivot(Vec2 pivot) {
  Change(pivot_, pivot);
}

void SceneObject::SetAnchored(Vec2 place) {
  Move(anchored_, place);
}

void SceneObject::SetSizeDelta(Vec2 delta) {
  Change(sizeDelta_, delta);
}

Vec2 SceneObject::size() const {
  Place();
  return size_;
}

void SceneObject::SetSize(Vec2 size) {
  // Reverses the size formula of ComputePlace: 280 wide between anchors that span 300 needs a
  // delta of -20.
  SetSizeDelta(size - (anchorMax_ - anchorMin_) * Around().size());
}

Rect SceneObject::rect() const {
  Place();
  return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y};
}

Vec2 SceneObject::position() const {
  Place();
  return position_;
}

// Changes only `anchored_`; the anchors stay where they are.
void SceneObject::SetPosition(Vec2 position) {
  SetAnchored(position - AnchorPoint(Around()));
}

void SceneObject::SetRotation(float degrees) {
  // Move, not Change: turning alters no size, so sizeChanges() stands still while changes() grows.
  Move(rotation_, degrees);
}

void SceneObject::SetScale(Vec2 scale) {
  Move(scale_, scale);
}

const Matrix& SceneObject::world() const {
  // Callers get a reference to the cache; whoever needs the value beyond the next change must copy
  // it.
  Place();
  return world_;
}

Vec2 SceneObject::worldPosition() const {
  return {world().x, world().y};
}

void SceneObject::SetWorldPosition(Vec2 position) {
  SetPosition(parent_ ? parent_->FromWorld(position) : position);
}

Rect SceneObject::worldRect() const {
  // rect() also brings `world_` up to date, which is read directly below. All four corners count,
  // since a turned rectangle needs a larger box: 100 x 100 at 45 degrees takes about 141 each way.
  const Rect own = rect();
  const Vec2 first = world_.Apply(own.position());
  Vec2 low = first, high = first;
  for (const Vec2 corner : {Vec2{own.right(), own.bottom()}, Vec2{own.left(), own.top()},
                            Vec2{own.right(), own.top()}}) {
    const Vec2 p = world_.Apply(corner);
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec2 SceneObject::FromWorld(Vec2 world) const {
  // The parameter hides the method of the same name, hence `this->`.
  return this->world().Inverse().Apply(world);
}
