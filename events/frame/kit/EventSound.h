#pragma once
// Plays a sound by its name, in games that have sound.

#include <string_view>

void PlayEventSound(std::string_view name);
