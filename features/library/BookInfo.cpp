/*
 * Derives text keys, cover paths and tracking text from a book's catalogue data. Keys and covers
 * come from the catalogue's own title, author or collection, so a change of spelling there also
 * changes which translation and sprite are looked up.
 */
#include "features/library/BookInfo.h"

#include "common/Localization.h"
#include "engine/data/Json.h"

#include <cctype>

// "Gulliver's Travels": "gullivers-travels".
static std::string Slug(std::string_view name, char gap) {
  // Gaps are not merged and other signs vanish: "A - B" with '_' gives "a___b".
  std::string slug;
  // Unsigned, because isalnum is undefined for negative values.
  for (const unsigned char letter : ToLower(name)) {
    if (std::isalnum(letter)) slug += static_cast<char>(letter);
    if (letter == ' ' || letter == '-') slug += gap;
  }
  return slug;
}

std::string BookInfo::TitleAndAuthor() const {
  return Format("{0} - {1}", Title, Author);
}

std::string BookInfo::TitleKey() const {
  return "library_book_" + Slug(Title, '_');
}

std::string BookInfo::ShownTitle() const {
  return Localization::Localize(TitleKey(), Title);
}

std::string BookInfo::ShownAuthor() const {
  const std::string key = "library_author_" + Slug(Author, '_');
  return Localization::Localize(key, Author);
}

std::string BookInfo::Cover() const {
  return "features/library/covers/" + Slug(Title, '-');
}

std::string ToText(const BookInfo& book) {
  return Json()
      .Set("SKU", book.SKU)
      .Set("Title", book.Title)
      .Set("Author", book.Author)
      .Set("Rarity", static_cast<int>(book.Rarity))
      .Set("Collection", book.Collection)
      .Write();
}

std::string CollectionTitle(const std::string& collection) {
  const std::string key = "library_collection_" + Slug(collection, '_');
  return Localization::Localize(key, collection);
}
