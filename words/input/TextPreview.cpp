/*
 * SetIndexes spells the word from tileStrings, and the text it leaves is what the LineDrawer
 * submits. The alpha of canvasGroup and isFading together tell whether a word is up: FadeIn and
 * FadeOut change them and post it, and IsInvisibleOrFading reads them so that a finished word is
 * not handled twice. The verdict methods change the look and give the background a push of its
 * own; FadeIn undoes both, ready for the next letter.
 */
#include "words/input/TextPreview.h"

#include "app/NotificationCenter.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "words/flow/MainController.h"
#include "words/input/LineDrawer.h"
#include "words/streak/WordStreak.h"

DESCRIBE(TextPreview, Component) {
  REQUIRED(content, backgroundRT, text);
  FIELDS(submitButton, denyButton, extraBackgroundWidth, useColors, useSprites, answerColor,
         validColor, wrongColor, existColor, defaultColor, answerSprite, validSprite, wrongSprite,
         existSprite, defaultSprite, textColor, answerTextColor);
}

static const StagePart textPreviewPart(kWordGames, StagePart::Preview, 0, "words/input/Preview");

static void Post(std::string_view name) {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, name);
}

void TextPreview::OnCreated() {
  OneInScene::OnCreated();
  canvasGroup = content->GetOrAdd<FadeGroup>();
  backgroundImage = backgroundRT->GetBelow<Image>();
  const auto wire = [this](SceneObject* button, void (TextPreview::*click)()) {
    if (button) button->GetOrAdd<Button>()->clicked.Add(this, click);
  };
  wire(submitButton, &TextPreview::OnClick_SubmitButton);
  wire(denyButton, &TextPreview::OnClick_DenyButton);
}

void TextPreview::OnStart() {
  ClearText();
  canvasGroup->SetAlpha(0);
  canvasGroup->SetBlocksInput(false);
  if (MainController* const flow = MainController::instance())
    flow->onBeforeLevelComplete.Add(this, &TextPreview::OnLevelComplete);
}

// ---- the word ----

void TextPreview::SetIndexes(const std::vector<int>& slots) {
  std::string word;
  for (const int slot : slots) word += tileStrings.at(static_cast<size_t>(slot));
  SetText(ToUpper(word));
  // Measured after SetText, so that the width fits the new word: a text 120 wide gives 170 with
  // the default extra of 50.
  backgroundRT->SetSize({text->wantedSize().x + extraBackgroundWidth, backgroundRT->height()});
}

void TextPreview::SetText(std::string_view word) {
  text->SetText(word);
}

const std::string& TextPreview::GetText() const {
  return text->text();
}

void TextPreview::SetActive(bool isActive, bool useButtons) {
  content->SetActive(isActive && !GetText().empty());
  for (SceneObject* const button : {submitButton.get(), denyButton.get()})
    if (button) button->SetActive(isActive && useButtons);
}

// ---- coming and going ----

void TextPreview::FadeIn() {
  isFading = false;
  // The fade has to stop first: left running, it would pale the new word and clear its text at the
  // end.
  Tween::KillAll(content);
  Tween::CompleteAll(backgroundRT);  // back to its place
  SetDefaultColor();
  canvasGroup->SetAlpha(1);
  canvasGroup->SetBlocksInput(true);
  Post(ON_FADE_IN_BEGIN);
}

void TextPreview::FadeOut() {
  // There is nothing to fade, yet both messages go out, so that whoever waits for the end is not
  // left waiting.
  if (canvasGroup->alpha() == 0) {
    Post(ON_FADE_OUT_BEGIN);
    Post(ON_FADE_OUT_COMPLETE);
    return;
  }
  isFading = true;
  canvasGroup->SetBlocksInput(false);
  Post(ON_FADE_OUT_BEGIN);
  // In a streak the praise for it comes next, and soon. Late to pale, so that the verdict is seen.
  const float seconds = WordStreak::CurrentStreak() > 1 ? 0.1f : 0.4f;
  // With the delay the pill is gone after 0.5 seconds, or 0.2 in a streak. The text is cleared
  // after the last message, not before, so the word still stands when that is posted.
  Tween::Alpha(content, 0, seconds).SetDelay(0.1f).SetEase(Ease::kInQuad).OnComplete(this, [this] {
    isFading = false;
    Post(ON_FADE_OUT_COMPLETE);
    ClearText();
  });
}

bool TextPreview::IsInvisibleOrFading() const {
  // Alpha alone would not do: in the first 0.1 seconds of a fade it is still 1.
  return canvasGroup->alpha() == 0 || isFading;
}

// ---- the verdict ----

void TextPreview::SetLook(const Color& color, const SpriteRef& sprite, const Color& letters) {
  // With both switches off, as they are by default, a verdict shows in the letters' colour and the
  // push alone.
  if (useColors) backgroundImage->SetColor(color);
  if (useSprites) backgroundImage->SetSprite(sprite);
  text->SetColor(letters);
}

void TextPreview::SetAnswerColor() {
  SetLook(answerColor, answerSprite, answerTextColor);
  Tween::PunchScale(backgroundRT, {0.16f, 0.16f}, 0.35f, 1);
}

void TextPreview::SetValidColor() {
  SetLook(validColor, validSprite, textColor);
  Tween::PunchPosition(backgroundRT, {0, 30}, 0.35f, 1);
}

void TextPreview::SetWrongColor() {
  SetLook(wrongColor, wrongSprite, textColor);
  Tween::PunchPosition(backgroundRT, {28, 0}, 0.4f, 5);
}

void TextPreview::SetExistColor() {
  SetLook(existColor, existSprite, textColor);
  Tween::PunchPosition(backgroundRT, {0, -14}, 0.35f, 3);
}

// ---- the buttons ----

void TextPreview::OnClick_SubmitButton() {
  LineDrawer* const line = LineDrawer::instance();
  // EndDrag ends the drag and may take one more letter before it looks at the pill, so the check
  // has to come first here.
  if (line && !IsInvisibleOrFading()) line->EndDrag(true);
}

void TextPreview::OnClick_DenyButton() {
  LineDrawer* const line = LineDrawer::instance();
  if (line && !IsInvisibleOrFading()) line->EndDrag(false);
}
