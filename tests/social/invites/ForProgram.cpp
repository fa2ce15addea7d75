/*
 * Enters invitations as a place where the player wins something, with one function that brings him
 * to the prize and another that collects it and returns the gain. The entry is made while static
 * objects are built, before any test runs.
 */
#include "social/invites/WGInviteManager.h"
#include "tests/program/WonAndPaid.h"

static void Befriend(int friends) {
  Json invites = Json::EmptyArray();
  for (int id = 1; id <= friends; ++id) invites.Add(Json().Set("m_id", id).Set("level", 11));
  WGInviteManager::Instance()->OnPlayerProfileResponse(
      Json().Set("profile", Json().Set("m_id", 123456)).Set("invites", invites));
}

static const WonPlace invitesWon({
    "social/invites",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      // The first list is a baseline and pays nothing. Being empty, it leaves both friends of the
      // next one to be paid: 2 times 240 is 480.
      Befriend(0);
      Befriend(2);
      player.Wait(1);
    },
    [](WonAndPaidTest& player) {
      player.GoTo(SceneType::Lobby);
      Befriend(2);  // as the server says each time
      player.Tap("Collect");
      return player.Gain();
    },
    "480",
});
