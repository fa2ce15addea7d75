/*
 * Reads the book catalogue from a tab-separated text resource on first use and answers queries by
 * SKU, rarity and collection. The accessors go through Load, so callers need no set-up. The map by
 * SKU owns the books; the other lists hold pointers into it.
 */
#include "features/library/BookList.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace {

constexpr std::string_view kResource = "features/library/LibraryBooks/Library Economy - Book List";

// Entries of bySku must not be erased or replaced while the lists point at them. A std::map keeps
// its nodes in place, so adding is harmless.
struct Catalogue {
  bool loaded = false;
  std::map<std::string, BookInfo, std::less<>> bySku;
  Books all;
  std::map<BookRarity, Books> byRarity;
  BooksByName byCollection;
}& catalogue = PerWorld();

const Catalogue& Loaded() {
  BookList::Load();
  return catalogue;
}

FilledList<std::vector<std::string>> EarlyChoices() {
  return {{"6BC460A2C24A2E1FE7B56092B7208446"},
          {"7E46BE65620D0C1CB6C91C992308070B", "47755AE67981C7ADFD8FF224A5D83C47",
           "6F7E745DAD0787EF7DDA0997A578A52B"},
          {"C55215698B92BB80396AA30221BDFD31", "1FE43F3F347A67378DCE8B83E77C09A8",
           "71A3F905D1E16D988F95153ACBEFE65A"},
          {"A0306D3E7FF0AD822EE5030957BA2FA5", "DC76AF05354D1033B73A9BB7E767E9D4",
           "19B3D0337AAF6B912BA05D9F2A420415"},
          {"9242E7B21E6BFD8D115D7D8D949462AC", "E6B7C23C609AAB4755F660FEC0F8229D",
           "B2D1D2348DCC240995A64CCB668997CD"},
          {"57AD2DFD5C2D84407B0E003798898161", "BD73D7DFC1BE32A7977E21A741EE6C03",
           "7B41E30047BF7A94261F3BDE66CA78A1"}};
}

// False means that the row was not added: too few fields, an empty SKU, an unknown rarity or a SKU
// seen before, where the first row wins.
bool AddRow(const std::vector<std::string>& fields) {
  if (fields.size() < 5 || fields[0].empty()) return false;
  BookRarityShorthand code{};
  // Turning the code back into text demands the exact spelling of the shorthand. The cast below
  // relies on both enums having the same order: SR is 3, and so is SuperRare.
  if (!FromText(fields[3], code) || ToText(code) != fields[3]) return false;
  const auto [entry, isNew] = catalogue.bySku.try_emplace(
      fields[0], BookInfo{fields[0], fields[1], fields[2], BookRarity(code), fields[4]});
  if (!isNew) return false;
  catalogue.all.push_back(&entry->second);
  catalogue.byRarity[entry->second.Rarity].push_back(&entry->second);
  return true;
}

}  // namespace

FilledList<std::vector<std::string>>& BookList::BookOptionsSkus = PerWorld(EarlyChoices());

// An unknown collection gives an empty list, and the caller gets a copy.
Books BooksByName::Of(std::string_view collection) const {
  const auto found = std::ranges::find(*this, collection, &value_type::first);
  return found == end() ? Books() : found->second;
}

void BookList::Load() {
  // Set before reading, so a missing resource is reported once and the catalogue then stays empty.
  if (std::exchange(catalogue.loaded, true)) return;
  const std::optional<std::string> text = Resources::Text(kResource);
  if (!text) return Log::Error("BookList: there is no ", kResource);
  // Without this, a carriage return would stay at the end of the last field and become part of the
  // collection's name.
  const std::vector<std::string> lines = Split(Replace(*text, "\r", ""), "\n");
  for (size_t i = 1; i < lines.size(); ++i) {
    if (!lines[i].empty() && !AddRow(Split(lines[i], "\t")))
      Log::Error("BookList: line ", i + 1, " is left out: ", lines[i]);
  }
  catalogue.byCollection = GroupBookInfosByCollection(catalogue.all);
}

const std::map<std::string, BookInfo, std::less<>>& BookList::BookInfos() {
  return Loaded().bySku;
}

const BookInfo* BookList::Find(std::string_view sku) {
  const auto found = BookInfos().find(sku);
  return found == BookInfos().end() ? nullptr : &found->second;
}

const Books& BookList::BookInfosList() {
  return Loaded().all;
}

// A rarity without books has no entry here, so look it up with find or a check.
const std::map<BookRarity, Books>& BookList::BooksByRarity() {
  return Loaded().byRarity;
}

const BooksByName& BookList::BooksByCollection() {
  return Loaded().byCollection;
}

// Works for any list, not just the catalogue: a book that is listed twice is in its group twice.
BooksByName BookList::GroupBookInfosByCollection(const Books& books) {
  BooksByName groups;
  for (const BookInfo* book : books) {
    auto group = std::ranges::find(groups, book->Collection, &BooksByName::value_type::first);
    // insert returns the place of the new group, so the iterator is valid below in both cases.
    if (group == groups.end()) group = groups.insert(group, {book->Collection, {}});
    group->second.push_back(book);
  }
  return groups;
}
