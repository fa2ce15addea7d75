/*
 * Works out the fee for the next level and takes it. Pay makes sure that a phrase can be set up
 * before it touches the coins, and begins the entry once the purchase has gone through.
 */
#include "games/phrases/play/EntryFee.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "common/Localization.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

int EntryFee::Due() {
  return SWQDataParser::Instance()->CanResumeGame() ? 0 : SWQEcon::Get().LevelEntryFee();
}

bool EntryFee::Affordable() {
  return Price{Due()}.CanPay();
}

bool EntryFee::Pay(std::string_view source) {
  // Due is asked before SetupLevel runs, so the price cannot shift in between.
  const Price fee{.amount = Due(), .source = std::string(source), .animated = true};
  // A trial run: the level itself is dropped, and just its success counts.
  if (SWQGameplayState level; !SWQDataParser::Instance()->SetupLevel(level)) {
    ExplainNoPhrases();
    return false;
  }
  SWQGameplayController::currentGameplayMode = SWQGameplayMode::normal;
  if (fee.amount == 0) return true;
  PlaySound(GeneralClip::CoinDeposit);
  const Paid entry = SWQDataParser::Instance()->Entry();
  if (!entry.Buy(fee)) return false;
  entry.Begin();
  return true;
}

void EntryFee::ExplainNoPhrases() {
  WGMessagePopup::TellIn(
      MetaGame().ShowNext<WGMessagePopup>(),
      Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("swq_no_phrases", "The phrases could not be loaded."), [] {
        // Someone already in the lobby stays there without a reload.
        if (MetaGame().getActiveSceneType() != SceneType::Lobby)
          MetaGame().LoadScene(SceneType::Lobby, false);
      });
}
