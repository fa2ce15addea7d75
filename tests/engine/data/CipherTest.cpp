/*
 * Checks that a text can be opened only with the secret and the name it was protected with, and
 * that damage is noticed. Fixed samples hold the stored form and the digests to what they are
 * today.
 */
#include "engine/data/Cipher.h"

#include <gtest/gtest.h>
#include <set>

TEST(CipherTest, OpensWhatItProtected) {
  // The length is given because the text holds a zero byte, at which a plain literal would end.
  const std::string binary("a\0b\xff", 4);
  for (const std::string& text :
       {std::string(), std::string("12.5"), binary, std::string(100'000, 'x')}) {
    const std::string hidden = Encrypt(text, "secret", "coins");
    EXPECT_EQ(Decrypt(hidden, "secret", "coins"), text);
    EXPECT_EQ(Decrypt(hidden, "Secret", "coins"), std::nullopt);
    EXPECT_EQ(Decrypt(hidden, "secret", "gems"), std::nullopt);
  }
}

TEST(CipherTest, ReadsWhatIsStored) {
  PrepareCipher("secret");  // goes on beside what follows
  EXPECT_EQ(Decrypt("1:sAfPkQNk/z//6lF17FKXXRsFoelkiQ4MQO/leZpOBEg=", "secret", "coins"), "1250");
}

TEST(CipherTest, NoticesEveryChange) {
  const std::string hidden = Encrypt("1250", "secret");
  for (size_t i = 0; i < hidden.size(); ++i) {
    std::string changed = hidden;
    // An 'A' becomes a 'B', since writing 'A' over it would change nothing.
    changed[i] = changed[i] == 'A' ? 'B' : 'A';
    EXPECT_EQ(Decrypt(changed, "secret"), std::nullopt) << "letter " << i;
    EXPECT_EQ(Decrypt(hidden.substr(0, i), "secret"), std::nullopt) << "cut at " << i;
  }
  // The same bytes as above, in another spelling.
  EXPECT_EQ(Decrypt("1:sAfPkQNk/z//6lF17FKXXRsFoelkiQ4MQO/leZpOBEh=", "secret", "coins"),
            std::nullopt);
}

TEST(CipherTest, NeverWritesTheSameTwice) {
  std::set<std::string> seen;
  for (int i = 0; i < 100; ++i) seen.insert(Encrypt("1250", "secret"));
  // Texts that were equal would fall together in the set and leave fewer than 100.
  EXPECT_EQ(seen.size(), 100u);
}

TEST(CipherTest, TakesDigests) {
  EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(HmacSha256("what do ya want for nothing?", "Jefe"),
            "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
}
