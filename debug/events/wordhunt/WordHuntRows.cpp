/*
 * Gives two event pages the same word hunt buttons from one shared list, so a change to the list
 * reaches both.
 */
#include "debug/panel/DebugPage.h"
#include "events/wordhunt/WordHuntEvent.h"

static void List(DebugRows& rows) {
  rows.In("Word Hunt Specific");
  rows.Button("SetWordHuntWords", "Set current extra words as event words", 6,
              &WordHuntEvent::SetRequiredWordsAsCurrentExtraWords);
  rows.Button("CollectWordHuntWord", "collect next smallest word", 6,
              &WordHuntEvent::HackCollectSmallestWord)
      .Needs(
          [] {
            // Strictly less: with 4 of 5 points a word can still be collected, with 5 of 5 the
            // condition fails.
            return WordHuntEvent::Instance->PointsCollected() <
                   WordHuntEvent::Instance->PointsRequired();
          },
          "No word is left to find.");
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", List);
static const DebugPage::More onForestEvents(kAllGames, "DebugOptions_GameEvents_GVQ", List);
