#pragma once
// Nothing uses this yet. What the main currency is called in a game.

#include <string>

struct GameCurrencyTheme {
  std::string mainCurrencyPrettyName;

  const std::string& MainCurrencyPrettyName() {
    if (mainCurrencyPrettyName.empty()) mainCurrencyPrettyName = "Credits";
    return mainCurrencyPrettyName;
  }
};
