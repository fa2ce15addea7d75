/*
 * Hands out a picture in premultiplied strips. QOI is unpacked strip by strip from the file's
 * bytes, with the reader keeping its place between calls; other formats are decoded whole at the
 * start and cropped.
 */
#include "engine/draw/PictureStrips.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <utility>

PictureStrips::PictureStrips(const std::string& path)
    : path_(path), file_(Files::Read(path).value_or("")), reader_(file_) {
  if (file_.starts_with(kQoiMark)) {
    width_ = reader_.width(), height_ = reader_.height();
    if (width_ == 0) Log::Warning(path_, ": broken picture");
  } else if (std::optional<Picture> whole = Picture::Load(path)) {
    whole_ = std::move(*whole);
    width_ = whole_.width(), height_ = whole_.height();
  }
}

Picture PictureStrips::Next(int rows) {
  rows = std::min(rows, height_ - row_);
  if (rows <= 0) return {};
  const int from = std::exchange(row_, row_ + rows);
  Picture strip;
  if (whole_.empty()) {
    strip = Picture(width_, rows);
    if (!reader_.Read(reinterpret_cast<uint8_t*>(strip.data()), size_t(width_) * rows)) {
      Log::Warning(path_, ": broken picture");
      // Ends the picture for good: later calls find no rows left.
      height_ = 0;
      return {};
    }
  } else {
    strip = whole_.Crop(0, from, width_, rows);
  }
  strip.Premultiply();
  return strip;
}
