#pragma once
// Thousands of rows in a scroll view, with objects for those on the screen only: a row that leaves
// at one end comes in again at the other. It stands on the object of the ScrollView or below it,
// and runs the way that scrolls. All rows are as long as their template.

#include "engine/scene/Component.h"

#include <vector>

// On the root object of a row, any number of components may be one.
class ListRow {
 public:
  // Shows the entry of that number, from 0. Comes before the row's OnStart, and again with another
  // number whenever the row is used anew.
  virtual void ScrollCellIndex(int index) = 0;

 protected:
  ~ListRow() = default;
};

class RecyclingList : public Component {
 public:
  // Set before the first entries are shown.
  SceneObject* row = nullptr;  // the template
  float spacing = 0;

  int count() const { return count_; }
  // The list stays where it is, as far as it is long enough; all rows on the screen show their
  // entry anew.
  void SetCount(int count);
  void Refresh();  // the entries themselves changed

  void JumpTo(int index, float seconds = 0);  // to the middle, or as near as possible
  SceneObject* RowOf(int index);              // none when it is not near the screen

  void OnLateUpdate() override;

 private:
  static const bool described_;
  struct Row {
    Ref<SceneObject> object;
    int index;  // -1: waits for its next use
  };

  ScrollView* scroll() const;
  bool sideways() const;
  float Step() const;  // from one row to the next
  void SetLength();
  void ShowRows();
  void Show(int index);
  static void Tell(SceneObject* object, int index);

  int count_ = 0;
  int shownCount_ = -1;
  bool refresh_ = false;
  std::vector<Row> rows_;
};
