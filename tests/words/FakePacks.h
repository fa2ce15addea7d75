#pragma once
// Category packs for tests of the word game: pack 1 goes on with NOTE, pack 2 with STONE, and all
// others are at their end.

#include "words/levels/LevelHooks.h"

class FakePacks : public LevelHooks::CategoryPacks {
 public:
  static inline int pack, done;

  // They are the game's packs as long as they exist.
  FakePacks() {
    pack = 1;
    done = 0;
    only_ = this;
    LevelHooks::Get().categoryPacks.answer = [] { return only_; };
  }
  ~FakePacks() override { LevelHooks::Get().categoryPacks.answer = nullptr; }

  int current() const override { return pack; }
  int progress(int) const override { return done; }
  std::string nextWord(int of) const override { return of == 1 ? "NOTE" : of == 2 ? "STONE" : ""; }
  void play(int) const override {}
  void completeLevel() const override { ++done; }
  bool chapterComplete() const override { return false; }
  bool packComplete() const override { return false; }
  void skipToLastOfChapter() const override {}
  void showMainScreen() const override {}

 private:
  static inline const CategoryPacks* only_;
};
