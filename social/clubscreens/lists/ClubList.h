#pragma once
// What the lists of clubs and of members share: rows from the shelf "Leagues" in a scroll view,
// and the scene's sign that they are being filled.

#include "common/lists/UIListViewController.h"

#include <string_view>

namespace KVQ::Social::Leagues {

class ClubList : public UIListViewController {
 public:
  ScrollView* GridScrollRect() const;

  void OnCreated() override;

 protected:
  SceneObject* RowMoldkit(std::string_view name);  // loaded once
  void ScrollToTop() const;
  void Fill(size_t rows);  // anew, also when it is in the midst of that

  template <class T>
  T& RowAt(int index) const {
    return *memberGridItems[index]->template Get<T>();
  }

 private:
  SceneObject* moldkit_ = nullptr;
};

}  // namespace KVQ::Social::Leagues
