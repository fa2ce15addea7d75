#include "ui/windows/backdrop/GameMaskOverlay.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/layout/LayoutItem.h"
#include "ui/windows/OneAtATime.h"

#include <algorithm>
#include <utility>

DESCRIBE(GameMaskOverlay, Component) {
  REQUIRED(overlayCanvas, overlayCanvasGroup, overlayObjectContainer, backgroundCanvasGroup,
           backgroundImage);
}

static constexpr std::string_view kLiftAgain = "lift again";

void GameMaskOverlay::OnCreated() {
  TopmostSingleton::OnCreated();
  backgroundCanvasGroup->SetAlpha(0);
  overlayCanvas->SetVisible(false);
}

void GameMaskOverlay::SetOptions(std::optional<Color> backgroundColor, float fadeInDuration,
                                 float fadeOutDuration) {
  if (backgroundColor) backgroundColor_ = *backgroundColor;
  bgFadeInDuration_ = fadeInDuration;
  bgFadeOutDuration_ = fadeOutDuration;
}

void GameMaskOverlay::SetBlockRaycasts(bool block) {
  // The choice is kept apart from the group, because closing switches blocking off there and
  // ShowOverlay brings it back from here.
  blockRaycast_ = block;
  overlayCanvasGroup->SetBlocksInput(block);
}

bool GameMaskOverlay::Interactable() const {
  return overlayCanvasGroup->takesInput();
}

void GameMaskOverlay::SetInteractable(bool interactable) {
  overlayCanvasGroup->SetTakesInput(interactable);
}

float GameMaskOverlay::Alpha() const {
  return overlayCanvasGroup->alpha();
}

void GameMaskOverlay::SetAlpha(float alpha) {
  overlayCanvasGroup->SetAlpha(alpha);
}

// ---- open ----

// A close that still fades ends here and now, with all objects back and everybody told.
void GameMaskOverlay::ShowOverlay(const std::vector<SceneObject*>& contentToOverlay) {
  // Completing the close runs its last step, so its objects are home and overlaid_ is empty before
  // anything is lifted below. The opening has no such step and can simply be dropped.
  closing_.Complete();
  opening_.Kill();
  overlayCanvas->SetVisible(true);
  OneAtATime::HideWhatIsBehind();
  overlayCanvasGroup->SetAlpha(1);
  overlayCanvasGroup->SetBlocksInput(blockRaycast_);
  // An object that is lifted already must not be lifted twice, or its second record would name the
  // container as its home.
  for (SceneObject* object : contentToOverlay)
    if (object && !Find(object)) Lift(object);

  opening_ = Sequence(this)
                 .Append(Tween::Alpha(backgroundCanvasGroup->object(), 1, bgFadeInDuration_)
                             .SetEase(Ease::kLinear))
                 .Join(Tween::Tint(backgroundImage->object(), backgroundColor_, bgFadeInDuration_)
                           .SetEase(Ease::kLinear))
                 .InRealTime();
  // This runs as the fade begins, not when it is done.
  Guard::Call(OnOverlayOpened);
}

// As large as the object, and at its place among its neighbours.
static SceneObject* MakeStandIn(const SceneObject& object) {
  SceneObject* const made = SceneObject::Make("[MaskStandIn] " + object.name(), object.parent());
  made->SetPivot(object.pivot());
  made->SetAnchors(object.anchorMin(), object.anchorMax());
  made->SetSizeDelta(object.sizeDelta());
  made->SetAnchored(object.anchored());
  auto* const item = made->Add<LayoutItem>();
  item->SetWidth(object.width());
  item->SetHeight(object.height());
  const auto* const own = object.Get<LayoutItem>();
  item->SetIgnore(own && own->ignore());
  made->SetIndex(object.index());
  return made;
}

void GameMaskOverlay::Lift(SceneObject* object) {
  overlaid_.push_back({object, object->parent(), MakeStandIn(*object), object->index(),
                       object->scale(), object->rotation()});
  // The size is read before the move, because stretched anchors follow the parent: an object
  // spanning half of a parent 600 wide has 300, but would get 500 in a container 1000 wide. The
  // position is read before the anchor changes and set again afterwards.
  const Vec2 size = object->size();
  object->SetParent(overlayObjectContainer);
  const Vec2 place = object->worldPosition();
  object->SetAnchor({0.5f, 0.5f});
  object->SetSize(size);
  object->SetWorldPosition(place);
}

const GameMaskOverlay::OverlaidObject* GameMaskOverlay::Find(const SceneObject* object) const {
  const auto found = std::ranges::find(overlaid_, object, &OverlaidObject::object);
  return found == overlaid_.end() ? nullptr : &*found;
}

