#pragma once
// The page that switches the language of the screens, whichever the game offers to its players.

#include "debug/panel/DebugPage.h"
#include "engine/data/Names.h"

#define DEBUG_LANGUAGES \
  en, hi, es_es, fr, id, tr, tl, pt_br, de, es, ko, pl, pt, zh_TW, nl, ru, ms, it, ja, th, zh_CN

class DebugOPtions_Languages : public BrannochDebugOptionsParent<DebugOPtions_Languages> {
 public:
  enum class Languages { DEBUG_LANGUAGES };

  static void LanguageClicked(std::string_view code);
  // Nothing calls this yet. In any case of letters; English for an empty text, none for an unknown
  // one.
  static std::optional<Languages> LanguageStringToEnum(std::string_view text);

 protected:
  void List(DebugRows& rows) override;
};
ENUM_NAMES(DebugOPtions_Languages::Languages, DEBUG_LANGUAGES)
