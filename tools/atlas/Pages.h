#pragma once
// Lays pictures out on pages, as few and as small as they fit on, and writes the pages with the
// list that tells the drawing layer where each sprite lies.

#include "tools/atlas/Render.h"

#include <filesystem>
#include <string>
#include <vector>

// Writes `name`.atlas and its pages `name`.1.qoi, `name`.2.qoi ... into `folder`. The list has a
// line for each page and, below it, a white point, if the page has one, and each sprite on it:
//   page FILE WIDTH HEIGHT SCALE
//   white X Y
//   sprite NAME X Y WIDTH HEIGHT LEFT BOTTOM RIGHT TOP
// in pixels from the page's upper left corner; the last four are the nine-slice borders. The same
// drawings always give the same bytes. Pictures that show `together` share pages as large as can
// be.
void WritePages(const std::vector<Drawing>& drawings, const std::vector<Picture>& pictures,
                float scale, bool together, const std::filesystem::path& folder,
                const std::string& name);
