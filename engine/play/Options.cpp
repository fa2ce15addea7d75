#include "engine/play/Options.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cstdlib>

namespace {

struct Option {
  const char* name;
  std::vector<std::string> values;
  const char* help;
  bool (*set)(Options& options, const std::string* values);
};

template <std::string Options::*member>
bool Text(Options& options, const std::string* values) {
  options.*member = values[0];
  return !values[0].empty();
}

template <bool Options::*member>
bool On(Options& options, const std::string*) {
  return options.*member = true;
}

const std::vector<Option>& All() {
  static const std::vector<Option> all = {
      {"--game", {"NAME"}, "another game than the built-in one", Text<&Options::game>},
      {"--data", {"DIR"}, "the folder with all saved state", Text<&Options::data>},
      {"--headless", {}, "no window; drawing stays real", On<&Options::headless>},
      {"--size",
       {"W", "H"},
       "the screen's pixels, such as 540 960",
       [](Options& options, const std::string* values) {
         return FromText(values[0], options.width) && FromText(values[1], options.height) &&
                options.width > 0 && options.height > 0;
       }},
      {"--drive",
       {"FILE"},
       "play by script (-: standard input); \"help\" there lists the commands",
       Text<&Options::drive>},
      {"--fast", {}, "game time runs as fast as the machine allows", On<&Options::fast>},
      {"--seed",
       {"N"},
       "fixed random numbers",
       [](Options& options, const std::string* values) {
         return FromText(values[0], options.seed.emplace());
       }},
      {"--clock",
       {"TIME"},
       "sets the clock of device and local server, such as 2027-03-01T09:00:00Z",
       [](Options& options, const std::string* values) {
         return FromText(values[0], options.clock.emplace());
       }},
      {"--show",
       {"TEMPLATE", "FILE.png"},
       "a picture of one template, such as ui/card",
       [](Options& options, const std::string* values) {
         options.showTemplate = values[0];
         options.showFile = values[1];
         return !values[0].empty() && !values[1].empty();
       }},
      {"--link", {"URL"}, "the game is opened by that link", Text<&Options::link>},
      {"--test-device", {}, "open the debug operations", On<&Options::testDevice>},
      {"--bot",
       {"MINUTES"},
       "on a test device: the test bot plays for that long",
       [](Options& options, const std::string* values) {
         return FromText(values[0], options.botMinutes) && options.botMinutes > 0;
       }},
      {"--server", {"URL"}, "the game server", Text<&Options::server>},
      {"--content", {"DIR"}, "other templates, art, sounds and words", Text<&Options::content>},
      {"--help", {}, "this text", On<&Options::help>},
  };
  return all;
}

std::string UsualData() {
  const char* const data = std::getenv("XDG_DATA_HOME");
  if (data && data[0] == '/') return Concat(data, "/word-games");
  const char* const home = std::getenv("HOME");
  return home && *home ? Concat(home, "/.local/share/word-games") : "word-games";
}

}  // namespace

Options& Options::current() {
  static Options& options = PerWorld();
  return options;
}

std::string Options::gameData() const {
  if (data.empty() || game.empty()) return data;
  return Files::Inside(data, game).value_or("");
}

std::optional<Options> Options::Parse(const std::vector<std::string>& words, std::string& error) {
  Options options;
  options.data = UsualData();
  for (auto word = words.begin(); word != words.end();) {
    const auto option = std::find_if(All().begin(), All().end(),
                                     [&](const Option& known) { return known.name == *word; });
    if (option == All().end()) {
      error = Concat("There is no option ", *word);
      return std::nullopt;
    }
    const size_t values = option->values.size();
    if (static_cast<size_t>(words.end() - ++word) < values || !option->set(options, &*word)) {
      error = Concat(option->name, " needs ", Join(option->values, " "));
      return std::nullopt;
    }
    word += static_cast<long>(values);
  }
  if (!options.showFile.empty()) {  // only looks
    options.headless = true;
    options.fast = false;  // or its last frame would not be drawn
    options.data.clear();
  }
  return options;
}

std::string Options::Help() {
  constexpr size_t kColumn = 28;
  std::string help;
  for (const Option& option : All()) {
    std::string line = Concat("  ", option.name, " ", Join(option.values, " "));
    line.resize(std::max(kColumn, line.size() + 1), ' ');
    help += line + option.help + "\n";
  }
  return help;
}
