/*
 * Turns a JSON value into indented text by walking it recursively. Every level appends to the one
 * string that the printer holds, so the order of the calls is the order of the output.
 */
#include "app/player/PrettyPrint.h"

#include "engine/data/Json.h"

namespace {

struct Printer {
  bool types;
  char separator;
  std::string out;

  // A new line, indented; in a single line just the blanks.
  void Break(size_t level) { out += separator + std::string(level, '\t'); }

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
      case Json::Kind::Array: {
        // The bracket leads the first item and a comma each later one. An empty array never enters
        // the loop, so its bracket is added before it.
        const char* lead = "[";
        if (value.empty()) out += lead;
        for (const Json& item : value) {
          out += lead;
          Break(level + 1);
          Print(item, level + 1);
          lead = ",";
        }
        Break(level);
        out += ']';
        break;
      }
      case Json::Kind::Object: {
        const char* lead = "{";
        if (value.empty()) out += lead;
        for (const auto& [name, member] : value.Members()) {
          out += lead;
          Break(level + 1);
          out += '"' + name + "\" : ";
          Print(member, level + 1);
          lead = ",";
        }
        Break(level);
        out += '}';
        break;
      }
    }
  }
};

}  // namespace

std::string PrettyPrint::printJSON(const Json& value, bool types, bool singleLineOutput) {
  // Only the separator differs: at level 2 a break is a newline or a blank, then two tabs either
  // way.
  Printer printer{types, singleLineOutput ? ' ' : '\n', {}};
  printer.Print(value, 0);
  // A member isn't moved on return by itself; the text would be copied.
  return std::move(printer.out);
}
