#pragma once
// What has changed the player's balances, so that those of two saves can be joined (JoinedSave.h).
//
// Each device has a line in the save: how much it has added, all in all. Only it writes that line,
// so of two saves the one with the later line knows more of that device. The balance from before
// the first line is nobody's.
//
// What has an id, such as a prize or a day's bonus, is no part of the line. It is noted with its
// amounts in a setting of its own, so that it costs the same however many there are, and had once
// for ever, also when he takes it on two devices:
//
//   const Ledger::Once prize(Concat("award ", id));
//   Rewards::Give("credits", amount, {"Award"});

#include "app/due/SameDraw.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>

class Ledger {
 public:
  // With each save: whether this device has added anything since the last one.
  static bool WriteLine();

  // All that comes to the balances while there is one comes by that id, and what chance decides is
  // the same on each device; by an empty id, as if there were none. What comes by none at all is
  // noted otherwise, by whoever gives it.
  class Once {
   public:
    [[nodiscard]] Once() { Begin(); }
    [[nodiscard]] explicit Once(std::string_view id) : id(id) {
      if (!id.empty()) Begin();
    }
    ~Once();
    Once(const Once&) = delete;
    Once& operator=(const Once&) = delete;
    const std::string id;

   private:
    void Begin();
    const Once* around_ = nullptr;  // which goes on after this one
    std::optional<SameDraw> draw_;
  };
  static std::string AtWork();  // by which all comes right now; empty if by none
  static bool Has(std::string_view id);
  static void NoteHad(std::string_view id) { const Once had(id); }  // though it brings nothing
  // Of something that this device has. Whoever knows its next line has heard of it.
  static std::string NewName();
  // So, or after something that is.
  static bool IsNamed(std::string_view id) { return Contains(id, "|"); }
  static bool IsInLines(const Json& lines, std::string_view name);
  // What is paid by an id stays with this save, unless the id begins so (see Price).
  static inline const std::string kPrice = "price ";
  static constexpr std::string_view kOrder = "order ";
  static constexpr std::string_view kReceipt = "receipt ";  // noted by Receipts, with all its goods
  static constexpr std::string_view kLevel = "level ";      // not noted if its end brings nothing
  static std::string OfToday(std::string_view what);        // an id
  // What is earned again and again, such as a full chest, has the id of what it is reached by, or
  // else a new one on each device. Those that take over this save know it by that.
  static void Earn(std::string_view what);
  static std::string Earned(std::string_view what);  // the id of the last one

  static constexpr std::string_view kLines = "balances_by_device",
                                    kHad = "~had ";  // and the id: [when, amounts]
  static Json Had(std::string_view begins = {});     // {id: amounts}, of those that begin so
  static constexpr ptrdiff_t kLatest = 4000, kAtATime = 100;
  // A save has no room for the ids of years. So of older ones that the server has, a mark is left:
  // nothing comes twice, but a save that has missed more than the latest gets no others' amounts.
  static void PutAwayOldest();
  static std::string MarkOf(std::string_view id);
  static std::string KeyOfMark(std::string_view mark);  // of the text that may hold it
  // The same of a save that has all ids in one text, and all marks in another.
  static Json InParts(Json save);
  // Spins come back by themselves, on each device its own. These come to no other one, but aren't
  // missing there either once they are used.
  static constexpr std::string_view kSpins = "ldq_spins", kRecharged = "ldq_spins_recharged";
  static void NoteRecharged(int spins);
  // The settings that are balances, and no others, each with the reward that adds just its amount
  // to it (app/Rewards.h), and what it is called among a purchase's goods.
  struct Balance {
    std::string_view name, reward, good;
  };
  static constexpr Balance kBalances[] = {{"player_credits", "credits", "credits"},
                                          {"player_gems", "gems_won", "gems"},
                                          {"player_stars", "golden_plain", "golden_currency"},
                                          {"player_pet_food", "pets_food", "pets_food"},
                                          {kSpins, "spins", "spins"},
                                          {kRecharged, "", ""},
                                          {"ldq_shields", "", ""},
                                          {"gvq_shields", "", ""},
                                          {"bonusRewardPoints", "", ""},
                                          {"dc_stars", "", ""}};
  // By the names of balances, without those that are 0.
  static Json Sum(const Json& amounts, const Json& others, int sign = 1);

  // This installation's name. A new one on the same device has another, and so a line of its own.
  static std::string Device();
  // All that is added says by whom, so that he is told there if it comes to another save: the
  // device, in short, and how often he was told there before. A line also keeps what it was then.
  static constexpr std::string_view kBy = "by", kBefore = "before";
  static Json By();
  static void NoteTold();
  // What came by an id, with whoever had it last.
  static Json With(const Json& had, const Json& more, const Json& by);
};
