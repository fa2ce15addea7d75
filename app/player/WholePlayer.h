#pragma once
// All that makes a player lies in two places:
//
//   his save          every setting, but for the few of the device (see the .cpp): balances,
//                     levels, words, books, pets, goals, events, what a day gives once, what is
//                     owed
//   the game server   what others see or do, by his id: club, friends and their code, forest,
//                     raids, invites, rankings, letter bank, tickets
//
// The server also keeps a copy of the save. So whoever has the id and the copy has the whole
// player, and one road brings him back, after a new installation, with a damaged save and on
// another device. Only where there is no copy, as for a test player, does his record bring back
// what it has (Player).
//
// Each synchronisation sends what has changed in the save since the one that the server has, or the
// whole where that isn't known, as at first in each run: another version of the game may have been
// played before. A save has a name, and says on which ones it builds. The server takes one that
// builds on its own. Otherwise another device was faster: the game gets that save, joins its own
// with it (JoinedSave.h), and starts anew with what comes of it.

#include "app/player/Prefs.h"

#include <functional>

class WholePlayer {
 public:
  // After a damaged save the first scene waits for him, also when the game is killed. Without a
  // connection he may choose to play from the beginning meanwhile.
  static inline StoredSetting<int> isAwaited{"save_lost"};

  // The save, by kind of value. What it enciphers is plain here.
  static Json Save();
  static bool IsOfDevice(std::string_view key);            // a setting that is not in it
  static Json In(const Json& save, std::string_view key);  // one that holds JSON
  // The same of a few settings, and their way back.
  using Wanted = std::function<bool(std::string_view key)>;
  static Json Copy(const Wanted& isWanted);
  static void PutBack(const Json& copy, const Wanted& isWanted = std::not_fn(IsOfDevice));

  // After this frame the game starts anew with that save, also with an empty one, and perhaps as
  // somebody else. All of it reaches the disk at once, with what `then` changes. What stays with
  // the device, but is the present player's, waits there until he is back.
  static void StartAnewAs(const std::string& id, const std::function<Json()>& save,
                          bool bringsBought, const Action& then);

  // He has signed out. The game starts anew with a copy of his save, as that player's: without what
  // is his alone, and unless it `isWhole`, with the balances of a newcomer.
  static void LeaveCopyTo(const std::string& id, bool isWhole, const Action& then);

  // With each synchronisation.
  static void AddTo(Json& request);
  static void ServerHas(const std::string& name);  // it has kept that one
  static void SendWholeNext();                     // or refused it
  // Whether the answer brings a save with which the game starts anew after this frame. Then nothing
  // else in it matters. Until then the save stays as it is, so that a game that is killed asks
  // again. So it does for a newcomer who is told first. Who signs in names the texts that change
  // with it, {setting: text}; null: that one goes.
  static bool ComesBack(const Json& answer, const Json& changed = {});
  // What he has done elsewhere is here, but joins his game only when he is back the next time.
  static bool joinsLater();

  // He has got further elsewhere. If he has done something here, that waits until he has been told.
  struct News {
    int level = 0;   // on which the game goes on
    Json cameAlong;  // from here: {balance: amount}
    bool isBuiltHereLost = false;
    bool isAny = false;
  };
  // He is at a rest. Who has nothing to be told goes on unseen; a solved level is won first.
  static void TellOrGoOn(bool mayGoOn = true);
  static bool waits();  // until he has read it
  static std::function<News()>& news;
  static void GoOn();
};
