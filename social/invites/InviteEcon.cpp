/*
 * Ties the settings of friend invitations to named knobs, so that their values can be set by name.
 * The table refers to the fields of the one InviteEcon that Get returns.
 */
#include "social/invites/InviteEcon.h"

static const FeatureKnobs inviteKnobs([]() -> KnobTable {
  InviteEcon& econ = InviteEcon::Get();
  // Coin rewards are held between 0 and kMostCoins, RecInterval and RecDelay between 0 and
  // kMostTimes. The other entries name no range here.
  return {
      {"fr_in.enable", econ.FInviterEnabled},
      {"fr_in.FI L C", econ.FInviterLevelComplete},
      {"fr_in.FI C R", econ.FInviterCoinsReward, 0, Knob::kMostCoins},
      {"fr_in.FI FTUX", econ.FInviterFTUX},
      {"fr_in.FI BR I", econ.FInviter_BR_I},
      {"fr_in.FI BR R", econ.FInviter_BR_R, 0, Knob::kMostCoins},
      {"fr_in.FI SI I", econ.FInviter_SI_I},
      {"fr_in.FI SI R", econ.FInviter_SI_R, 0, Knob::kMostCoins},
      {"fr_in.FI GO I", econ.FInviter_GO_I},
      {"fr_in.FI GO R", econ.FInviter_GO_R, 0, Knob::kMostCoins},
      {"fr_in.Rcmd Lvl", econ.RecLevel},
      {"fr_in.RF Itv", econ.RecInterval, 0, Knob::kMostTimes},
      {"fr_in.RF Lmt", econ.RecLimit},
      {"fr_in.RF Dl", econ.RecDelay, 0, Knob::kMostTimes},
      {"h_s.fr_in", econ.friendInvButtonDisplayLevel},
  };
});