SceneObject* GameMaskOverlay::GetStandInTransformForObject(const SceneObject* object) const {
  const OverlaidObject* const found = Find(object);
  return found ? found->standIn.get() : nullptr;
}

// Rows and boards find their new places only when they have all their parts.
void GameMaskOverlay::OnResized() {
  constexpr float kUntilLaidOut = 0.2f;
  // A second resize during the wait finds overlaid_ empty and leaves the pending timer to do its
  // work. While a close fades, the objects are about to go home anyway.
  if (overlaid_.empty() || closing_.active()) return;
  std::vector<Ref<SceneObject>> lifted;
  for (const OverlaidObject& overlaid : overlaid_) lifted.push_back(overlaid.object);
  // The list above has to be copied first, since this empties overlaid_. The timer has to be set
  // afterwards, since this also cancels it.
  FlushOverlaidObjects();
  After(kUntilLaidOut, kLiftAgain, {this, [this, lifted] {
                                      // During the wait an object may have been destroyed, or
                                      // lifted by a call of ShowOverlay.
                                      for (SceneObject* const object : lifted)
                                        if (object && !Find(object)) Lift(object);
                                      Guard::Call(OnLiftedAgain);
                                    }});
}

// ---- closed ----

void GameMaskOverlay::CloseOverlay(bool forceImmediate, Action onClosed) {
  // The search goes down only while this overlay is hidden, and the first visible one takes over
  // the close with its callback. If none is visible the close goes on here, so onClosed still
  // runs.
  for (GameMaskOverlay* below = Below(); below && !overlayCanvas->visible(); below = below->Below())
    if (below->overlayCanvas->visible())
      return below->CloseOverlay(forceImmediate, std::move(onClosed));
  opening_.Kill();
  closing_.Complete();
  // Both callbacks come after the objects are back and the canvas is hidden, first that of this
  // call and then the general one.
  const Action close(this, [this, onClosed = std::move(onClosed)] {
    FlushOverlaidObjects();
    overlayCanvasGroup->SetBlocksInput(false);
    overlayCanvasGroup->SetAlpha(0);
    overlayCanvas->SetVisible(false);
    OneAtATime::HideWhatIsBehind();
    Guard::Call(onClosed);
    Guard::Call(OnOverlayClosed);
  });
  if (forceImmediate) {
    // No fade brings the background down here, and the next opening has to start from a clear one.
    backgroundCanvasGroup->SetAlpha(0);
    return close();
  }
  Sequence fade(this);
  fade.Append(
      Tween::Alpha(backgroundCanvasGroup->object(), 0, bgFadeOutDuration_).SetEase(Ease::kLinear));
  for (OverlaidObject& overlaid : overlaid_) {
    if (!overlaid.object || (overlaid.standIn && overlaid.standIn->activeInTree())) continue;
    overlaid.leaving = overlaid.object->GetOrAdd<FadeGroup>();
    fade.Join(Tween::Alpha(overlaid.object, 0, bgFadeOutDuration_));
  }
  closing_ = fade.InRealTime().OnComplete(close);
}

void GameMaskOverlay::FlushOverlaidObjects() {
  // Otherwise a resize shortly before a close would lift the objects again after it.
  CancelTimer(kLiftAgain);
  // The records are taken out before the first Restore, so whatever this sets off finds overlaid_
  // empty.
  for (const OverlaidObject& overlaid : std::exchange(overlaid_, {})) overlaid.Restore();
}

// To where its stand-in is by now. An object whose home is gone goes with it.
void GameMaskOverlay::OverlaidObject::Restore() const {
  // Undoes the fade of the close, or the object would be invisible when its home is shown again.
  if (leaving) leaving->SetAlpha(1);
  if (object && parent) {
    object->SetParent(parent);
    object->SetIndex(standIn ? standIn->index() : siblingIndex);
    object->SetScale(scale);
    object->SetRotation(rotation);
    if (standIn) {
      // The anchors come first, as size delta and anchored position are measured from them.
      object->SetAnchors(standIn->anchorMin(), standIn->anchorMax());
      object->SetSizeDelta(standIn->sizeDelta());
      object->SetAnchored(standIn->anchored());
    }
  } else if (object) {
    object->Destroy();
  }
  if (standIn) standIn->Destroy();
}

// With a scene laid over this one another overlay takes its place, and may leave it in the midst of
// a lesson.
void GameMaskOverlay::OnEnabled() {
  OneAtATime::HideWhatIsBehind();
}

void GameMaskOverlay::OnDisabled() {
  // The objects go home at once, without a fade, and neither closing callback is called from here.
  FlushOverlaidObjects();
  OneAtATime::HideWhatIsBehind();
}
