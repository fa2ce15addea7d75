#pragma once
// What everybody asks of the small lists of words, slots and levels in the word game.

#include <algorithm>
#include <vector>

template <class T, class Value>
bool Holds(const std::vector<T>& list, const Value& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
  list.insert(list.end(), more.begin(), more.end());
}
