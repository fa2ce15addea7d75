#pragma once
// What a child asks of the row, column or grid around it.

#include "engine/ui/Seen.h"

class LayoutItem final : public Seen {
 public:
  // On: it stands where it likes and takes no room.
  bool ignore() const { return ignore_; }
  void SetIgnore(bool ignore) { Change(ignore_, ignore); }
  // 0: as large as it is.
  float width() const { return width_; }
  void SetWidth(float width) { Change(width_, width); }
  float height() const { return height_; }
  void SetHeight(float height) { Change(height_, height); }
  // Its share of the room that is left over, beside the shares of others.
  float grow() const { return grow_; }
  // How long it may grow; 0: without end.
  float most() const { return most_; }

 private:
  static const bool described_;

  bool ignore_ = false;
  float width_ = 0, height_ = 0, grow_ = 0, most_ = 0;
};
