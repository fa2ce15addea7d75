/*
 * Edits one column of the level that PWQLevelEditorUI holds. The panel shares that column's data
 * with its controls, so a change is made in the edited level itself and not in a copy. A control
 * checks what was typed or clicked and passes it as text to ModifyColValue, which changes the
 * data, keeps the level's pet total in step and has the differences from the stored level worked
 * out again. The board shows a change only after TestLevel, which runs when a column is deleted,
 * or on closing if the toggle is on.
 */
#include "games/rescue/editor/PWQLEColInformation.h"

#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/editor/PWQLevelEditorUI.h"

#include <algorithm>

namespace Pawlexa::LevelEditor {

using enum ColOptionType;

DESCRIBE(PWQLEColOption, Component) {
  FIELDS(myType, myInputField, curValue, hasPetButton, petImage, noPetSprite, petSprite);
}
DESCRIBE(PWQLEColInformation, Component) {
  REQUIRED(myText, reloadToggle);
  FIELDS(myOptions);
  FUNCTIONS(Close);
}

// Limits both the number of letters and the height that can be typed.
static constexpr int kTallestByHand = 11;

// ---- the panel ----

void PWQLEColInformation::SetMyCol(const PWQGameColumn* row) {
  // The column's Id serves as its index in the edited level, so the two must agree; at() throws
  // when there is no such column.
  myRow = PWQLevelEditorUI::Instance()->curData->colData.at(row->Id());
  object()->SetActive(true);
  Init();
}

void PWQLEColInformation::Init() {
  myText->SetText(GetColInformation());
  for (const auto& each : myOptions) each->Init(myRow, this);
}

std::string PWQLEColInformation::GetColInformation() const {
  return Concat("character to add a random letter is -\n\n max letters: ", myRow->maxHeight,
                "\n initial letters: ", myRow->letters,
                "\n initial pet? : ", TrueOrFalse(myRow->initialPet));
}

// The one place where the controls change a column. The text must already be checked, as
// CheckValue does for typed values.
void PWQLEColInformation::ModifyColValue(ColOptionType type, const std::string& newValue,
                                         ColData& data) {
  PWQLevelEditorUI& editor = *PWQLevelEditorUI::Instance();
  PWQLevelData& level = *editor.curData;
  const bool hadPet = data.initialPet;
  if (type == InitialLetters) data.letters = data.letterData = ToLower(newValue);
  if (type == MaxLetters) FromText(newValue, data.maxHeight);
  // DeleteMe sends a text other than "True", so a column loses its pet before it is removed and
  // the total below comes out right.
  if (type == HasPet || type == DeleteCol) data.SetPet(newValue == "True");
  // The difference of two bools: 1 for a pet added, -1 for one taken away, 0 for no change.
  level.totalInitialPets += data.initialPet - hadPet;
  // Makes room for whichever is longer: height 3 with 5 fixed letters gives 5.
  data.FitFlags(std::max(data.maxHeight, int(data.letters.size())));
  myText->SetText(GetColInformation());
  editor.CheckDiff();
  if (type != DeleteCol) return;

  // Compared by address, since two columns may hold equal values. The data outlives this, as the
  // panel and its controls share its ownership.
  std::erase_if(level.colData, [&](const auto& column) { return column.get() == &data; });
  // Closes the gap in the Ids, which are used as indexes; it must come before the board is built
  // again.
  level.RenumberColumns();
  object()->SetActive(false);
  editor.TestLevel();
}

void PWQLEColInformation::Close() {
  object()->SetActive(false);
  if (reloadToggle->on()) PWQLevelEditorUI::Instance()->TestLevel();
}

// ---- one of its controls ----

void PWQLEColOption::Init(std::shared_ptr<ColData> myData, PWQLEColInformation* parent) {
  data = std::move(myData);
  infoParent = parent;
  if (myInputField) myInputField->ended.Set(this, &PWQLEColOption::CheckValue);
  if (hasPetButton) hasPetButton->clicked.Set(this, &PWQLEColOption::SetPet);
  if (myType == DeleteCol) Get<Button>()->clicked.Set(this, &PWQLEColOption::DeleteMe);
  ShowValue();
}

void PWQLEColOption::ShowValue() {
  // The pet control and the delete control both fall through to the pet flag.
  const std::string value = myType == InitialLetters ? data->letters
                            : myType == MaxLetters   ? ToText(data->maxHeight)
                                                     : TrueOrFalse(data->initialPet);
  if (curValue) curValue->SetText(value);
  if (myInputField) myInputField->SetText(value);
  if (petImage) petImage->SetSprite(data->initialPet ? petSprite : noPetSprite);
}

void PWQLEColOption::SetPet() {
  infoParent->ModifyColValue(myType, TrueOrFalse(!data->initialPet), *data);
  ShowValue();
}

// Capitals pass, as the letters are stored in lower case, and so does an empty text, which leaves
// the column with no fixed letters.
bool PWQLEColOption::OnlyValidLetters(std::string_view inputWord) {
  return std::ranges::all_of(ToLower(inputWord),
                             [](char c) { return IsBoardLetter(c) || c == '-'; });
}

// Takes up to 11 letters, or a whole height from 1 to 11. Anything else leaves the data as it was,
// with the refused text still in the field. The number read here is just for the check;
// ModifyColValue reads the text again.
void PWQLEColOption::CheckValue(const std::string& newVal) {
  int height = 0;
  const bool valid = myType == InitialLetters
                         ? OnlyValidLetters(newVal) && newVal.size() <= kTallestByHand
                         : FromText(newVal, height) && height >= 1 && height <= kTallestByHand;
  if (valid) {
    infoParent->ModifyColValue(myType, newVal, *data);
    ShowValue();
  }
  SceneObject* const field = myInputField->object();
  // The colour is reached after 0.1 seconds, and the way back to white begins at 0.11, so the two
  // tints never overlap.
  Sequence(this)
      .Append(Tween::Tint(field, Color::Hex(valid ? 0x3fd06a : 0xf0504d), 0.1f))
      .Insert(0.11f, Tween::Tint(field, Color::Hex(0xffffff), 0.2f));
}

void PWQLEColOption::DeleteMe() {
  infoParent->ModifyColValue(DeleteCol, "DEAD", *data);
}

}  // namespace Pawlexa::LevelEditor
