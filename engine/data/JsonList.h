#pragma once
// A JSON array of what any list holds:
//
//   Json().Set("found", JsonList(words));

#include "engine/data/Json.h"

template <class List>
Json JsonList(const List& values) {
  Json list = Json::EmptyArray();
  for (const auto& value : values) list.Add(value);
  return list;
}
