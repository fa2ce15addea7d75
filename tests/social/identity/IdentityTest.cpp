/*
 * Checks which name and picture the player goes by, and that picture numbers and sprites match.
 * SocialManager answers from the club profile once that has a real name, and otherwise from the
 * player's own properties, which are made up at first and saved. The tests stand in for the club
 * by setting the answer function of ClubProfile.
 */
#include "app/player/Player.h"
#include "social/identity/AvatarConfig.h"
#include "social/identity/SocialManager.h"
#include "tests/support/GameTest.h"

using KVQ::Social::SocialManager;

class IdentityTest : public GameTest {
 protected:
  // The function is reached through a static call and would outlive the test, so it is taken away
  // for the next one.
  ~IdentityTest() override { SocialManager::ClubProfile().answer = nullptr; }
};

TEST_F(IdentityTest, IsMadeUpOnceAndOutlivesAKill) {
  Start();
  const std::string name = SocialManager::ProfileName();
  const int avatar = SocialManager::AvatarID();
  EXPECT_THAT(name, testing::MatchesRegex("[A-Z][a-z]+ [A-Z][a-z]+"));
  Restart();
  EXPECT_EQ(SocialManager::ProfileName(), name);
  EXPECT_EQ(SocialManager::AvatarID(), avatar);
}

TEST_F(IdentityTest, AClubProfileCountsOnceItHasAName) {
  // Static, so that the lambda can read it without a capture and each later assignment is seen at
  // the next question.
  static SocialManager::Identity inClub;
  SocialManager::ClubProfile().answer = [] { return std::optional(inClub); };
  App::Player()->properties->profile_name = "Bold Player";
  App::Player()->properties->profile_avatar_id = 3;

  // "Player" counts as no name. The club's picture 7 is then passed over too, so name and picture
  // come from the same source.
  inClub = {"Player", 7};
  EXPECT_EQ(SocialManager::ProfileName(), "Bold Player");
  EXPECT_EQ(SocialManager::AvatarID(), 3);
  inClub = {"Clever Falcon", 7};
  EXPECT_EQ(SocialManager::ProfileName(), "Clever Falcon");
  EXPECT_EQ(SocialManager::AvatarID(), 7);
}

TEST_F(IdentityTest, EachNumberHasAPictureOfItsOwnAndAnUnknownOneGetsAny) {
  const AvatarConfig& avatars = AvatarConfig::OfPlayers();
  for (int id = 0; id < SocialManager::MAX_AVATARS; ++id)
    EXPECT_EQ(avatars.GetIDByAvatarSprite(avatars.GetAvatarSpriteByID(id), false), id);
  // Asked before the unknown numbers below, which do write this line to the log.
  EXPECT_FALSE(Logged("Returning random Avatar Sprite"));

  // The numbers just outside both ends of the list. Each still gets a sprite, and the log names
  // the number.
  for (const int id : {-1, avatars.AvatarSpritesCount()}) {
    EXPECT_TRUE(avatars.GetAvatarSpriteByID(id));
    EXPECT_TRUE(Logged(Concat("Returning random Avatar Sprite for: ", id)));
  }
  EXPECT_EQ(avatars.GetIDByAvatarSprite(Sprites::Get("ui/check"), false), 0);
}
