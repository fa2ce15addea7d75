#pragma once
// Lays pictures out on pages, as few and as small as they fit on, and writes the pages with the
// list that tells the drawing layer where each sprite lies.

#include "tools/atlas/Render.h"

#include <filesystem>
#include <string>
#include <vector>

// Writes `name`.atlas and its pages `name`.1.png, `name`.2.png ... into `folder`. The list has a
// line for each page and, below it, one for each sprite on it:
//   page FILE WIDTH HEIGHT SCALE
//   sprite NAME X Y WIDTH HEIGHT LEFT BOTTOM RIGHT TOP
// in pixels from the page's upper left corner; the last four are the nine-slice borders. The same
// drawings always give the same bytes.
void WritePages(const std::vector<Drawing>& drawings, const std::vector<Picture>& pictures,
                float scale, const std::filesystem::path& folder, const std::string& name);
