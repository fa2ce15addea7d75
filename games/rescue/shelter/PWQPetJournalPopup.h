#pragma once
// Every pet of the catalogue, with how many of it were rescued; those never met are shadows. It
// opens as a flyout, over whatever is shown.

#include "engine/scene/Component.h"
#include "engine/ui/controls/RecyclingList.h"

namespace Pawlexa {

class PWQPetJournalPopup : public Component {
 public:
  static void Show();
  static std::string ButtonText();

  Ref<RecyclingList> list;
  Ref<Button> buttonClose;
  Ref<Label> labelSubtitle;

  void Initialize();
  void CloseWindow();

  void OnStart() override;
};

// Its children are entries, side by side.
class PWQPetJournalRow : public Component, public ListRow {
 public:
  void ScrollCellIndex(int index) override;
};

}  // namespace Pawlexa
