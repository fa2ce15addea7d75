#pragma once
// Which subcategories there are in one language: the files in its folders of questions.

#include <string>
#include <string_view>
#include <vector>

struct QZRPrimaryCategory {
  std::string name;
  std::vector<std::string> subCategories;

  bool Has(std::string_view subCategory) const;
};
using QZRCategoryLists = std::vector<QZRPrimaryCategory>;

class QZRSubCategoryDictionary {
 public:
  explicit QZRSubCategoryDictionary(std::string_view code);  // such as "en-us"
  static std::string LanguageOf(std::string_view code);

  const std::string& GetLanguage() const { return language; }
  std::string PathOf(std::string_view primary, std::string_view subCategory) const;

  QZRCategoryLists subCategories;  // without the primaries that have none

 private:
  std::string FolderOf(std::string_view primary) const;
  void LoadCategoryInfo();

  std::string language;
};
