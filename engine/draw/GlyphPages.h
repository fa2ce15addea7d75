#pragma once
// The textures that hold the drawn letters of all fonts. Letters are packed in rows of similar
// height. When all pages are full they are given up and new ones begin.

#include "engine/draw/Texture.h"

#include <chrono>
#include <memory>
#include <vector>

class GlyphPages {
 public:
  // Shared by all fonts that live at the same time.
  static std::shared_ptr<GlyphPages> Shared();

  struct Place {
    int page = -1;
    Rect uv;
  };
  // Keeps a transparent pixel around the picture. Page -1: it is larger than a page.
  Place Add(const Picture& picture);

  // How long new letters have taken so far, all together: a frame has little time for them.
  static inline std::chrono::nanoseconds timeSpent{0};

  // Numbers for letters that are more than one code point.
  int ClusterId(std::string_view cluster);
  const std::string& Cluster(int id) const { return clusters_[id - kFirstCluster]; }
  static constexpr int kFirstCluster = 0x110000;  // behind the last code point

  const TextureRef& page(int index) const { return pages_[index].texture; }
  unsigned generation() const { return generation_; }

 private:
  // Small enough to begin a page in the midst of a frame.
  static constexpr int kSide = 512;
  static constexpr size_t kMostPages = 32;

  struct Row {
    int top, height, used;
  };
  struct Page {
    TextureRef texture;
    int side;
    std::vector<Row> rows;
    int used = 0;
  };
  static Page NewPage(int side);
  bool Fit(Page& page, int width, int height, int& x, int& y);

  std::vector<Page> pages_;
  std::vector<std::string> clusters_;
  unsigned generation_ = 1;
};
