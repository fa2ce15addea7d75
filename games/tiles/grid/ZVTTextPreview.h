#pragma once
// The word of the path, above the grid. It takes the colour of the verdict and fades, and has the
// two buttons that submit or discard a word that was tapped together.

#include "app/KestrelSingleton.h"
#include "engine/ui/Sprites.h"

#include <string>
#include <vector>

namespace KVQ::Tilewhirl {

class ZVTTextPreview : public KestrelSingleton<ZVTTextPreview> {
 public:
  static constexpr std::string_view ON_ZVT_DRAG_BEGIN = "OnZvtDragBegin";  // at each change

  Ref<SceneObject> content, backgroundRT, textRT;
  Ref<Label> text;
  float extraBackgroundWidth = 50;
  Ref<SceneObject> submitButton, denyButton;  // may be missing
  bool useColors = false, useSprites = false;
  Color answerColor, validColor, wrongColor, existColor, defaultColor;
  SpriteRef answerSprite, validSprite, wrongSprite, existSprite, defaultSprite;
  Color answerTextColor;  // else the letters are white
  Ref<Label> reason;      // its parent is the note that shows it

  std::vector<std::string> tileStrings;  // by index of the tile

  // ---- letters ----
  void SetIndexes(const std::vector<int>& indexes);
  void SetText(std::string_view textStr);
  const std::string& GetText() const;
  void ClearText() { SetText(""); }
  void SetHint(std::string letters);  // they stay while the path spells their beginning
  void ClearHint();                   // Nothing calls this yet.

  // ---- showing ----
  void SetActive(bool isActive, bool useButtons);
  void FadeIn();
  void FadeOut();
  bool IsInvisibleOrFading() const;
  void SetAnswerColor();
  void SetValidColor() { SetLook(validColor, validSprite); }
  void SetWrongColor();
  void SetExistColor() { SetLook(existColor, existSprite); }
  void SetDefaultColor() { SetLook(defaultColor, defaultSprite); }
  void Explain(std::string_view why);  // why the word was not taken; gone with the next one

  void OnClick_SubmitButton();
  void OnClick_DenyButton();
  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void SetLook(const Color& color, const SpriteRef& sprite);
  void ShowButtons(bool shown);
  void OnFadedOut();

  Ref<FadeGroup> canvasGroup;
  Ref<Image> backgroundImage;
  bool isFading = false, isHintActive = false;
  std::string hintLetters;
};

}  // namespace KVQ::Tilewhirl
