/*
 * Checks what the game learns about its device: id, country, locale, model, system version and
 * time zone. The tests put values into Device::facts or remove a native plugin, then ask for the
 * result. World::Reset before and after each test forgets what was stored, because ids and the
 * country are remembered once found.
 */
#include "engine/data/Clock.h"
#include "engine/scene/World.h"
#include "platform/Device.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"
#include "platform/NativePlugin.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

class DeviceTest : public testing::Test {
 protected:
  DeviceTest() { World::Reset(); }
  ~DeviceTest() override { World::Reset(); }
};

TEST_F(DeviceTest, WithoutAUsableIdEachInstallationMakesItsOwn) {
  std::string former;
  // An empty id, this particular id and a missing plugin all lead to an id made up by the game. It
  // must stay the same when asked again and differ after the next reset.
  for (const std::string given : {"", "9774d56d682e549c", "no plugin"}) {
    World::Reset();  // forgets what was stored
    Device::facts().id = given;
    if (given == "no plugin") NativePlugin::Remove("DeviceIdPlugin");
    const std::string id = DeviceIdPlugin::GetDeviceId();
    EXPECT_THAT(id, testing::MatchesRegex("uia-[A-Z]{12}"));
    EXPECT_EQ(DeviceIdPlugin::GetDeviceId(), id);
    EXPECT_NE(id, std::exchange(former, id));
  }
}

TEST_F(DeviceTest, AFailedCallDoesNotMakeThePlayerAnotherOne) {
  Device::facts().id = "a1b2";
  EXPECT_EQ(DeviceIdPlugin::GetDeviceId(), "an-a1b2");
  NativePlugin::Remove("DeviceIdPlugin");
  // The first answer was stored, so the id survives the loss of the plugin.
  EXPECT_EQ(DeviceIdPlugin::GetDeviceId(), "an-a1b2");
}

TEST_F(DeviceTest, MissingPluginsHaveFallbacks) {
  Device::facts().localeCountry = "DE";
  EXPECT_EQ(DeviceProperties::LocaleFromDevice(), "en-DE");
  EXPECT_EQ(DeviceIdPlugin::GetCountryFromLocale(), "DE");
  for (const char* plugin : {"DeviceIdPlugin", "DeviceProperties"}) NativePlugin::Remove(plugin);
  EXPECT_EQ(DeviceIdPlugin::GetCountryFromLocale(), "DE") << "asked once";
  EXPECT_EQ(DeviceIdPlugin::GetClientVersion(), "1.0");
  // The country was remembered, but the locale is asked for each time and falls back to en-US.
  EXPECT_EQ(DeviceProperties::LocaleFromDevice(), "en-US");
}

TEST_F(DeviceTest, ShortNamesOfModelAndSystem) {
  Device::facts().model = "Acme P7";
  Device::facts().osVersion = "Android OS 11 / API-30";
  EXPECT_EQ(DeviceProperties::SimpleDeviceModel(), "P7");
  EXPECT_EQ(DeviceProperties::SimpleOSVersion(), "11");
  // Without a second word the model stays whole, whereas a system text without a version gives an
  // empty one.
  Device::facts().model = Device::facts().osVersion = "Plain";
  EXPECT_EQ(DeviceProperties::SimpleDeviceModel(), "Plain");
  EXPECT_EQ(DeviceProperties::SimpleOSVersion(), "");
}

TEST_F(DeviceTest, TimeZoneInWholeHours) {
  // Halves go to the even neighbour: 5.5 becomes 6 but 4.5 becomes 4, and -2.5 becomes -2 but -3.5
  // becomes -4.
  const std::pair<double, int> cases[] = {{-5, -5},   {5.5, 6},  {4.5, 4}, {-2.5, -2},
                                          {-3.5, -4}, {5.75, 6}, {0, 0}};
  for (const auto& [hours, rounded] : cases) {
    Clock::SetTimeZone(TimeSpan::FromHours(hours));
    EXPECT_EQ(DeviceIdPlugin::GetTimeZone(), rounded) << hours;
  }
  Clock::Reset();
}
