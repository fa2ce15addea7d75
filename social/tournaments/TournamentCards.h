#pragma once
// The cards that the first three of a tournament win. They are those of pets, unless a game answers
// Provider with cards of its own.

#include "app/Steps.h"
#include "features/gifts/GiftReward.h"

struct TournamentCards {
  static inline Lasting<Question<const TournamentCards*>> Provider{"TournamentCards.Provider"};

  virtual ~TournamentCards() = default;
  virtual Gift Give(int cards) const = 0;  // empty where the game has none
  virtual void OnResultsQueued() const {}  // for a window that shall follow them
  virtual void Show(const Gift& given) const = 0;
};
