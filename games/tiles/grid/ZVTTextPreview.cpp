/*
 * Shows the letters of the path, colours them by the verdict and fades them out. The alpha of the
 * FadeGroup and isFading together tell whether the word still counts, and the line drawer asks for
 * that before it submits. tileStrings must be filled before SetIndexes runs, since the indexes are
 * looked up there. A hint outlives the fade, because OnFadedOut puts it back.
 */
#include "games/tiles/grid/ZVTTextPreview.h"

#include "app/NotificationCenter.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/grid/ZVTLineDrawer.h"
#include "games/tiles/tutorials/ZVTExtraWordFtuxWindow.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTTextPreview, Component) {
  REQUIRED(content, backgroundRT, textRT, text, reason);
  FIELDS(extraBackgroundWidth, submitButton, denyButton, useColors, answerColor, validColor,
         wrongColor, existColor, defaultColor, useSprites, answerSprite, validSprite, wrongSprite,
         existSprite, defaultSprite, answerTextColor);
}

void ZVTTextPreview::InitKestrelSingleton() {
  canvasGroup = content->GetOrAdd<FadeGroup>();
  backgroundImage = backgroundRT->GetBelow<Image>(true);
  if (submitButton)
    submitButton->Get<Button>()->clicked.Add(this, &ZVTTextPreview::OnClick_SubmitButton);
  if (denyButton) denyButton->Get<Button>()->clicked.Add(this, &ZVTTextPreview::OnClick_DenyButton);
}

void ZVTTextPreview::OnStart() {
  ClearText();
  canvasGroup->SetAlpha(0);
}

// ---- letters ----

void ZVTTextPreview::SetIndexes(const std::vector<int>& indexes) {
  std::string word;
  for (const int index : indexes) word += ToUpper(tileStrings[index]);
  // With the hint STAR, a path of S, T still shows STAR, while S, A shows SA. The path is in
  // capitals, so a hint has to be as well to match.
  SetText(isHintActive && hintLetters.starts_with(word) ? hintLetters : word);
  NotificationCenter::DefaultCenter()->PostNotification(this, ON_ZVT_DRAG_BEGIN);
}

// However long the word, the buttons beside it stay on the screen.
void ZVTTextPreview::SetText(std::string_view textStr) {
  text->SetText(textStr);
  const float wanted = text->wantedSize().x, room = object()->width() - extraBackgroundWidth;
  // In an object 450 wide with 50 extra, room is 400: a word that wants 500 is scaled to 0.8 on a
  // background of 450, and one that wants 200 keeps its size on 250.
  textRT->SetScale(wanted > room ? room / wanted : 1);
  backgroundRT->SetSize({std::min(wanted, room) + extraBackgroundWidth, backgroundRT->height()});
}

const std::string& ZVTTextPreview::GetText() const {
  return text->text();
}

void ZVTTextPreview::SetHint(std::string letters) {
  hintLetters = std::move(letters);
  isHintActive = true;
  SetText(hintLetters);
}

void ZVTTextPreview::ClearHint() {
  isHintActive = false;
  hintLetters.clear();
  ClearText();
}

// ---- showing ----

void ZVTTextPreview::SetActive(bool isActive, bool useButtons) {
  // Reads the text, so the word must be set before this call; an empty one keeps the content
  // hidden.
  content->SetActive(isActive && !GetText().empty());
  ShowButtons(isActive && useButtons);
}

void ZVTTextPreview::ShowButtons(bool shown) {
  for (SceneObject* const button : {submitButton.get(), denyButton.get()})
    if (button) button->SetActive(shown);
}

// A fade that is still in its delay has to end as well, or it would take the next word with it.
void ZVTTextPreview::FadeIn() {
  if (canvasGroup->alpha() == 1 && !isFading) return;
  isFading = false;
  Tween::KillAll(content, "fade");
  reason->object()->parent()->SetActive(false);
  SetDefaultColor();
  canvasGroup->SetAlpha(1);
}

void ZVTTextPreview::FadeOut() {
  ShowButtons(false);
  // The buttons go in any case, but the word stays while ShowingCurrentWordUI holds.
  if (canvasGroup->alpha() == 0 || ZVTExtraWordFtuxWindow::ShowingCurrentWordUI()) return;
  // Set before the tween starts, so that the word already counts as gone during the delay, when
  // alpha is still 1, and cannot be submitted twice.
  isFading = true;
  Tween::KillAll(content, "fade");
  Tween::Alpha(content, 0, 0.4f)
      .SetDelay(0.1f)
      .SetName("fade")
      .OnComplete(this, &ZVTTextPreview::OnFadedOut);
}

void ZVTTextPreview::OnFadedOut() {
  isFading = false;
  ClearText();
  if (!isHintActive) return;
  // The order matters: ClearText has emptied the label, and SetActive would hide the content
  // without these letters. The parameter is a copy, so passing the member itself is fine.
  SetHint(hintLetters);
  SetActive(true, false);
  FadeIn();
}

bool ZVTTextPreview::IsInvisibleOrFading() const {
  return canvasGroup->alpha() == 0 || isFading;
}

void ZVTTextPreview::SetLook(const Color& color, const SpriteRef& sprite) {
  if (useColors) backgroundImage->SetColor(color);
  if (useSprites) backgroundImage->SetSprite(sprite);
  // Takes back the tint of an earlier answer, which is why SetAnswerColor sets its own only after
  // SetLook.
  text->SetColor({});
}

void ZVTTextPreview::SetAnswerColor() {
  SetLook(answerColor, answerSprite);
  text->SetColor(answerTextColor);
}

void ZVTTextPreview::SetWrongColor() {
  SetLook(wrongColor, wrongSprite);
  // Ends a shake that is still running, so that the next one starts from the resting place and the
  // background does not drift.
  Tween::CompleteAll(backgroundRT);
  Tween::PunchPosition(backgroundRT, {22, 0}, 0.35f, 4);
}

void ZVTTextPreview::Explain(std::string_view why) {
  SceneObject* const note = reason->object()->parent();
  reason->SetText(why);
  note->SetActive(true);
  Tween::Alpha(note, 1, 0.2f).From(0.f).SetDelay(0.4f);  // when the word has faded
  // Counted from the call: 0.4 s of delay and 0.2 s of fading in leave the note fully visible for
  // 1.8 s.
  After(2.4f, "reason", {this, [note] { note->SetActive(false); }});
}

// ---- the buttons ----

void ZVTTextPreview::OnClick_SubmitButton() {
  // A tapped word ends through EndDrag just as a dragged one does, although no drag took place.
  if (auto* const drawer = ZVTLineDrawer::Instance()) drawer->EndDrag(true);
}

void ZVTTextPreview::OnClick_DenyButton() {
  if (auto* const drawer = ZVTLineDrawer::Instance()) drawer->EndDrag(false);
}

}  // namespace KVQ::Tilewhirl
