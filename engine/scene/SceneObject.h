#pragma once
// A node of the scene tree: a name, a place on the screen, children in drawing order, and the
// components that make it do and show something. Everything on the screen is one of these.
//
// Its rectangle hangs between two anchors in the parent's rectangle (0 to 1 each way). Where they
// meet in a point, the object keeps its own size and sits at `anchored` from that point; where they
// span, it grows with the parent. The pivot (0 to 1 in the own rectangle) is the point that is
// placed, turned and scaled about. Units and directions are those of Geometry.h. A root object that
// spans its anchors lies in the screen's rectangle; any other sits at `anchored` from its origin.

#include "engine/scene/Cast.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class CopyMap;
class Scene;

class SceneObject final : public Object {
 public:
  // In the active scene, or below `parent`. Centre anchors, size 100 x 100.
  static SceneObject* Make(std::string_view name, SceneObject* parent = nullptr);
  // The root of a template: outside any scene, so neither it nor what is made below it is ever
  // active. Lives until it is destroyed.
  static SceneObject* MakeTemplate(std::string_view name);
  // Copies the whole tree below `original`, a template or a live object: references inside it are
  // turned to the copies, run-time listeners are not copied, the name stays.
  static SceneObject* Copy(const SceneObject* original, SceneObject* parent = nullptr);

  const std::string& name() const { return name_; }
  void SetName(std::string_view name) { name_ = name; }
  const std::string& tag() const { return tag_; }
  void SetTag(std::string_view tag) { tag_ = tag; }
  int layer() const { return layer_; }
  void SetLayer(int layer, bool below = false);
  std::string Path() const;  // "Canvas/Menu/Close", for logs and searches

  bool active() const { return active_; }  // its own flag
  bool activeInTree() const { return activeInTree_; }
  void SetActive(bool active);

  // Gone from the tree at once, last callbacks and memory at the end of the frame.
  void Destroy();
  void DestroyAfter(float seconds);
  void DestroyNow();  // callbacks at once, too; only the memory stays until the end of the frame
  static void Destroy(Component* component);  // that component only
  // The object (with all below) survives scene changes.
  void Survive();

  // ---- tree ----
  Scene* scene() const { return scene_; }
  SceneObject* parent() const { return parent_; }
  // Keeps its place on the screen, or (keepPlace false) its numbers.
  void SetParent(SceneObject* parent, bool keepPlace = true);
  const std::vector<SceneObject*>& children() const { return children_; }
  SceneObject* child(size_t index) const;  // none when there is no such child
  size_t index() const;                    // among its siblings
  void SetIndex(size_t index);
  void MoveToFront();  // drawn last
  void MoveToBack();
  bool IsBelow(const SceneObject* other) const;

  // A child by name, or by path ("Card/Title"); inactive ones too.
  SceneObject* Find(std::string_view path) const;
  SceneObject* FindBelow(std::string_view name) const;  // at any depth, nearest first

