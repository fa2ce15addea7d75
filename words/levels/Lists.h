#pragma once
// What everybody asks of the small lists of words, slots and levels in the word game.

#include <algorithm>
#include <vector>

template <class T, class Value>
bool Holds(const std::vector<T>& list, const Value& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

// Neighbours with the same key change places in turn, the first to the end.
template <class T, class Key>
void TurnAlike(std::vector<T>& list, Key key) {
  for (auto first = list.begin(); first != list.end();) {
    const auto isOther = [&, alike = key(*first)](const T& item) { return key(item) != alike; };
    const auto end = std::find_if(first, list.end(), isOther);
    std::rotate(first, first + 1, end);
    first = end;
  }
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
  list.insert(list.end(), more.begin(), more.end());
}
