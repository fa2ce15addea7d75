#pragma once
// A picture in a file, read from top to bottom: as a whole it would take much memory at a time.

#include "engine/draw/Picture.h"
#include "engine/draw/Qoi.h"

class PictureStrips {
 public:
  explicit PictureStrips(const std::string& path);
  PictureStrips(const PictureStrips&) = delete;
  PictureStrips& operator=(const PictureStrips&) = delete;

  int width() const { return width_; }  // 0 when there is no picture
  int height() const { return height_; }
  // The next rows, premultiplied. None behind the last one, or when the file breaks off.
  Picture Next(int rows);

 private:
  std::string path_, file_;
  QoiReader reader_;
  Picture whole_;  // of the formats that only come as a whole
  int width_ = 0, height_ = 0, row_ = 0;
};
