#pragma once
// Children in cells of one size, line by line.

#include "engine/ui/layout/ChildLayout.h"

class Grid : public ChildLayout {
 public:
  Vec2 cell() const { return cell_; }
  void SetCell(Vec2 size) { Change(cell_, size); }
  Vec2 spacing() const { return spacing_; }
  void SetSpacing(Vec2 spacing) { Change(spacing_, spacing); }
  int columns() const { return columns_; }                     // For tests.
  void SetColumns(int columns) { Change(columns_, columns); }  // 0: as many as fit

  bool Arrange() override;
  std::optional<Vec2> wantedSize() const override;

 private:
  static const bool described_;

  int ColumnsFor(int children) const;
  Vec2 SizeOf(int columns, int children) const;

  Vec2 cell_{100, 100}, spacing_;
  int columns_ = 0;
  bool centresLast_ = false;  // a last line that is not full
};
