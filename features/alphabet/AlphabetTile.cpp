#include "features/alphabet/AlphabetTile.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/kit/EventSound.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

using This = AlphabetTile;
static const auto described = Describe<This, CellThing>("AlphabetTile")
                                  .Field("commonBG", &This::commonBG)
                                  .Field("uncommonBG", &This::uncommonBG)
                                  .Field("rareBG", &This::rareBG)
                                  .Field("superBG", &This::superBG)
                                  .Field("petBG", &This::petBG)
                                  .Required("bgImage", &This::bgImage)
                                  .Field("mark", &This::mark)
                                  .Field("useParentLetter", &This::useParentLetter)
                                  .Field("useVideoLetter", &This::useVideoLetter)
                                  .Field("addOnClickAction", &This::addOnClickAction);

void This::OnCreated() {
  if (useParentLetter || useVideoLetter) Init(false);
}

void This::Init(bool showPet) {
  Alphabet2Manager* const alphabet = Alphabet2Manager::Instance();
  if (!alphabet) return;
  LeaveCell();
  parentCell = object()->GetAbove<Cell>();
  if (parentCell && addOnClickAction) {
    const Action visitPet = [] { Alphabet2Manager::Pet()()->visit(); };
    const Action explain = [] { Alphabet2Manager::onTileClicked(); };
    prevCellClickedAction =
        std::exchange(parentCell->CellClickedAction, showPet ? visitPet : explain);
  }
  if (mark) mark->SetActive(!showPet);
  if (showPet) return bgImage->SetSprite(petBG);
  Setup(alphabet->GetRarity(useParentLetter && parentCell ? parentCell->letter
                            : useVideoLetter              ? alphabet->GetCurrentVideoRewardLetter()
                                             : alphabet->GetCurrentCollectionLetter()));
}

void This::Setup(LetterRarity rarity) {
  const SpriteRef sprites[] = {commonBG, uncommonBG, rareBG, superBG};
  bgImage->SetSprite(sprites[static_cast<size_t>(rarity)]);
}

void This::LeaveCell() {
  if (parentCell && addOnClickAction) parentCell->CellClickedAction = prevCellClickedAction;
  parentCell = nullptr;
}

void This::Win() {
  OnWordSubmitted(line()->answer, false);
}

// The flyout fetches it, unless that has to wait for another one.
Routine This::FlyAway() {
  LeaveCell();
  PlayEventSound("AlphabetTileFound");
  co_await Tween::Scale(object(), 1.35f, 0.3f).SetEase(Ease::kOutBack);
  co_await Seconds(1.2);
  co_await Tween::Scale(object(), 0, 0.25f).SetEase(Ease::kInBack);
}
