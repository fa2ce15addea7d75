#pragma once
// Words as a tree of letters. A search over a grid asks it whether some word begins with the
// letters so far. Only the making of levels needs it.

#include <map>
#include <string>
#include <string_view>

namespace KVQ::Tilewhirl {

class HashLetter {
 public:
  explicit HashLetter(char letter = ' ') : letter(letter) {}

  std::map<char, HashLetter> nodes;
  bool isValidWord = false;  // else the letters up to here only begin one
  char letter;

  // Both take the letters from `index` on.
  void AddNodes(size_t index, std::string_view letters);
  const HashLetter* GetNode(size_t index, std::string_view letters) const;
  std::string ToString() const;
};

class ZVTWords {
 public:
  HashLetter root;

  void AddWord(std::string_view word) { root.AddNodes(0, word); }
  // None when no word begins so.
  const HashLetter* GetNode(std::string_view letters) const { return root.GetNode(0, letters); }
};

}  // namespace KVQ::Tilewhirl
