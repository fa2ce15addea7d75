#pragma once
// Once a day recommends another of our games that is not on the device. Who has installed none
// after six of them is left alone for three weeks. What it knows is kept with the player.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

class GameOfTheDay : public KestrelSingleton<GameOfTheDay> {
 public:
  static constexpr std::string_view current_promo_key = "current_game_of_the_day";
  static constexpr std::string_view INSTALLED = "INSTALLED", NON_INSTALLED = "NON_INSTALLED";

  static bool canShow();          // a day has passed
  bool isAvailableAndMustShow();  // chooses the game
  bool isAvailable() const { return isAvailable_; }
  void CheckAvailableAndPrepare(const Json& networkPromos);
  void JustShown();

  std::string promoPackageName, promoName, promoIconImageUrl;  // of the chosen game

 private:
  void CheckPromoAndFlag();  // what came of the last one
  // An entry of the list; null when no game is left to recommend.
  static Json TryPickAPromo(const Json& networkPromos);
  static Json TryPickAPromo_Manual(const Json& head);
  static Json TryPickAPromo_Dynamic(const Json& networkPromos);

  static void PersistCurrentPromo(const Json& record);
  static Json LoadCurrentPromo();
  void ClearCurrentPromo();

  bool isAvailable_ = false;
  bool waitsToBeShown_ = false;
};
