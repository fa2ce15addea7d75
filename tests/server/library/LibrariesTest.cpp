/*
 * Talks to the word library routes as one registered player, posting skus and a current target and
 * reading the stored library back as JSON.
 */
#include "tests/server/ServerTest.h"

class LibrariesTest : public ServerTest {
 protected:
  Json Post(const char* end, std::string_view body) {
    return AskJson("POST", path_ + end, Parse(body));
  }
  Json Library() { return AskJson("GET", path_)["library"]; }

  const std::string path_ = "/api/word/libraries/" + Register("phone");
};

TEST_F(LibrariesTest, KeepsBooksInOrderAndCountsARepeatedReportOnce) {
  Post("/skus", R"({"source": "completed", "skus": ["B", "A"]})");
  // Report 1 comes twice and report 2 once, so C ends at 2, not 3.
  for (const char* id : {"1", "1", "2"})
    Post("/skus", Format(R"({"source": "purchased", "sku": "C", "report_id": "{0}"})", id));
  EXPECT_EQ(Ask("POST", path_ + "/skus", Parse(R"({"source": "found", "sku": "D"})")).status, 400);
  EXPECT_EQ(Library().Write(), R"({"completed":["B","A"],"purchased":{"C":2},"current":""})");
  EXPECT_EQ(Ask("GET", "/api/word/libraries/nobody").status, 404);
}

TEST_F(LibrariesTest, ForgetsATargetOnceItIsEarned) {
  EXPECT_EQ(Post("/current", R"({"sku": "A"})")["library"]["current"].Text(), "A");
  Post("/skus", R"({"source": "completed", "sku": "B"})");
  // Completing B leaves the target alone; completing A itself empties it.
  EXPECT_EQ(Library()["current"].Text(), "A");
  Post("/skus", R"({"source": "completed", "sku": "A"})");
  EXPECT_EQ(Library()["current"].Text(), "");
}
