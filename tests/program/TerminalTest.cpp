// What the real program prints, and what it keeps in its log file.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "tests/support/TestFolder.h"

#include <cstdlib>
#include <gtest/gtest.h>

TEST(TerminalTest, APlayerSeesNoChatterAndTheFileHasItAll) {
  for (const std::string device : {"", "--test-device"}) {
    const TestFolder data;
    const std::string log = data.path() + "/log.txt", terminal = data.path() + "/terminal";
    // Until the first scene has its music, or a minute at most.
    const std::string command =
        Concat(BuiltProgram("game"), " --headless --data ", data.path(), " ", device, " >",
               terminal, " 2>&1 & for i in $(seq 600); do grep -qs music ", log,
               " && break; sleep 0.1; done; kill -9 $!");
    ASSERT_EQ(std::system(command.c_str()), 0);
    EXPECT_TRUE(Contains(Files::Read(log).value_or(""), "music"));
    const std::string printed = Files::Read(terminal).value_or("?");
    EXPECT_TRUE(device.empty() ? printed.empty() : Contains(printed, "music")) << printed;
  }
}
