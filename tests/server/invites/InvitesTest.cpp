/*
 * Checks who becomes whose recruit, on a running server. A player's m_id, read from his profile,
 * serves as the code that another one hands in, and the inviter's profile then lists that player
 * with his level. The tests also cover a code that waits in a queue, the reset of recruits and
 * invitations that are simulated over days.
 */
#include "tests/server/ServerTest.h"

class InviteServerTest : public ServerTest {
 protected:
  Json Profile(const std::string& id) {
    return AskJson("POST", "/api/word/profiles", Json().Set("id", id));
  }
  Json Member(const std::string& id) { return Profile(id)["profile"]["m_id"]; }
  // An answer without an error_status counts as "success".
  std::string Recruit(const std::string& id, const Json& code) {
    return AskJson("POST", "/api/recruits",
                   Json().Set("id", id).Set("amb_code", code))["error_status"]
        .Text("success");
  }
};

TEST_F(InviteServerTest, APlayerIsTheRecruitOfOneOther) {
  const std::string ann = Register("a"), ben = Register("b"), cy = Register("c");
  EXPECT_EQ(Recruit("stranger", Member(ann)), "unknown_player");
  EXPECT_EQ(Recruit(ben, Member(ben)), "invalid_code");
  EXPECT_EQ(Recruit(ben, "1 OR 1"), "invalid_code");
  EXPECT_EQ(Recruit(ben, Member(ann)), "success");
  EXPECT_EQ(Recruit(ben, Member(ann).Text()), "success") << "again, as a text";
  EXPECT_EQ(Recruit(ben, Member(cy)), "already_exists");
  Update(ben, R"({"level": "12"})");
  // The restart shows that the recruit and his level were stored.
  Start();
  EXPECT_EQ(Profile(ann)["invites"], Json().Add(Json().Set("m_id", Member(ben)).Set("level", 12)));
  EXPECT_EQ(Profile(cy)["invites"], Json::EmptyArray());
}

TEST_F(InviteServerTest, AnInvitationWaitsForWhoFollowsIt) {
  const std::string ann = Register("a"), ben = Register("b");
  const auto waits = [this] { return AskJson("GET", "/api/ambassador_queues")["amb_code"]; };
  AskJson("POST", "/local/ambassador_queues", Json().Set("amb_code", Member(ann)));
  EXPECT_EQ(waits(), Json(Member(ann).Text())) << "anybody may ask";
  EXPECT_EQ(Recruit(ben, waits()), "success");
  // The queue is empty once the code has been used, so nobody else follows it.
  EXPECT_TRUE(waits().IsNull());
}

TEST_F(InviteServerTest, ATesterResetsOnlyHisOwnRecruits) {
  const std::string ann = Register("a"), ben = Register("b"), cy = Register("c");
  Recruit(ben, Member(ann));
  Recruit(cy, Member(ben));
  // The three form a chain, and the reset takes away only the link below ann.
  AskJson("POST", "/api/word/resets/" + ann + "/recruits", Json());
  EXPECT_EQ(Profile(ann)["invites"].size(), 0u);
  EXPECT_EQ(Profile(ben)["invites"].size(), 1u);
}

TEST_F(InviteServerTest, AFewPeopleADayFollowAnInvitationAndPlayOn) {
  const std::string ann = Register("a");
  // Five are sent, but three arrive on the first day.
  for (int sent = 0; sent < 5; ++sent)
    AskJson("POST", "/local/invitations", Json().Set("m_id", Member(ann)));
  const Json atFirst = Profile(ann)["invites"];
  ASSERT_EQ(atFirst.size(), 3u);
  for (const Json& invited : atFirst) EXPECT_LE(invited["level"].Int(), 2);
  AskJson("POST", "/local/clock", Json().Set("pass", 10 * 24 * 3600));
  const Json later = Profile(ann)["invites"];
  for (const Json& invited : later) EXPECT_GT(invited["level"].Int(), 10);
}
