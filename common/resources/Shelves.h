#pragma once
// Finds what features keep in their own folders of content without anybody knowing those folders. A
// shelf is a folder with a capital letter; all shelves of one name count as one, wherever they
// stand. WGResources and Localization ask here; content/README.md tells it for those who add files.
//
//   events/piggy/Windows/PiggyBankPopup.xml              is "Windows/PiggyBankPopup"
//   events/piggy/Windows/PiggyBankPopup@Pocketril.xml    is the same, in that game only
//   events/piggy/Windows/Neon/PiggyBankPopup.xml         is "Windows/Neon/PiggyBankPopup"
//   events/piggy/texts/de.txt                            is a part of the German table

#include <string>
#include <string_view>
#include <vector>

class Shelves {
 public:
  // The path of that game's own version of a template, for Resources::Template; without a game,
  // that of the shared one. Empty when there is none.
  static std::string Find(std::string_view name, std::string_view game = {});
  // The names of the templates right on a shelf, without the shelf: that game's own, or the shared.
  static std::vector<std::string> List(std::string_view shelf, std::string_view game = {});
  // The files that together are the table of a language, for Resources::Bytes.
  static std::vector<std::string> Texts(std::string_view language);

  // A sentence for each template that has the name of another, for the same game.
  static std::vector<std::string> Doubles();
};