  // ---- components, in the order in which they were added ----
  template <class T>
  T* Add() {
    return static_cast<T*>(Attach(typeid(T), []() -> Component* { return new T; }));
  }
  Component* Add(const Type& type);
  template <class T>
  T* Get() const {
    for (Component* c : components_)
      if (auto* found = As<T>(c)) return found;
    return nullptr;
  }
  template <class T>
  T* GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> all;
    for (Component* c : components_)
      if (auto* found = As<T>(c)) all.push_back(found);
    return all;
  }
  // On this object or nearest below, in tree order.
  template <class T>
  T* GetBelow(bool inactiveToo = false) const {
    if (T* found = Get<T>()) return found;
    for (SceneObject* c : children_)
      if (inactiveToo || c->active_)
        if (T* found = c->GetBelow<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow(bool inactiveToo = false) const {
    std::vector<T*> all;
    CollectBelow(all, inactiveToo);
    return all;
  }
  // On this object or nearest above.
  template <class T>
  T* GetAbove() const {
    for (const SceneObject* o = this; o; o = o->parent_)
      if (T* found = o->Get<T>()) return found;
    return nullptr;
  }
  const std::vector<Component*>& components() const { return components_; }

  // ---- place ----
  Vec2 anchorMin() const { return anchorMin_; }
  Vec2 anchorMax() const { return anchorMax_; }
  void SetAnchors(Vec2 min, Vec2 max);  // keeps anchored and sizeDelta
  void SetAnchor(Vec2 point) { SetAnchors(point, point); }
  // Fills the parent, with margins.
  void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);
  Vec2 pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot);                   // the picture moves, `anchored` stays
  Vec2 anchored() const { return anchored_; }  // pivot from the anchors' point
  void SetAnchored(Vec2 place);
  Vec2 sizeDelta() const { return sizeDelta_; }  // own size beyond what the anchors span
  void SetSizeDelta(Vec2 delta);
  Vec2 size() const;  // what the rectangle really measures
  void SetSize(Vec2 size);
  float width() const { return size().x; }
  float height() const { return size().y; }
  Rect rect() const;  // own rectangle seen from the pivot: rect().position() = -pivot * size

  Vec2 position() const;  // pivot, seen from the parent's pivot
  void SetPosition(Vec2 position);
  float rotation() const { return rotation_; }  // degrees, counter-clockwise
  void SetRotation(float degrees);
  Vec2 scale() const { return scale_; }
  void SetScale(Vec2 scale);
  void SetScale(float scale) { SetScale({scale, scale}); }

  // Whole-screen coordinates: the same for every object, so they compare directly.
  const Matrix& world() const;  // own coordinates (from the pivot) to the screen's
  Vec2 worldPosition() const;
  void SetWorldPosition(Vec2 position);
  Rect worldRect() const;  // box around the rectangle as it stands on the screen
  Vec2 ToWorld(Vec2 own) const { return world().Apply(own); }
  Vec2 FromWorld(Vec2 world) const;

  // The rectangle around root objects, which the ui layer keeps at the screen's.
  static void SetScreen(const Rect& screen);

  // Grows by one whenever place, size, activity, order or children of any object change what is
  // seen of it: while it stands still, so does everything.
  static unsigned changes() { return changes_; }
  // Grows only where sizes may be others, or children and activity are: not with mere movement.
  static unsigned sizeChanges() { return sizeChanges_; }

 private:
  friend class World;
  friend class Scenes;
  SceneObject() = default;
  ~SceneObject() override;

  Component* Attach(Component* (*make)());
  Component* Attach(const std::type_info& type, Component* (*make)());  // or its substitute
  SceneObject* CopyTree(CopyMap& copies) const;
  void CopyFields(const SceneObject& original, const CopyMap& copies);

  std::vector<SceneObject*>* Siblings() const;  // none for the root of a template
  void Enter(SceneObject* parent, Scene* scene);
  void Leave();
  void MoveTo(SceneObject* parent, Scene* scene, bool keepPlace);
  void KeepPlace(const Matrix& before, const Matrix& aroundBefore);
  void SetScene(Scene* scene);

  void UpdateActive();
  void SpreadActive(bool active, std::vector<Component*>& reached);
  static void Activate(const std::vector<SceneObject*>& roots);
  void ExpireTree();

  void Place() const {
    if (placeDirty_) ComputePlace();
  }
  void ComputePlace() const;
  Rect Around() const;  // the rectangle that the anchors are in
  Vec2 AnchorPoint(const Rect& around) const;
  void PlaceChanged();
  void SpreadPlaceChange();
  void ChildrenChanged();
  void Moved();  // it, and what is below it, keep their sizes
  template <class V>
  void Change(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    PlaceChanged();
  }
  template <class V>
  void Move(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    Moved();
  }

  template <class T>
  void CollectBelow(std::vector<T*>& all, bool inactiveToo) const {
    for (Component* c : components_)
      if (auto* found = As<T>(c)) all.push_back(found);
    for (SceneObject* c : children_)
      if (inactiveToo || c->active_) c->CollectBelow(all, inactiveToo);
  }

  std::string name_, tag_;
  int layer_ = 0;
  bool active_ = true, activeInTree_ = false;
  Scene* scene_ = nullptr;
  SceneObject* parent_ = nullptr;
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;

  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vec2 anchored_, sizeDelta_{100, 100}, scale_{1, 1};
  float rotation_ = 0;

  // What follows from the above. While an object is dirty, so is everything below it.
  mutable Matrix world_;
  mutable Vec2 size_, position_;
  mutable bool placeDirty_ = true;
  static inline unsigned changes_ = 0, sizeChanges_ = 0;
};

template <class T>
T* Component::Get() const {
  return object_->Get<T>();
}
template <class T>
T* Component::GetOrAdd() const {
  return object_->GetOrAdd<T>();
}
