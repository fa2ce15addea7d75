#pragma once
// A log for debugging that stays silent until its kind of message is asked for. Errors that the
// game server should hear of always come through: D::LogClientError("Store is empty").

#include "engine/data/Text.h"

#include <string>
#include <string_view>
#include <vector>

struct DFilters {
  static constexpr std::string_view ALL = "all";  // enables every filter
  static constexpr std::string_view DEFAULT = "default";

  struct g {
    static constexpr std::string_view UI = "UI & User Control";
    static constexpr std::string_view APP = "General APP";
    static constexpr std::string_view DATA = "Data / Save & Load";
    static constexpr std::string_view LOCALIZATION = "Localization & Language";
    static constexpr std::string_view SCENE = "Scene Management";
    static constexpr std::string_view COMMUNICATION = "External Communication";
  };
  struct dev {
    static constexpr std::string_view NA = "NA";  // no developer in particular
  };
};

class D {
 public:
  static constexpr std::string_view vLog = "log", vWarn = "warn", vError = "error";

  static std::vector<std::string>& typeList;  // the enabled filters
  static bool allow(std::string_view filter);

  static void Log(std::string_view developer, std::string_view filter, std::string_view visualType,
                  const auto&... values) {
    if (allow(filter)) LogOut(Concat(filter, " : ", developer, " : ", values...), visualType);
  }
  // Nothing calls this yet. D::LogF("NA", "default", "log", "{0} of {1}", 3, 10)
  static void LogF(std::string_view developer, std::string_view filter, std::string_view visualType,
                   std::string_view formatString, const auto&... values) {
    if (allow(filter)) Log(developer, filter, visualType, Format(formatString, values...));
  }
  static void LogS(const auto&... values) {
    Log(DFilters::dev::NA, DFilters::DEFAULT, vLog, values...);
  }
  static void LogClientError(std::string_view developer,
                             std::string_view filter = DFilters::DEFAULT, const auto&... values) {
    LogOut(Concat(filter, " : ", developer, " : ", values...), vError);
  }

 private:
  static void LogOut(const std::string& text, std::string_view visualType);
};
