// Reports for the HUD about the two piggy banks: why one comes or not, and what is in it.

#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugText.h"
#include "events/piggy/PiggyBankHandler.h"
#include "events/piggy/PiggyBankV2Handler.h"

namespace {

std::string Progress(PiggyBankHandler& bank) {
  return Format(
      "\n___Progress Data___\nApples collected: {}\nApples required: {}\nBundle ready: {}\n"
      "Bundle expire: {}\n"
      "\n___Package Data___\nPackage name: {}\nPackage internal ID: {}\nCoin reward : {}\n"
      "Apple reward: {}\nPrice: {}\nUsual Price: {}\nDiscount %: {}\n",
      bank.GoldCurrencyGained, bank.goldCurrencyTarget, bank.BundleReady(), bank.BundleExpireTime(),
      bank.PackageName, bank.PackageID, bank.CoinReward, bank.GoldReward,
      bank.PricePurchaseString(), bank.PriceUsualString(), bank.Discount);
}

std::string Progress(PiggyBankV2Handler& bank) {
  return Format(
      "\n___Progress Data___\nInitial Bank Amount: {}\nCurrent Bank Amount: {}\n"
      "Max Bank Amount: {}\n"
      "\n___Package Data___\nPackage internal ID: {}\nPrice: {}\nPlayer created at: {}\n"
      "Longtime Start Date: {}\nPackage Logic: {}\n",
      bank.initialBankAmount, bank.BankAmountCurrent(), bank.BankAmountMax, bank.PackageID,
      bank.PricePurchaseString(), App::Player()->created_at, bank.HackLongTimePurchaseDate(),
      bank.HackLastPackageLogic());
}

template <class Handler>
std::string Report() {
  const Player& player = *App::Player();
  const std::string trigger = Format(
      "\n___Event Trigger Data___\nFeature cooldown: {}\n"
      "Ignore last purchase and subscription: {}\nPlayer last purchase: {}\nPlayer credit: {}\n"
      "Player last coin spent: {}\n",
      Handler::HackNextAvailableDate(), Handler::hackIgnoreLastPurchase, player.last_purchase,
      player.credits(), player.properties->LastCoinSpent);
  Handler* const bank = Handler::Instance;
  if (!bank || bank->EventCompleted()) return trigger + "\nPiggy Bank event not instantiated\n";
  if (bank->IsEventHidden())
    return trigger + "\nPiggy Bank event data loaded, waiting for be started\n";
  return trigger + Progress(*bank);
}

const DebugText texts[] = {{"GetPiggyBankInfo", Report<PiggyBankHandler>},
                           {"GetPiggyBankV2Info", Report<PiggyBankV2Handler>}};

}  // namespace
