#pragma once
// The catalogue: every book that can be had, read once from a table among the resources. All lists
// of books point into it. Groups keep the order of its rows.

#include "app/econ/Knobs.h"
#include "features/library/BookInfo.h"

#include <map>
#include <string_view>

// Collections, in the order of their first books.
struct BooksByName : std::vector<std::pair<std::string, Books>> {
  Books Of(std::string_view collection) const;  // empty for one that is not there
};

class BookList {
 public:
  static const std::map<std::string, BookInfo, std::less<>>& BookInfos();
  static const BookInfo* Find(std::string_view sku);  // none for an unknown one
  static const Books& BookInfosList();
  static const std::map<BookRarity, Books>& BooksByRarity();
  static const BooksByName& BooksByCollection();
  static BooksByName GroupBookInfosByCollection(const Books& books);

  // What may be chosen as the free book of the first books of levels.
  static FilledList<std::vector<std::string>>& BookOptionsSkus;

  static void Load();  // once; a bad line is logged and left out
};
