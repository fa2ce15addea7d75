/*
 * Writes the chapter text at the start and again at each "OnLocalize" notification, which names
 * the method as text, hence its entry in FUNCTIONS. Outside normal progression the label is
 * emptied, so that no earlier chapter stays on it.
 */
#include "words/flow/ChapterName.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(ChapterName, Component) {
  FUNCTIONS(OnLocalize);
}

void ChapterName::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  OnLocalize();
}

void ChapterName::OnLocalize() {
  const bool inChapter = PlayingLevel::CurrentGameplayMode() == GameplayMode::NormalProgression;
  Get<Label>()->SetText(inChapter ? Format(Localization::Localize("chapter_#", "Chapter {0}"),
                                           ChapterBookLogic::GetCurrentCumulativeChapter())
                                  : "");
}
