/*
 * Builds the list of subcategories of one language from the question files found in its folders.
 * The constructor cuts the language from the locale code, then lists one folder per primary
 * category, in the order of categoryNames. PathOf composes file paths from the same folders.
 */
#include "games/trivia/bank/QZRSubCategoryDictionary.h"

#include "engine/scene/Resources.h"
#include "games/trivia/bank/QZRDataParser.h"

#include <algorithm>

bool QZRPrimaryCategory::Has(std::string_view subCategory) const {
  return std::ranges::find(subCategories, subCategory) != subCategories.end();
}

QZRSubCategoryDictionary::QZRSubCategoryDictionary(std::string_view code)
    : language(LanguageOf(code)) {
  LoadCategoryInfo();
}

// "en-us" gives "en". Without a hyphen, find returns npos and the whole code is kept.
std::string QZRSubCategoryDictionary::LanguageOf(std::string_view code) {
  return std::string(code.substr(0, code.find('-')));
}

std::string QZRSubCategoryDictionary::FolderOf(std::string_view primary) const {
  return Concat(QZRDataParser::ContentFolder(), language, "/", primary);
}

std::string QZRSubCategoryDictionary::PathOf(std::string_view primary,
                                             std::string_view subCategory) const {
  return Concat(FolderOf(primary), "/", subCategory, ".txt");
}

void QZRSubCategoryDictionary::LoadCategoryInfo() {
  for (const std::string_view name : QZRDataParser::categoryNames) {
    QZRPrimaryCategory primary{std::string(name), {}};
    // Without a slash, npos + 1 wraps to 0 and the whole path is kept.
    for (const std::string& path : Resources::List(FolderOf(name), ".txt"))
      primary.subCategories.push_back(path.substr(path.rfind('/') + 1));
    if (!primary.subCategories.empty()) subCategories.push_back(std::move(primary));
  }
}
