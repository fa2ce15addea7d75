/*
 * Shows one slot of the board and animates the changes between empty, typed and confirmed. The
 * letter and its face are scaled together as one piece, and displayingLetter and typed_ remember
 * what is shown, so repeated calls with the same state do nothing. Setup must come first, as
 * DisplayLetter shows the letter stored there. A second, simpler tile at the end uncovers a
 * background behind a single letter.
 */
#include "games/phrases/screen/SWQAnswerTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/level/Phrases.h"

DESCRIBE(SWQAnswerTile, Component) {
  REQUIRED(myText, highlightBg, face, piece);
}

void SWQAnswerTile::Setup(char32_t letter, bool revealed) {
  piece->SetScale(revealed ? 1 : 0);
  // A gap is made transparent rather than inactive, so that it still takes its place in the row.
  if (letter == U' ') return GetOrAdd<FadeGroup>()->SetAlpha(0);
  myChar_ = letter;
  if (revealed) Show(letter, true);
}

void SWQAnswerTile::SetSide(float side) {
  // The text follows the tile at 64 percent of its side: a side of 100 gives a text size of 64.
  object()->SetSize({side, side});
  myText->SetSize(side * 0.64f);
}

void SWQAnswerTile::Show(char32_t letter, bool confirmed) {
  myText->SetText(Phrases::Text(letter));
  myText->SetTint(confirmed ? Color{0.35f, 0.2f, 0, 1} : Color{0.29f, 0.1f, 0.38f, 1});
  face->SetSprite(confirmed ? "ui/tiles/found" : "ui/tiles/revealed");
}

void SWQAnswerTile::PopIn() {
  // A shrink started by RemoveLetter may still be running; left alone, it would pull the piece
  // back to 0 and blank the new text when it ends.
  myTextTween.Kill();
  piece->SetScale(0);
  myTextTween = Tween::Scale(piece, 1, textTweenDuration).SetEase(Ease::kOutBack);
}

void SWQAnswerTile::DisplayLetter() {
  if (std::exchange(displayingLetter, true)) return;
  // The typed letter is forgotten, as the confirmed one replaces it.
  typed_ = 0;
  Show(myChar_, true);
  PopIn();
}

void SWQAnswerTile::DisplayUnconfirmedLetter(char32_t letter) {
  // Typing another letter into the same slot passes this test and pops in again; the same letter
  // does not.
  if (std::exchange(typed_, letter) == letter) return;
  Show(letter, false);
  PopIn();
}

void SWQAnswerTile::RemoveLetter() {
  // An empty slot gets this call on every board update and must not start a new shrink each time.
  if (!displayingLetter && !typed_) return;
  displayingLetter = false;
  typed_ = 0;
  myTextTween.Kill();
  // The text is cleared only at the end, so the letter stays readable while it shrinks.
  myTextTween =
      Tween::Scale(piece, 0, textTweenDuration).OnComplete(this, [this] { myText->SetText(""); });
}

void SWQAnswerTile::Highlight(bool isVisible) {
  highlightBg->object()->SetActive(isVisible);
}

// ---- a single letter ----

DESCRIBE(SWQGameplayTile, Component) {
  REQUIRED(revealedLetter, revealedTileBackground);
}

void SWQGameplayTile::InitTile(std::string_view letter) {
  revealedTileBackground->object()->SetActive(false);
  revealedLetter->SetText(letter);
}

void SWQGameplayTile::RevealLetter() {
  SceneObject* const ground = revealedTileBackground->object();
  // Starts transparent, so that the fade below has something to bring in.
  ground->GetOrAdd<FadeGroup>()->SetAlpha(0);
  ground->SetActive(true);
  ground->SetScale(0);
  Tween::Alpha(ground, 1, 0.2f);
  Tween::PunchScale(ground, {1, 1}, 0.4f);
}
