#pragma once
// Who may begin to play. Anybody can send as many newcomers as he likes, so each address has a
// share of its own: a flood keeps out only who comes from where it comes from, and not for long.
// A game that is kept out plays on by itself, and asks again with every screen.
//
// Who began and never sent anything of his own is forgotten after a day, and sooner when very many
// come. He loses nothing by it: when his game is heard from again, it brings all that he is.

#include "server/Route.h"

class Newcomers {
 public:
  // Whether the caller's address has some of its share left. Then he has begun.
  static bool MayBegin(ServerCall& call);
};
