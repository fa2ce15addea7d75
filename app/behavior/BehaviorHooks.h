#pragma once
// What the behaviour of a game asks of features that live on higher floors, and tells them. Each
// feature plugs itself in from its own .cpp, as with PlayerHooks:
//
//   static const Answer playing(kAllGames, BehaviorHooks::Get().playingCategoryPack,
//                               [] { return CategoryPacksManager::Instance()->IsPlaying(); });

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

class Json;

struct BehaviorHooks {
  static inline Lasting<BehaviorHooks> Get;

  Question<bool> playingCategoryPack{"BehaviorHooks.playingCategoryPack"};
  Question<std::string> playersClub{
      "BehaviorHooks.playersClub"};  // its id on the server; empty without a club

  // Opens a level that is solved, but was not won before the game was killed. None: there is none.
  Question<Action> solvedLevel{"BehaviorHooks.solvedLevel"};

  // Once before each change of scene, whoever asked for it: what stands settles what it must.
  Steps<> sceneWillLoad;
  // The player is led to the scene that stands: what lies over it closes.
  Steps<> sceneWillShow;
  // The store closed and nothing was bought: a video may help.
  Steps<> storeLeftWithoutPurchase;
  Steps<> levelChangedByHand;

  // Add what the feature knows to the event.
  Steps<Json&> coinsSpent;
  Steps<Json&> gemsSpent;
  Steps<Json&> sessionEnds;
};
