#pragma once
// The level editor's panel for one column, and its controls: fixed letters, height, pet, delete.

#include "engine/data/Names.h"
#include "engine/draw/Sprite.h"
#include "games/rescue/board/PWQGameColumn.h"

namespace Pawlexa::LevelEditor {

enum class ColOptionType { InitialLetters, MaxLetters, HasPet, DeleteCol };

inline const char* TrueOrFalse(bool value) {
  return value ? "True" : "False";
}

class PWQLEColInformation;

class PWQLEColOption : public Component {
 public:
  ColOptionType myType{};
  Ref<TextField> myInputField;  // each has what its type needs
  Ref<Label> curValue;
  Ref<Button> hasPetButton;
  Ref<Image> petImage;
  SpriteRef noPetSprite, petSprite;

  void Init(std::shared_ptr<ColData> myData, PWQLEColInformation* parent);
  void SetPet();
  void CheckValue(const std::string& newVal);
  static bool OnlyValidLetters(std::string_view inputWord);
  void DeleteMe();

 private:
  void ShowValue();

  PWQLEColInformation* infoParent = nullptr;
  std::shared_ptr<ColData> data;
};

class PWQLEColInformation : public Component {
 public:
  Ref<Label> myText;
  std::vector<Ref<PWQLEColOption>> myOptions;
  Ref<Toggle> reloadToggle;  // builds the level anew when the panel closes

  void SetMyCol(const PWQGameColumn* row);
  void Init();
  std::string GetColInformation() const;
  void ModifyColValue(ColOptionType type, const std::string& newValue, ColData& data);
  void Close();

 private:
  std::shared_ptr<ColData> myRow;  // in the edited level
};

}  // namespace Pawlexa::LevelEditor

ENUM_NAMES(Pawlexa::LevelEditor::ColOptionType, InitialLetters, MaxLetters, HasPet, DeleteCol)
