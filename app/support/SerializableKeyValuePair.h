#pragma once
// A key and its value in configuration records.

template <class T1, class T2>
struct SerializableKeyValuePair {
  T1 Key{};
  T2 Value{};
};
