/*
 * Prints a JSON value by recursion into one growing string, with each level of arrays and objects
 * indented one tab further.
 */
#include "app/support/PrettyPrint.h"

#include "engine/data/Json.h"

namespace {

struct Printer {
  bool types;
  char separator;
  std::string out;

  // A new line, indented; in a single line just the blanks.
  void Break(size_t level) { out += separator + std::string(level, '\t'); }

  template <class Items, class PrintItem>
  void PrintAll(const Items& items, std::string_view brackets, size_t level, PrintItem print) {
    // Holds what goes before the next item: the opening bracket first, then commas. An empty list
    // never enters the loop, so its bracket is written separately.
    char lead = brackets[0];
    if (items.empty()) out += lead;
    for (const auto& item : items) {
      out += std::exchange(lead, ',');
      Break(level + 1);
      print(item);
    }
    // Back at the level of the container, so the closing bracket lines up with the line that
    // opened it.
    Break(level);
    out += brackets[1];
  }

  void Print(const Json& value, size_t level) {
    switch (value.kind()) {
      case Json::Kind::Null:
        out += "null";
        break;
      case Json::Kind::Text:
        out += '"' + value.Text() + '"';
        break;
      case Json::Kind::Bool:
      case Json::Kind::Number:
        out += value.Text();
        if (types) out += value.kind() == Json::Kind::Bool ? " (bool)" : " (number)";
        break;
      case Json::Kind::Array:
        return PrintAll(value, "[]", level, [&](const Json& item) { Print(item, level + 1); });
      case Json::Kind::Object:
        return PrintAll(value.Members(), "{}", level, [&](const JsonMember& member) {
          out += '"' + member.name + "\" : ";
          Print(member.value, level + 1);
        });
    }
  }
};

}  // namespace

std::string PrettyPrint::printJSON(const Json& value, bool types, bool singleLineOutput) {
  Printer printer{types, singleLineOutput ? ' ' : '\n', {}};
  printer.Print(value, 0);
  // A member of a local is not moved on return by itself; without the move the whole text would be
  // copied.
  return std::move(printer.out);
}
