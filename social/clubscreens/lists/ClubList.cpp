/*
 * Gives the lists their common handling of rows, scrolling and the loading sign. A list loads its
 * row once and calls Fill with the number of rows it wants.
 */
#include "social/clubscreens/lists/ClubList.h"

#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

namespace KVQ::Social::Leagues {

DESCRIBE(ClubList, UIListViewController) {}

void ClubList::OnCreated() {
  // Without an owner, so that a list which goes with its window takes the sign along.
  OnToggleLoadingUI.Add([](bool busy) {
    if (auto* const scene = LeaguesUIManager::Instance()) scene->ToggleLoadingPopup(busy);
  });
}

ScrollView* ClubList::GridScrollRect() const {
  return gridRootTransform->GetAbove<ScrollView>();
}

SceneObject* ClubList::RowMoldkit(std::string_view name) {
  // The name counts only until a load succeeds; afterwards the kept row is returned whatever is
  // asked for.
  if (!moldkit_) moldkit_ = MoldkitLoader::LoadMoldkit("Leagues", name);
  return moldkit_;
}

void ClubList::ScrollToTop() const {
  GridScrollRect()->SetOffset({});
}

void ClubList::Fill(size_t rows) {
  // Steps of an earlier fill must end before the total changes beneath them.
  StopSteplines();
  curr_total = static_cast<int>(rows);
  UpdateMembersGrid();
}

}  // namespace KVQ::Social::Leagues
