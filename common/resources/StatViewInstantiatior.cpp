/*
 * Copies a counter template into a screen and sets it up. Create runs when the component is
 * created or when called: it places the object or the copy, then finds the text, lets the subclass
 * wire its animations and reports through onCreated. The subclass hooks can rely on
 * statViewObject, StatView() and statViewTextTween being assigned before SetupAnimatedElements,
 * though the last two may be empty.
 */
#include "common/resources/StatViewInstantiatior.h"

#include "common/meters/TweenCoinsText.h"
#include "engine/data/Decimal.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(StatViewInstantiatior, Component) {
  FIELDS(statViewParent, enabledByDefault, interactableByDefault, anchorOverride,
         useNewAnchorsAndStatViews);
}
DESCRIBE(LivesStatViewInstantiator, Component) {
  REQUIRED(livesStatViewMoldkit);
  FIELDS(parentContainer);
}

void StatViewInstantiatior::Create() {
  if (hasCreated || !ShouldCreate()) return;
  if (!useNewAnchorsAndStatViews) PlaceOwnObject();
  const SceneObject* const moldkit = GetMoldkitFromTheme();
  if (!moldkit) return Log::Error(object()->Path(), " has no stat view to show");

  SceneObject* const copy =
      SceneObject::Copy(moldkit, statViewParent ? statViewParent.get() : object());
  statViewObject = copy;
  statView_ = copy->Get<StatViewBase>();
  if (statView_) statView_->SetInteractable(interactableByDefault);
  copy->SetActive(enabledByDefault);
  if (useNewAnchorsAndStatViews && anchorOverride != Anchor::none) {
    SetUIAnchor(copy, anchorOverride);
    copy->SetAnchored({});
  }
  statViewTextTween = copy->GetBelow<TweenCoinsText>(true);  // of a hidden counter, too
  SetupAnimatedElements();
  // Set only here, so a call that was refused or found no template leaves the way open for another
  // try. Listeners of onCreated already see created() as true.
  hasCreated = true;
  onCreated();
}

void StatViewInstantiatior::PlaceOwnObject() {
  // Without an anchor the subclass decides, and position and size are not reset.
  if (anchorOverride == Anchor::none) return OverrideStatViewPostion(object());
  SetUIAnchor_WRONGLY(object(), anchorOverride);
  object()->SetAnchored({});
  object()->SetSizeDelta({});
}

void StatViewInstantiatior::SetStatViewValue(int instantValue) {
  if (statViewTextTween) statViewTextTween->Set(Decimal(instantValue));
}

void LivesStatViewInstantiator::OnStart() {
  SceneObject::Copy(livesStatViewMoldkit, parentContainer ? parentContainer.get() : object());
}
