#pragma once
// The name of a day of the week, in the player's language.

#include "engine/data/DateTime.h"

std::string Weekday(DateTime day);
