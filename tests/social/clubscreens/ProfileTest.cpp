// The player's name and picture, and the words that no name may hold.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Resources.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/profile/Objectionable.h"
#include "social/clubscreens/profile/ProfileAvatarManager.h"
#include "tests/social/clubscreens/ClubScreensTest.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/overlay/OverlayScene.h"

namespace {

using ObjectionableTest = GameTest;
using ProfileTest = ClubScreensTest;

// The list file gives "Bad" a carriage return, "f.o-o" punctuation and the end an empty line. The
// expected results hold if they are read as "bad" and "foo" and the empty line adds no word, since
// an empty word would be found in any name.
TEST_F(ObjectionableTest, RemovesWordsUntilNoneIsLeft) {
  WriteResource("data/objectionables.txt", "Bad\r\nf.o-o\n\n");
  EXPECT_TRUE(Objectionable::Valid("good"));
  // The answer is "bad", the first of the list, though "foo" stands earlier in the name. A word is
  // found inside a longer one too, here in "badge".
  EXPECT_EQ(Objectionable::FoundObjectionable("foo badge"), "bad");
  // Case is ignored, and what surrounds a word stays: "Jörg FOO bad" keeps both spaces. Taking
  // "bad" out of "fbadoo!" joins the rest to "foo!", so that must go as well and "!" is left.
  for (const auto& [name, clean] :
       {std::pair{"BADgeBad", "ge"}, {"Jörg FOO bad", "Jörg  "}, {"fbadoo!", "!"}, {"", ""}})
    EXPECT_EQ(Objectionable::Without(name), clean);
}

// Name and picture are edited together, and the one request after the back key must carry both.
TEST_F(ProfileTest, TheEditorCountsANameOnceAndSendsAllWhenItCloses) {
  const PlayerProperties& properties = *App::Player()->properties;
  OpenClubs();
  // One further, modulo 25, is a picture in 0 to 24 that differs from the present one, so the tap
  // is a real change.
  const int avatar = (Clubs()->MyProfile()->AvatarId + 1) % 25;
  const int sent = RequestsTo("PUT /api/league/memberships");
  Tap("EditProfile");
  Tap("ProfileName");
  // The name is typed in three pieces and must end as "Robin", without the middle one. The change
  // counter still goes up by one, not once for each piece.
  for (const char* keys : {"Ro", "shit", "bin"}) Do(Concat("type ", keys));
  Tap(Concat("Avatar_", avatar));
  EXPECT_EQ(RequestsTo("PUT /api/league/memberships"), sent);

  Clubs()->UpdateEligibleGuildsToJoin();  // its answer brings the old profile
  Settle();
  Do("key Back");
  Settle();
  Settle();
  EXPECT_EQ(RequestsTo("PUT /api/league/memberships"), sent + 1);
  EXPECT_EQ(properties.profile_name, "Robin");
  EXPECT_EQ(properties.profile_avatar_id, avatar);
  EXPECT_EQ(properties.LifetimeProfileNameChanges, 1);
  EXPECT_EQ(properties.LifetimeProfileAvatarChanges, 1);

  // Neither round may send anything: "Robin" is the name he has already, and of the other word
  // nothing is left to use as a name.
  for (const char* refused : {"Robin", "shit"}) {
    Tap("EditProfile");
    Tap("ProfileName");
    Do(Concat("type ", refused));
    Tap("Done");
    Settle();
  }
  EXPECT_EQ(RequestsTo("PUT /api/league/memberships"), sent + 1);
}

// The editor is not closed by a tap here. Loading the lobby under it must still send the chosen
// picture, and exactly once.
TEST_F(ProfileTest, AChosenPictureIsKeptWhenTheSceneGoesBelowTheEditor) {
  OpenClubs();
  const int avatar = (Clubs()->MyProfile()->AvatarId + 1) % 25;
  const int sent = RequestsTo("PUT /api/league/memberships");
  Tap("EditProfile");
  Tap(Concat("Avatar_", avatar));
  MetaGame().LoadScene(SceneType::Lobby, true);
  Settle();
  Settle();
  EXPECT_EQ(RequestsTo("PUT /api/league/memberships"), sent + 1);
}

// The editor stays open in the clubs while the store lies over them. A window that is then shown
// belongs to the store, so the editor must leave it visible.
TEST_F(ProfileTest, TheEditorHidesNoWindowOfASceneAboveIt) {
  OpenClubs();
  Tap("EditProfile");
  OverlayScene::Open(SceneType::Store);
  Settle();
  MetaGame().ShowPanelryMonolith<WGLanguageSelectPopup>();
  Settle();
  EXPECT_TRUE(Sees("WGLanguageSelectPopup"));
}

TEST_F(ProfileTest, ThePersonalizationWindowSendsEachChangeAtOnce) {
  const PlayerProperties& properties = *App::Player()->properties;
  OpenAsMember();
  Tap("Options");
  Tap("ChangeName");
  Tap("Random");
  // The name is random, so it is read from the window before Confirm to have something to compare
  // with.
  const std::string rolled = Text("NewName");
  Tap("Confirm");
  Settle();
  EXPECT_EQ(properties.profile_name, rolled);

  const int old = properties.profile_avatar_id, next = (old + 1) % 25;
  Tap("Options");
  Tap("ChangeName");
  Tap("ToPictures");
  // The picture he wears is not offered. A tap on another one is enough to send it, while the name
  // above needed Confirm.
  EXPECT_FALSE(Sees(Concat("Avatar_", old)));
  Tap(Concat("Avatar_", next));
  Settle();
  EXPECT_EQ(properties.profile_avatar_id, next);
}

// Writes its priority into a trace shared by all decorations of the test, so the text shows which
// were called and in what order. The trace must be set before a picture is drawn, as it is used
// without a check.
struct Decoration : ProfileAvatarDisplayModifier {
  bool active = true;
  std::string* trace = nullptr;
  bool IsActive() const override { return active; }
  bool AppendAvatarDisplay(AvatarSlotPanelry&, const Profile&) override {
    *trace += ToText(priority);
    return true;
  }
};

TEST_F(ProfileTest, DecorationsComeByPriorityUpToAnExclusiveOne) {
  std::string trace;
  ProfileAvatarManager& manager = *ProfileAvatarManager::Instance();
  // Added out of order to prove the sorting. 1 is active and lets others follow, 2 is exclusive
  // but inactive and so neither draws nor stops the rest, 3 draws and is exclusive, so 4 is not
  // reached. That makes "13".
  for (const int priority : {4, 3, 1, 2}) {
    auto* const one = manager.object()->Add<Decoration>();
    one->priority = priority;
    one->active = priority != 2;
    one->exclusive = priority >= 2;
    one->trace = &trace;
    manager.avatarDisplayModifiers.push_back(one);
  }
  SceneObject::Copy(Resources::Template("social/clubscreens/profile/avatar"))
      ->Get<AvatarSlotPanelry>()
      ->Setup(3);
  EXPECT_EQ(trace, "13");
}

}  // namespace
