#include "engine/ui/Spotlight.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Tween.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/Shape.h"

#include <algorithm>
#include <string_view>
#include <utility>

const bool Spotlight::described_ = [] {
  Describe<Spotlight>("Spotlight")
      .Field("color", &Spotlight::color)
      .Field("fadeIn", &Spotlight::fadeIn)
      .Field("fadeOut", &Spotlight::fadeOut)
      .Field("blocksInput", &Spotlight::blocksInput)
      .Field("takesInput", &Spotlight::takesInput)
      .Field("order", &Spotlight::order);
  return true;
}();

static constexpr std::string_view kClosing = "closing";

namespace {

// In the scene of `beside`, so that both end together.
SceneObject* MakeRoot(std::string_view name, const SceneObject* beside, int order) {
  SceneObject* root = beside->parent();
  while (root->parent()) root = root->parent();
  SceneObject* made = SceneObject::Make(name, root);
  made->SetParent(nullptr, false);
  made->Add<Canvas>()->SetOrder(order);
  return made;
}

SceneObject* MakePlaceholder(const SceneObject& object) {
  SceneObject* made = SceneObject::Make("Placeholder", object.parent());
  made->SetAnchors(object.anchorMin(), object.anchorMax());
  made->SetPivot(object.pivot());
  made->SetAnchored(object.anchored());
  made->SetSizeDelta(object.sizeDelta());
  if (const auto* item = object.Get<LayoutItem>()) {
    Type::OfComponent(*item).CopyFields(*item, *made->Add<LayoutItem>(), {});
  }
  made->SetIndex(object.index());
  return made;
}

}  // namespace

void Spotlight::Lift(SceneObject* object) {
  if (closing()) PutObjectsBack();
  if (!object || Lifts(object)) return;
  if (!running() || !object->parent()) {
    Log::Warning(object->Path(), " cannot be lifted by ", this->object()->Path());
    return;
  }
  for (Spotlight* other : Scenes::FindAll<Spotlight>()) other->PutBack(object);
  Dim(object);

  SceneObject* const holder = MakeRoot("Lifted", object, order + 1);
  holder->Add<FadeGroup>()->SetTakesInput(takesInput);
  lifted_.push_back(
      {object, MakePlaceholder(*object), holder, object->scale(), object->rotation()});
  object->SetParent(holder);
}

bool Spotlight::Lifts(const SceneObject* object) const {
  return std::any_of(lifted_.begin(), lifted_.end(),
                     [&](const Lifted& lifted) { return lifted.object == object; });
}

void Spotlight::Dim(const SceneObject* beside) {
  if (!screen_) {
    screen_ = MakeRoot("Spotlight", beside, order);
    screen_->Stretch();
    screen_->Add<Shape>()->SetRadius(0);
    screen_->Get<Shape>()->SetColor({0, 0, 0, 0});
  }
  auto* const shape = screen_->Get<Shape>();
  shape->SetColor(color.WithAlpha(shape->color().a));
  shape->SetTouch(blocksInput);
  Tween::KillAll(screen_);
  Tween::Alpha(screen_, color.a, fadeIn).InRealTime();
}

bool Spotlight::closing() const {
  return Tween::IsTweening(screen_, kClosing);
}

void Spotlight::PutBack(SceneObject* object) {
  const auto found = std::find_if(lifted_.begin(), lifted_.end(),
                                  [&](const Lifted& lifted) { return lifted.object == object; });
  if (found == lifted_.end()) return;
  const Lifted lifted = *found;
  lifted_.erase(found);
  lifted.PutBack();
  if (lifted_.empty()) Close();
}

void Spotlight::Close() {
  if (!screen_) return PutAllBack();
  screen_->Get<Shape>()->SetTouch(false);
  Tween::KillAll(screen_);
  Tween::Alpha(screen_, 0, fadeOut)
      .SetName(kClosing)
      .InRealTime()
      .OnComplete(this, &Spotlight::PutAllBack);
}

void Spotlight::PutAllBack() {
  PutObjectsBack();
  if (screen_) screen_->Destroy();
}

void Spotlight::PutObjectsBack() {
  const std::vector<Lifted> all = std::exchange(lifted_, {});
  for (const Lifted& lifted : all) lifted.PutBack();
}

// An object whose home is gone goes with it.
void Spotlight::Lifted::PutBack() const {
  if (object && !placeholder) object->Destroy();
  if (object && placeholder) {
    object->SetParent(placeholder->parent(), false);
    object->SetAnchored(placeholder->anchored());
    object->SetSizeDelta(placeholder->sizeDelta());
    object->SetScale(scale);
    object->SetRotation(rotation);
    object->SetIndex(placeholder->index());
  }
  if (placeholder) placeholder->Destroy();
  if (holder) holder->Destroy();
}

// A window that closes takes its lifted button along.
void Spotlight::OnLateUpdate() {
  for (size_t i = lifted_.size(); i-- > 0;) {
    const Lifted lifted = lifted_[i];
    if (lifted.object && lifted.placeholder) {
      lifted.holder->SetActive(lifted.placeholder->activeInTree());
    } else {
      lifted_.erase(lifted_.begin() + static_cast<std::ptrdiff_t>(i));
      lifted.PutBack();
      if (lifted_.empty()) Close();
    }
  }
}

void Spotlight::OnDisabled() {
  PutAllBack();
}
