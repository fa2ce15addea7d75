#include "features/wordiq/WordIQManager.h"
#include "net/ServerHandler.h"
#include "tests/debug/panel/DebugTest.h"

using WordIQPageTest = DebugTest;

TEST_F(WordIQPageTest, ALowerScoreOutlivesTheNextSynchronisation) {
  StartServer();
  StartOnTestDevice();
  Open("DebugOptions_WordIQ");
  for (const char* score : {"120.5", "90"}) {
    Do("idle");
    Set("SetLevel", score);
    ServerHandler::Instance()->RequestDataFlush();
    Do("idle");
    EXPECT_EQ(Get("Level"), score);
  }
  Set("SetLevel", "clever");
  Use("AddPlayerIQ_0005");
  Use("AddPlayerIQ_n10");
  EXPECT_NEAR(WordIQManager::Instance()->PlayerIQ(), 80.005, 0.0001);
}
