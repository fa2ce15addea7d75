#pragma once
// What the games' own home pages begin with: the ways to the five pages that every game has.

class DebugRows;

void ListHomeRows(DebugRows& rows);
