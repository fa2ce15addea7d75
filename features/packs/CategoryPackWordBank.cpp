/*
 * Turns a table with one column per pack into a word list for each pack id. Load picks the folder
 * and the file, and Read takes the table apart. The first folder that holds any .csv file wins,
 * even if its table turns out to be empty.
 */
#include "features/packs/CategoryPackWordBank.h"

#include "app/ZareRir.h"
#include "engine/data/Text.h"
#include "engine/scene/Resources.h"

#include <algorithm>

CategoryPackWordBank::ByPack CategoryPackWordBank::Load() {
  for (const std::string& folder : {Concat("game/", ZareRir::GamePathName(), "/CategoryPacks"),
                                    std::string("features/packs/words")}) {
    const std::vector<std::string> files = Resources::List(folder, ".csv");
    if (files.empty()) continue;
    const auto named = std::ranges::find_if(
        files, [](const std::string& file) { return Contains(file, "categories_packwords"); });
    // Without a file of the expected name the first one is taken; one that can't be read counts as
    // an empty table.
    return Read(Resources::Text(named == files.end() ? files.front() : *named).value_or(""));
  }
  return {};
}

CategoryPackWordBank::ByPack CategoryPackWordBank::Read(std::string_view table) {
  constexpr size_t kFirstWordRow = 2;
  const std::vector<std::string> rows = Split(table, "\n");
  if (rows.empty()) return {};

  ByPack banks;
  std::map<size_t, std::vector<std::string>*> wordsOfColumn;
  const std::vector<std::string> ids = Split(rows[0], ",");
  for (size_t column = 1; column < ids.size(); ++column) {
    // The pointers stay valid while further packs are added, because a std::map doesn't move its
    // entries. Two columns with the same id fill one list.
    if (int id; FromText(Trim(ids[column]), id)) wordsOfColumn[column] = &banks[id].allWordsList;
  }
  for (size_t row = kFirstWordRow; row < rows.size(); ++row) {
    const std::vector<std::string> cells = Split(rows[row], ",");
    for (const auto& [column, words] : wordsOfColumn) {
      // A row may be shorter than the row of ids; its missing cells count as empty.
      const std::string word = column < cells.size() ? ToUpper(Trim(cells[column])) : "";
      if (!word.empty()) words->push_back(word);
    }
  }
  return banks;
}
