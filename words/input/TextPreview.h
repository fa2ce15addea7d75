#pragma once
// The pill above the letter wheel that shows the word under the finger. The swipe fills it, the
// board's verdict colours and moves it, and after each word it fades away. Found letters fly out of
// it. One stands in each game scene.

#include "engine/ui/Sprites.h"
#include "ui/stage/OneInScene.h"

#include <string>
#include <string_view>
#include <vector>

class TextPreview : public OneInScene<TextPreview> {
 public:
  // Posted without data: a drag begins (by the LineDrawer), the pill appears, leaves, and is gone.
  // Appearing is told again with each letter.
  static constexpr std::string_view ON_DRAG_BEGIN = "OnDragBegin";
  static constexpr std::string_view ON_FADE_OUT_BEGIN = "OnFadeOutBegin";
  static constexpr std::string_view ON_FADE_OUT_COMPLETE = "OnFadeOutComplete";
  static constexpr std::string_view ON_FADE_IN_BEGIN = "OnFadeInBegin";

  std::vector<std::string> tileStrings;  // the wheel's letters, by slot; set by the wheel
  void SetIndexes(const std::vector<int>& slots);
  void SetText(std::string_view word);
  const std::string& GetText() const;
  void ClearText() { SetText(""); }

  // Never shows without a text. The buttons submit or drop the word; swiping needs neither.
  void SetActive(bool isActive, bool useButtons);
  void FadeIn();  // at once, also in the middle of fading out
  void FadeOut();
  bool IsInvisibleOrFading() const;

  // ---- the verdict on the word ----
  void SetAnswerColor();
  void SetValidColor();  // an extra word
  void SetWrongColor();
  void SetExistColor();  // found before
  void SetDefaultColor() { SetLook(defaultColor, defaultSprite, textColor); }

  Ref<SceneObject> content;       // what fades and moves
  Ref<SceneObject> backgroundRT;  // grows with the word
  Ref<Label> text;
  Ref<SceneObject> submitButton, denyButton;  // may be missing
  float extraBackgroundWidth = 50;

  // What a verdict changes of the background.
  bool useColors = false, useSprites = false;
  Color answerColor, validColor, wrongColor, existColor, defaultColor;
  SpriteRef answerSprite, validSprite, wrongSprite, existSprite, defaultSprite;
  Color textColor, answerTextColor;  // the latter on the answer's background alone

  void OnClick_SubmitButton();
  void OnClick_DenyButton();
  void OnLevelComplete() { SetActive(false, false); }

  void OnCreated() override;
  void OnStart() override;

 private:
  void SetLook(const Color& color, const SpriteRef& sprite, const Color& letters);

  Ref<FadeGroup> canvasGroup;
  Ref<Image> backgroundImage;
  bool isFading = false;
};
