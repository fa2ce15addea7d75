#pragma once
// Coins that were won on the board, and are on the balance already, fly from there to the counter.

class Decimal;
class SceneObject;

void ShowCoinsWon(const Decimal& coins, SceneObject* from);
