#pragma once
// A letter on the pet-rescue board: plain or selected, in a crate, under a web or on a balloon.
// Those three are kept in its row of the column's record, so they fall with it and are saved.

#include "engine/draw/Sprite.h"
#include "engine/scene/tweens/Tween.h"
#include "games/rescue/tiles/PWQGameTile.h"

namespace Pawlexa {

class ColData;

// Has neither a look nor a rule yet.
class PWQButterfly : public Component {};

class PWQLetterTile : public PWQGameTile {
 public:
  using Font = Color;  // the game has one typeface: a tile's fonts differ in their ink

  Ref<SceneObject> GraphicsObject;  // all that is seen; lifted while selected
  Ref<SceneObject> containerNormal, containerBalloon, balloonCanvasGroup;
  Ref<Label> myText, balloonText;
  Ref<Image> backgroundImage, overlayImage, crate, spiderWeb, balloon, balloonImageSelected;
  Ref<Particles> particle;
  SpriteRef normalSpriteRegular, normalSpritePressed;
  Font normalFontRegular, normalFontPressed;
  Ref<PWQButterfly> attachedButterfly;

  bool Selected = false;

  bool HasCrate() const;
  bool HasSpiderWeb() const;
  bool HasBalloon() const;
  bool HasButterfly() const;
  void SetHasCrate(bool has);
  void SetHasSpiderWeb(bool has);
  void SetHasBalloon(bool has);
  void SetHasButterfly(bool has);  // Nothing calls this yet.
  bool IsSelectable() const { return !HasCrate() && !HasSpiderWeb(); }
  // Nothing calls this yet.
  bool IsSpecialTile() const { return !IsSelectable() || HasBalloon() || HasButterfly(); }
  // Nothing calls this yet.
  bool HasButterflyUnselected() const { return HasButterfly() && !Selected; }

  void SetLetter(char letter) override;
  void SetDimension(float width, float height) override;
  void HideTile() override;
  void OnClick();

  // ---- its look alone ----
  void ShowLetter(char letter);
  void ToggleSelection(bool isSelected);
  void OverrideSort(bool overrideSort);
  void Shake();
  void SwapChar(char newChar);
  void SwapSprite(SpriteRef newSprite, Font newFont, bool dontAnimate);
  void ToggleOverlay(bool isVisible, float animDuration, float overlayAlpha);
  void ToggleCrate(bool state);
  void ToggleSpiderWeb(bool state);
  void ToggleBalloon(bool state);
  void SpawnBalloon(SceneObject* parent) const;  // Nothing calls this yet.

 private:
  ColData& data() const;

  Tween letterSwapSeq, overlaySeq;
  std::optional<float> heightToFontSizeFactor;
};

}  // namespace Pawlexa
