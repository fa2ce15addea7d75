/*
 * Checks the ways in which settings are stored on top of Prefs: protected values, times, packed
 * and readable lists, and the queue that gathers saves. Most tests write through one class and
 * read back through the same one, then use Prefs to look at the raw text or to replace it with
 * something damaged. A failed read must give a default or an empty list instead of stopping the
 * game.
 */
#include "app/player/CKeystash.h"
#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/scene/World.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

using StoredSettingsTest = GameTest;

TEST_F(StoredSettingsTest, ProtectedValuesComeBackAndCannotBeReadOrMoved) {
  CKeystash::SetInt("apples", -7);
  CKeystash::SetString("token", "grüße");
  // Too large for 32 bits, so a value cut to an int on the way would show.
  CKeystash::SetLong("long", 1LL << 40);
  CKeystash::SetFloat("float", 0.1f);
  EXPECT_EQ(CKeystash::GetInt("apples"), -7);
  EXPECT_EQ(CKeystash::GetString("token"), "grüße");
  EXPECT_EQ(CKeystash::GetLong("long"), 1LL << 40);
  EXPECT_EQ(CKeystash::GetFloat("float"), 0.1f);
  EXPECT_THAT(Prefs::GetString("token"), Not(HasSubstr("grüße")));

  // A protected value is tied to its key: copied under another one, it is refused and the caller's
  // default of 3 comes back.
  Prefs::SetString("apples", Prefs::GetString("long"));
  EXPECT_EQ(CKeystash::GetInt("apples", 3), 3) << "the value of another key";
  Prefs::SetInt("apples", 999);
  EXPECT_EQ(CKeystash::GetInt("apples", 3), 3) << "a plain value";
}

TEST_F(StoredSettingsTest, AbsentAndOddProtectedValues) {
  EXPECT_EQ(CKeystash::GetInt("none"), 0);
  EXPECT_EQ(CKeystash::GetString("none"), "");
  EXPECT_TRUE(CKeystash::GetBool("none", true));
  EXPECT_FALSE(CKeystash::HasKey("none")) << "reading creates nothing";
  CKeystash::SetInt("two", 2);
  // The stored 2 is found, so the default of true is not used, and only then is it judged as not
  // true.
  EXPECT_FALSE(CKeystash::GetBool("two", true));

  CKeystash::SetDouble("double", 0.1 + 0.2);
  EXPECT_EQ(CKeystash::GetDouble("double"), 0.1 + 0.2);
  // Doubles are written as text with 17 digits, enough to give back exactly the same value.
  EXPECT_EQ(Prefs::GetString("double"), "0.30000000000000004");

  CKeystash::DeleteAll();
  EXPECT_FALSE(Prefs::HasKey("double"));
  // Writing must still work after everything has been deleted.
  CKeystash::SetInt("after", 1);
  EXPECT_EQ(CKeystash::GetInt("after"), 1);
}

TEST_F(StoredSettingsTest, TimesHaveOneFormAndAreReadInEach) {
  for (const DateTime time : {DateTime(2024, 5, 31, 23, 4, 5), DateTime::Earliest()}) {
    Prefs::SetTime("plain", time);
    CKeystash::SetTime("protected", time);
    // The default is Latest, a time that is not among those tested, so a failed read cannot pass
    // for a good one.
    EXPECT_EQ(Prefs::GetTime("plain", DateTime::Latest()), time);
    EXPECT_EQ(CKeystash::GetTime("protected", DateTime::Latest()), time);
  }
  Prefs::SetTime("plain", DateTime::Latest());
  EXPECT_EQ(Prefs::GetString("plain"), "12/31/9999 23:59:59");
  // The ISO form is accepted too; only its date is compared here.
  Prefs::SetString("plain", "2024-05-31T23:04:05.25Z");
  EXPECT_EQ(Prefs::GetTime("plain").date(), DateTime(2024, 5, 31));
  Prefs::SetString("plain", "soon");
  EXPECT_EQ(Prefs::GetTime("plain"), DateTime::Earliest());
}

