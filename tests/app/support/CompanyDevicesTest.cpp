/*
 * Checks who counts as a test device, which models count as weak, and which log types D lets
 * through. SetUp writes a small device list as a resource, and IsTestDevice starts the app over
 * with the given facts before asking. The fresh start matters because the answer, once found,
 * holds for the rest of the run.
 */
#include "app/support/CompanyDevices.h"
#include "app/support/D.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "platform/Device.h"
#include "tests/support/GameTest.h"

class CompanyDevicesTest : public GameTest {
 protected:
  void SetUp() override {
    // The empty ids, the placeholder id and the placeholder address are listed on purpose: a
    // device that reports just those must still be turned away.
    WriteResource("data/Company_Devices.json", R"({
        "deviceIds": [{"id": "an-TESTER", "description": "Anna"}, {"id": ""},
                      {"id": "unidentifiableAndroid"}],
        "allowedAddresses": [{"id": "AA:BB:CC:00:11:22"}, {"id": "dd:ee:ff:00:11:22"}, {"id": ""},
                             {"id": "02:00:00:00:00:00"}],
        "lowEndDevices": ["Old Phone"]})");
  }
  bool IsTestDevice(const std::string& id, const std::string& address) {
    StartOver();
    Device::facts().id = id;
    Device::facts().macAddress = address;
    return CompanyDevices::CompanyDevice();
  }
};

TEST_F(CompanyDevicesTest, ListedByIdOrAddress) {
  // The list has "an-TESTER" while the device reports "TESTER", so the prefix belongs to the
  // list's form of the id.
  EXPECT_TRUE(IsTestDevice("TESTER", ""));
  // The device's address is put into capitals before the comparison, which is why this one is
  // found and the entry in small letters below is not.
  EXPECT_TRUE(IsTestDevice("OTHER", "aa:bb:cc:00:11:22"));
  EXPECT_EQ(CompanyDevices::AllowedId(), "AllowedId: mac AA:BB:CC:00:11:22");
  EXPECT_FALSE(IsTestDevice("OTHER", "dd:ee:ff:00:11:22")) << "the list has capital letters";
  EXPECT_FALSE(IsTestDevice("OTHER", ""));
  EXPECT_FALSE(IsTestDevice("OTHER", "02:00:00:00:00:00")) << "what Android tells everybody";
  EXPECT_FALSE(IsTestDevice("unidentifiableAndroid", ""));
  EXPECT_EQ(CompanyDevices::AllowedId(), "AllowedId: None");

  // Changed without starting over, so the earlier "no" still stands until MakeTestDevice overrules
  // it.
  Device::facts().id = "TESTER";
  EXPECT_FALSE(CompanyDevices::CompanyDevice()) << "settled for this run";
  CompanyDevices::MakeTestDevice();
  EXPECT_TRUE(CompanyDevices::CompanyDevice());
}

TEST_F(CompanyDevicesTest, NobodyIsListedInABrokenList) {
  WriteResource("data/Company_Devices.json", "{");
  EXPECT_FALSE(IsTestDevice("TESTER", ""));
  EXPECT_TRUE(Logged("Company_Devices"));
}

TEST_F(CompanyDevicesTest, LowEndDevices) {
  EXPECT_FALSE(CompanyDevices::isLowEndDevice());
  // No fresh start is needed here: the model is looked up again at each question.
  Device::facts().model = "Old Phone";
  EXPECT_TRUE(CompanyDevices::isLowEndDevice());
}

using DTest = GameTest;

TEST_F(DTest, IsSilentButForWhatWasAskedFor) {
  LogCapture log;
  D::LogS("hidden");
  D::LogClientError("Store is empty");
  // From here "default" passes but the DATA type does not; "all" later lets DATA through as well.
  // The client error above was written before any type was listed.
  D::typeList = {"default"};
  D::LogF("NA", "default", "warn", "{0}+{1}", 1, 2);
  D::Log("NA", DFilters::g::DATA, "log", "hidden");
  D::typeList = {"all"};
  D::Log("NA", DFilters::g::DATA, "log", 3, " saved");
  EXPECT_FALSE(log.Has("hidden"));
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 1u);
  EXPECT_TRUE(Logged("default : Store is empty : "));
  EXPECT_TRUE(log.Has("default : NA : 1+2"));
  EXPECT_TRUE(log.Has("Data / Save & Load : NA : 3 saved"));
}
