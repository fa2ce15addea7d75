#pragma once
// What the frame of live events tells and asks of features and games that stand on it.

#include "app/Steps.h"

struct EventHooks {
  static inline Lasting<EventHooks> Get;

  // An event is about to open from the lobby: the daily challenge is no longer being played.
  Steps<> lobbyButtonPressed;
  // The list was closed, and not for one of its events.
  Steps<> listDismissed;
  // So much golden currency came with an offer: the leagues count it as earned.
  Steps<int> goldenCurrencySold;
  // A chest or a gain of points is on show, beside which progress buttons stay in sight.
  Steps<bool&> pointGains;
  bool pointGainShowing() const {
    bool shows = false;
    pointGains.Run(shows);
    return shows;
  }
};
