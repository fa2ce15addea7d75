// Short cuts through the collection of letter tiles, and what it holds now.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/PrettyPrint.h"
#include "debug/panel/DebugPage.h"
#include "engine/data/Json.h"
#include "features/alphabet/Alphabet2Manager.h"

namespace {

// Turns the plain letters into a JSON list first, so that boxes and progress are printed in the
// same way as other JSON.
std::string Printed(const std::vector<std::string>& letters) {
  return PrettyPrint::printJSON(JsonList(letters));
}

// Joins the displayed letter and its rarity. The rarity is asked for only when there is a letter;
// with none, the text is " : None".
std::string CurrentTile(Alphabet2Manager& alphabet) {
  const std::string letter = alphabet.GetCurrentCollectionLetter();
  return Format("{0} : {1}", letter, letter.empty() ? "None" : NameOf(alphabet.GetCurrentRarity()));
}

// Keeps no state of its own: the buttons call the manager, and the display rows read the manager
// or the player when they are asked. Rows that work on the manager name it in their member pointer
// or take it as a parameter.
class DebugOptions_Alphabet : public BrannochDebugOptionsParent<DebugOptions_Alphabet> {
  void List(DebugRows& rows) override {
    rows.BackToMain("Alphabet2 Hacks");

    rows.In("Time Savers");
    rows.Button("GetLetterTile", "Collect Displayed Tile", 10, &Alphabet2Manager::QAHACK_GetTile);
    rows.Button("AddLetterTile", "Add Tile (empty board only)", 10,
                &Alphabet2Manager::QAHACK_AddTile);
    rows.Button("GetFullBox", "Fill and Collect Box", 10,
                &Alphabet2Manager::QAHACK_FillBoxAndCollect);
    rows.Button("GetFullCollection", "Complete Collection", 10,
                &Alphabet2Manager::QAHACK_CompleteCurrentCollection);

    rows.In("Econ");
    // Bound to the manager's static flag itself, so an edit takes effect without a setter.
    rows.Edits("AlwaysPostLevel", "Always Post-Level Tile", 10,
               &Alphabet2Manager::QAHACK_alwaysPostLevelTile);
    rows.Button("RunSample", "Sample Tile Draws Until Complete", 10,
                &Alphabet2Manager::QAHACK_SampleTileCollection);

    rows.In("Display");
    rows.Shows("CurrentTile", "Current Displayed Tile", 10, CurrentTile);
    // The getter returns a list of letters, so a lambda wraps it to turn the list into text. The
    // progress row below does the same.
    rows.Shows("CurrentBox", "Current Box", 10, [](Alphabet2Manager& alphabet) {
      return Printed(alphabet.GetCurrentCollectionBox());
    });
    rows.Shows("CurrentProg", "Current Progress", 10, [](Alphabet2Manager& alphabet) {
      return Printed(alphabet.GetCurrentCollectionProgress());
    });
    // This row and the next read the player's properties instead of the manager, which is why
    // their lambdas take no parameter.
    rows.Shows("CurrentLang", "Current Collection Language", 10,
               [] { return App::Player()->properties->ab_currentLanguage; });
    rows.Shows("CurrentCollectionIndex", "Current Collection Index", 10,
               [] { return App::Player()->properties->ab_currentCollectionIndex; });
    rows.Shows("CurrentLevelIndex", "Current Level Tracking", 10, [](Alphabet2Manager& alphabet) {
      return PrettyPrint::printJSON(alphabet.GetLevelTracking());
    });
  }
};

// The class is hidden in this unnamed namespace, so this object is what makes the page known, here
// for all games. Nothing refers to it by name, yet without it the page would be gone.
const DebugPage::Entry<DebugOptions_Alphabet> page(kAllGames);

}  // namespace
