#pragma once
// What players have kept must come back whole and leave as it was: the same names, kinds and order.

#include "app/support/EncodableModel.h"

#include <gtest/gtest.h>

// Give every member another value than a new record has.
template <class Record>
void ExpectKept(std::string_view text, Record record = Record()) {
  constexpr auto kKept = EncodableModel::TemplateModel::Keystash;
  record.Decode(Json::Parse(text).value_or(Json()), kKept);
  EXPECT_EQ(record.Encode(kKept).Write(), text);
}

// Of a component that keeps members of its own.
template <class Owner>
void ExpectOwnKept(std::string_view text) {
  Owner owner;
  DecodeKept(Json::Parse(text).value_or(Json()), owner);
  EXPECT_EQ(EncodeKept(owner).Write(), text);
}
