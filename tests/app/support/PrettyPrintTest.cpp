/*
 * Pins down the exact text made from JSON, down to each tab and space.
 */
#include "app/support/PrettyPrint.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

TEST(PrettyPrint, Indents) {
  const Json json = *Json::Parse(R"({"a": 1, "b": [true, null, "x"], "c": {}})");
  EXPECT_EQ(PrettyPrint::printJSON(*Json::Parse(R"({"a":1})"), false, true), "{ \t\"a\" : 1 }");
  // With true, numbers and booleans get their type noted; null and texts do not.
  EXPECT_EQ(PrettyPrint::printJSON(json, true),
            "{\n\t\"a\" : 1 (number),\n\t\"b\" : [\n\t\ttrue (bool),\n\t\tnull,\n\t\t\"x\"\n\t],"
            "\n\t\"c\" : {\n\t}\n}");
}
