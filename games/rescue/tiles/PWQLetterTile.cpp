/*
 * Draws a letter tile and keeps its covers in step with the column's record. The SetHas methods
 * write the record and then call the matching Toggle, which changes the look alone; the Has
 * methods read the record back by the tile's current row. Taps go to PWQGameUIController, which
 * gets the tile itself. Selection and overlay each keep their running animation in a member, so
 * that a new one can end it first.
 */
#include "games/rescue/tiles/PWQLetterTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/rescue/board/PWQGameUIController.h"

#include <cmath>

namespace Pawlexa {

DESCRIBE(PWQButterfly, Component) {}
DESCRIBE(PWQLetterTile, PWQGameTile) {
  REQUIRED(GraphicsObject, containerNormal, containerBalloon, balloonCanvasGroup, myText,
           balloonText, backgroundImage, overlayImage, crate, spiderWeb, balloon,
           balloonImageSelected, particle);
  FIELDS(normalSpriteRegular, normalSpritePressed, normalFontRegular, normalFontPressed);
  FUNCTIONS(OnClick);
}

static constexpr int kLiftedOrder = 2;  // over its neighbours, under every window

static Tween Fade(const Component* graphic, float to, float seconds) {
  return Tween::Alpha(graphic->object(), to, seconds).SetEase(Ease::kLinear);
}

// ---- what its row says ----

ColData& PWQLetterTile::data() const {
  // Needs a column, so the covers can be neither read nor set before Init or InitBottom.
  return *Column()->myData;
}

bool PWQLetterTile::HasCrate() const {
  // The row is looked up at each call, since it changes when tiles below leave.
  return data().IsTileCrate(RowIndex());
}

bool PWQLetterTile::HasSpiderWeb() const {
  return data().IsTileSpiderweb(RowIndex());
}

bool PWQLetterTile::HasBalloon() const {
  return data().IsTileBalloon(RowIndex());
}

bool PWQLetterTile::HasButterfly() const {
  return data().IsTileButterfly(RowIndex());
}

void PWQLetterTile::SetHasCrate(bool has) {
  // The record comes first: whatever the fade is doing, HasCrate answers with the new state from
  // here on.
  data().SetTileCrate(RowIndex(), has);
  ToggleCrate(has);
}

void PWQLetterTile::SetHasSpiderWeb(bool has) {
  data().SetTileSpiderweb(RowIndex(), has);
  ToggleSpiderWeb(has);
}

void PWQLetterTile::SetHasBalloon(bool has) {
  data().SetTileBalloon(RowIndex(), has);
  ToggleBalloon(has);
}

void PWQLetterTile::SetHasButterfly(bool has) {
  data().SetTileButterfly(RowIndex(), has);
}

// ---- letter and size ----

void PWQLetterTile::SetLetter(char letter) {
  // The character is kept even when it is no board letter; the tile then just looks blank.
  character_ = letter;
  ShowLetter(IsBoardLetter(letter) ? letter : ' ');
}

void PWQLetterTile::ShowLetter(char letter) {
  const std::string shown = ToUpper(std::string(1, letter));
  // Both labels get the letter, so it is right whichever container is on, also after a balloon has
  // gone.
  myText->SetText(shown);
  balloonText->SetText(shown);
}

void PWQLetterTile::SwapChar(char newChar) {
  // The new letter counts at once, while the label still shows the old one until it has shrunk to
  // nothing after 0.2 s. SetLetter then changes the text unseen, and the label grows back.
  character_ = newChar;
  SceneObject* const label = (HasBalloon() ? balloonText : myText)->object();
  Sequence(this)
      .Append(Tween::Scale(label, 0, 0.2f))
      .Call([this, newChar] { SetLetter(newChar); })
      .Append(Tween::Scale(label, 1, 0.2f));
}

void PWQLetterTile::SetDimension(float width, float height) {
  // Measured once, and before the base class resizes the tile. A text size of 60 on a tile 120
  // high gives 0.5; at a height of 90 the text becomes 45 and the balloon's 40.5.
  if (!heightToFontSizeFactor) heightToFontSizeFactor = myText->size() / object()->height();
  PWQGameTile::SetDimension(width, height);
  myText->SetSize(std::trunc(*heightToFontSizeFactor * height));
  balloonText->SetSize(myText->size() * 0.9f);
}

void PWQLetterTile::OnClick() {
  // A tile that has left its column is still seen while it fades, but has row -1 and ignores taps.
  if (RowIndex() >= 0) PWQGameUIController::Instance()->ClickTile(this);
}

void PWQLetterTile::HideTile() {
  // The tile leaves the column at once, so the board need not wait for the 0.2 s of fading. This
  // replaces the base method, which would switch the tile off before anything could be seen.
  Column()->RemoveTile(this);
  // The sparks outlive the tile, and do not fade with it.
  particle->object()->SetParent(Column()->object());
  particle->object()->DestroyAfter(1.5f);
  particle->Play();
  GetOrAdd<FadeGroup>()->SetBlocksInput(false);
  Tween::Scale(object(), 1.15f, 0.2f).SetEase(Ease::kOutCubic);
  Tween::Alpha(object(), 0, 0.2f).OnComplete(this, [this] { object()->SetActive(false); });
}

// ---- selection ----

void PWQLetterTile::ToggleSelection(bool isSelected) {
  if (!HasBalloon()) {
    return SwapSprite(isSelected ? normalSpritePressed : normalSpriteRegular,
                      isSelected ? normalFontPressed : normalFontRegular, false);
  }
  // A running swap is finished first: its last step switches an image off, and that could be the
  // one about to come in.
  letterSwapSeq.Complete();
  Image* const outgoing = isSelected ? balloon : balloonImageSelected;
  Image* const incoming = isSelected ? balloonImageSelected : balloon;
  // The incoming image lies behind the outgoing one and shows through as that fades.
  incoming->object()->MoveToBack();
  outgoing->SetAlpha(1);
  incoming->SetAlpha(0);
  outgoing->SetEnabled(true);
  incoming->SetEnabled(true);
  SceneObject* const label = balloonText->object();
  // The two fades run together for 0.12 s; meanwhile the label darkens for the first 0.06 s and
  // clears again in the second.
  letterSwapSeq = Sequence(this)
                      .Append(Fade(outgoing, 0, 0.12f))
                      .Join(Fade(incoming, 1, 0.12f))
                      .Insert(0, Tween::Tint(label, {0.7f, 0.7f, 0.7f, 0.8f}, 0.06f))
                      .Insert(0.06f, Tween::Tint(label, {1, 1, 1, 1}, 0.06f))
                      .Call([outgoing] { outgoing->SetEnabled(false); });
}

void PWQLetterTile::SwapSprite(SpriteRef newSprite, Font newFont, bool dontAnimate) {
  letterSwapSeq.Complete();
  const auto swap = [this, newSprite, newFont] {
    backgroundImage->SetSprite(newSprite);
    // The ink changes but the label's present alpha stays, else the text would jump to full
    // strength in the middle of the fade.
    myText->SetColor(newFont.WithAlpha(myText->alpha()));
  };
  if (dontAnimate) return swap();
  // Both parts dim to 0.75, change at 0.12 s and are back at full strength at 0.24 s, which
  // softens the change of sprite.
  letterSwapSeq = Sequence(this)
                      .Append(Fade(backgroundImage, 0.75f, 0.12f))
                      .Join(Fade(myText, 0.75f, 0.12f))
                      .Call(swap)
                      .Append(Fade(backgroundImage, 1, 0.12f))
                      .Join(Fade(myText, 1, 0.12f));
}

void PWQLetterTile::OverrideSort(bool overrideSort) {
  GraphicsObject->GetOrAdd<Canvas>()->SetOrder(overrideSort ? kLiftedOrder : 0);
}

// Only its graphics, so that a fall at the same time still ends in its slot.
void PWQLetterTile::Shake() {
  // The last shake is finished first, so that a new one does not start from a shifted place.
  Tween::CompleteAll(GraphicsObject, "shake");
  Tween::Shake(GraphicsObject, 5, 0.5f).SetName("shake");
}

// ---- covers ----

void PWQLetterTile::ToggleOverlay(bool isVisible, float animDuration, float overlayAlpha) {
  SceneObject* const overlay = overlayImage->object();
  if (overlay->active() == isVisible) return;
  overlaySeq.Kill();
  if (animDuration <= 0) return overlay->SetActive(isVisible);
  // An inactive overlay could not show its fade, so it is active for the whole of it and goes off
  // only at the end.
  overlay->SetActive(true);
  overlaySeq = Fade(overlayImage, isVisible ? overlayAlpha : 0, animDuration)
                   .OnComplete(this, [overlay, isVisible] { overlay->SetActive(isVisible); });
}

static void ToggleCover(Image* cover, bool state, float opacity) {
  // A cover is enabled before it fades in and disabled after it has faded out. One that is already
  // off and should stay off needs no tween.
  if (state) cover->SetEnabled(true);
  if (!cover->enabled()) return;
  // Also stops the end of an earlier fade from switching off a cover that has just come back.
  Tween::KillAll(cover->object());
  Tween::Alpha(cover->object(), state ? opacity : 0, 0.3f).OnComplete(cover, [cover, state] {
    cover->SetEnabled(state);
  });
}

void PWQLetterTile::ToggleCrate(bool state) {
  ToggleCover(crate, state, 1);
}

void PWQLetterTile::ToggleSpiderWeb(bool state) {
  ToggleCover(spiderWeb, state, 0.5f);
}

void PWQLetterTile::ToggleBalloon(bool state) {
  // A tile without a balloon returns here, so its plain container is left alone.
  if (!state && !containerBalloon->active()) return;
  containerBalloon->SetActive(state);
  containerNormal->SetActive(!state);
  Tween::KillAll(balloonCanvasGroup);
  Tween::Alpha(balloonCanvasGroup, state ? 1 : 0, 0.3f);
}

void PWQLetterTile::SpawnBalloon(SceneObject* parent) const {
  if (HasBalloon()) SceneObject::Copy(balloon->object(), containerBalloon)->SetParent(parent);
}

}  // namespace Pawlexa
