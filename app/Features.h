#pragma once
// What one part of the game may promise of another. Whoever names a feature that it does not own,
// in a reminder, an offer, a badge or a text, asks here first:
//
//   if (Features::IsOpen(Features::Get().clubs)) Remind("Join a Club!");
//
// The feature answers from its own folder:
//
//   static const Answer goalsOpen(kWordGames, Features::Get().goals,
//                                 []() -> std::optional<int> { ... });

#include "app/Steps.h"

#include <optional>

struct Features {
  // The player's level from which on it is there. None: not in this game, in this language or with
  // these knobs.
  using OpensAt = Question<std::optional<int>>;

  OpensAt dailyBonus{"Features.dailyBonus"}, dailyChallenge{"Features.dailyChallenge"},
      events{"Features.events"}, pickerHint{"Features.pickerHint"}, goals{"Features.goals"},
      clubs{"Features.clubs"}, alphabet{"Features.alphabet"}, categories{"Features.categories"};

  static Features& Get();
  static bool IsOpen(const OpensAt& feature);  // to this player, now
};