TEST_F(StoredSettingsTest, PackedLists) {
  EXPECT_TRUE(KeystashX::SetStringArray("texts", {"ab", "c", ""}));
  EXPECT_THAT(KeystashX::GetStringArray("texts"), ElementsAre("ab", "c", ""));
  EXPECT_TRUE(KeystashX::SetStringArray("two", {"ab", "c"}));
  // After the first byte come the lengths 2 and 1, then a bar and the texts joined without
  // separators. One byte for each length is why a text may have at most 255 characters.
  EXPECT_EQ(Prefs::GetString("two"), ToBase64("\3\2\1") + "|abc");
  EXPECT_TRUE(KeystashX::SetIntArray("ints", {1, -2, 1 << 30}));
  EXPECT_THAT(KeystashX::GetIntArray("ints"), ElementsAre(1, -2, 1 << 30));
  // An absent key gives three times the default 7, whereas a stored empty list stays empty and is
  // not filled up.
  EXPECT_THAT(KeystashX::GetIntArray("none", 7, 3), ElementsAre(7, 7, 7));
  EXPECT_TRUE(KeystashX::SetIntArray("ints", {}));
  EXPECT_THAT(KeystashX::GetIntArray("ints", 7, 3), IsEmpty());

  // One character too many: the call reports failure and writes nothing.
  EXPECT_FALSE(KeystashX::SetStringArray("long", {std::string(256, 'x')}));
  EXPECT_FALSE(Prefs::HasKey("long"));
  // Among these are texts with no bar, with nothing before it, and with too few characters: AwIB
  // promises 2 + 1 = 3, but only ab follows. Both readers must return an empty list for each.
  for (const char* broken : {"", "abc", "|abc", "AwIB", "AwIB|ab", "AQ==|a", "AQI="}) {
    Prefs::SetString("broken", broken);
    EXPECT_THAT(KeystashX::GetStringArray("broken"), IsEmpty()) << broken;
    EXPECT_THAT(KeystashX::GetIntArray("broken"), IsEmpty()) << broken;
  }
  EXPECT_TRUE(Logged("cannot be longer than 255 characters"));
  EXPECT_TRUE(Logged("Corrupt preference file for broken"));
  EXPECT_TRUE(Logged("broken is not a"));
}

TEST_F(StoredSettingsTest, ReadableLists) {
  EXPECT_TRUE(CryptoKeystashX::SetStringArray("words", {"a", "\"b\""}));
  EXPECT_THAT(CryptoKeystashX::GetStringArray("words"), ElementsAre("a", "\"b\""));
  // These lists are plain JSON. A null in the list is skipped, and anything that is not a list
  // gives an empty one.
  Prefs::SetString("words", R"(["a", null, "b"])");
  EXPECT_THAT(CryptoKeystashX::GetStringArray("words"), ElementsAre("a", "b"));
  for (const char* other : {R"({"a": "b"})", "[", ""}) {
    Prefs::SetString("words", other);
    EXPECT_THAT(CryptoKeystashX::GetStringArray("words"), IsEmpty()) << other;
  }

  KeystashExtension::SetIntArray("ints", {1, 2});
  // A comma follows every number, the last one included. On reading, empty parts and parts that
  // are not numbers are dropped, so 1,,x,3, gives 1 and 3.
  EXPECT_EQ(Prefs::GetString("ints"), "1,2,");
  Prefs::SetString("ints", "1,,x,3,");
  EXPECT_THAT(KeystashExtension::GetIntArray("ints", 0, 0), ElementsAre(1, 3));
  EXPECT_THAT(KeystashExtension::GetIntArray("none", 5, 2), ElementsAre(5, 5));
}

TEST_F(StoredSettingsTest, TheQueueSavesOnceAFrame) {
  EXPECT_TRUE(PrefsSerializationManager::SaveKeystash()) << "nobody to wait for";

  auto* const queue = SceneObject::Make("Queue")->Add<PrefsSerializationManager>();
  // With a queue present a request only sets the flag and returns false. Two requests in one frame
  // therefore lead to one save, and the frame clears the flag so that the next request can set it
  // again.
  EXPECT_FALSE(PrefsSerializationManager::SaveKeystash());
  EXPECT_FALSE(PrefsSerializationManager::SaveKeystash());
  EXPECT_TRUE(queue->shouldSaveThisFrame);
  World::Frame(0.02);
  EXPECT_FALSE(queue->shouldSaveThisFrame);
  EXPECT_FALSE(PrefsSerializationManager::SaveKeystash());
  EXPECT_TRUE(queue->shouldSaveThisFrame);
}
