#pragma once
// Names the trivia game for all that its folders register.

#include "app/Games.h"

inline constexpr Games kTrivia{GameId::Quizline};
