/*
 * Takes one letter of the board from hidden to revealed and dresses its tile. Each way of
 * revealing goes through SetText, which fills the tile and switches it on. Animate then flies the
 * tile in under a foreign parent, ShowHint skips the flight, and both end in OnMoveToComplete,
 * which brings the tile home and bounces it. Animate leaves isShown to its caller.
 */
#include "words/board/Cell.h"

#include "common/CUtils.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "words/board/WordRegion.h"

DESCRIBE(Cell, Component) {
  REQUIRED(letterText, letterGroup, letterBackground, cellCanvasGroup);
  FIELDS(starredCoinGroup, sharedDynamicImage, uncoloredBackground, foundBackground, foundColor);
}

static constexpr float kFlight = 0.2f, kBounce = 0.15f;  // seconds
static constexpr float kBow = -60;                       // a flight bends so far aside

// ---- revealing ----

void Cell::Animate(SceneObject* from, SceneObject* fromParent, float aside) {
  if (isStarred) FlyOffCoin();
  SetText();
  // Without a place to start from, the letter appears in place, with the same sound and bounce.
  if (!from || !fromParent) return OnMoveToComplete();

  const Vec2 begin = from->worldPosition() + Vec2{aside, 0}, end = object()->worldPosition();
  letterGroup->SetParent(fromParent);
  // Read only now, since the flight ends at this scale while still under the foreign parent.
  const Vec2 scaleInPlace = letterGroup->scale();
  letterGroup->SetWorldPosition(begin);
  letterGroup->SetScale(from->scale());
  Tween::Scale(letterGroup, scaleInPlace, kFlight);
  Tween::StraightPath(letterGroup, {CUtils::GetMiddlePoint(begin, end, kBow), end}, kFlight)
      .SetOwner(this)
      .OnComplete(this, &Cell::OnMoveToComplete);
}

// The letter lies down in its place.
void Cell::OnMoveToComplete() {
  letterGroup->SetParent(object());
  letterGroup->SetPosition({});
  letterGroup->SetScale(finalLetterScale);
  PlayAnySound("SmallPop", 0.4f);
  // The tweens get the size as it is now, say 0.5 up to 0.65 and back. The last step reads
  // finalLetterScale anew, so a size set during the bounce holds in the end.
  Sequence(this)
      .Append(Tween::Scale(letterGroup, finalLetterScale * 1.3f, kBounce))
      .Append(Tween::Scale(letterGroup, finalLetterScale, kBounce))
      .Call(this, [this] { letterGroup->SetScale(finalLetterScale); });
}

void Cell::FlyOffCoin() {
  isStarred = false;
  Tween::Move(starredCoinGroup, {0, 190}, kFlight).Relative();
  Tween::Alpha(starredCoinGroup, 0, 2 * kFlight).OnComplete(this, &Cell::HideStarred);
  PlaySound("WordStarredSuccess");
}

void Cell::ShowHint() {
  isShown = true;
  SetText();
  OnMoveToComplete();
}

void Cell::ShowExists() {
  if (letterGroup->parent() != object()) return;  // still on its way
  // An earlier shake is brought to its end first, so the new one does not start from a tile out of
  // place.
  Tween::CompleteAll(letterGroup, "exists");
  Tween::Shake(letterGroup, 10, 0.75f).SetName("exists");
  Tween::ShakeRotation(letterGroup, 10, 1).SetName("exists");
}

void Cell::SetText() {
  // LineWord::RevealLetters takes an active tile as the sign that a hint has shown this letter
  // already.
  letterGroup->SetActive(!letter.empty());
  letterText->SetText(letter);
}

void Cell::SetAndShowText() {
  isShown = true;
  SetText();
}

void Cell::MarkFound() {
  // A tint other than the default means the cell was given a colour of its own, which a complete
  // word must not paint over.
  const bool hasOwnColor = letterBackground->tint() != Color();
  if (!foundBackground || hasOwnColor) return;
  letterBackground->SetSprite(foundBackground);
  letterText->SetTint(foundColor);
}

// ---- looks ----

void Cell::SetScale(float newScale) {
  finalLetterScale = newScale;
  letterGroup->SetScale(newScale);
}

void Cell::ShowStarred() {
  // FlyOffCoin uses the coin without a check and relies on isStarred being set here only where
  // there is one.
  if (!starredCoinGroup) return;
  starredCoinGroup->SetActive(true);
  isStarred = true;
}

void Cell::HideStarred() {
  if (starredCoinGroup) starredCoinGroup->SetActive(false);
}

void Cell::ShowDynamicImage(const SpriteRef& sprite) {
  if (!sharedDynamicImage) return;
  sharedDynamicImage->SetSprite(sprite);
  sharedDynamicImage->object()->SetActive(true);
}

void Cell::HideDynamicImage() {
  if (sharedDynamicImage) sharedDynamicImage->object()->SetActive(false);
}

void Cell::SetNewBackgroundAndColor(const Color& bgColor) {
  letterBackground->SetSprite(uncoloredBackground);
  letterBackground->SetTint(bgColor);
  letterText->SetTint(bgColor.WithAlpha(1) * Color::Hex(0x282828));  // dark enough to be read on it
}

void Cell::SetPickerHintSpriteSwap(bool state) {
  if (auto* const button = Get<Button>()) button->SetInteractable(state);
}

// ---- taps ----

void Cell::TryDisplayWord() {
  if (WordRegion* const board = WordRegion::instance()) board->TryShowWordDefinition(this);
}
