#!/usr/bin/env python3
"""Writes the reward tables of the events of points into content/resources/game/.

The games read them by line number, so every block is put at its place here.
Run it after changing a ladder or a game's prices, and commit what it writes.
"""
import math
import re
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]


def tidy(amount):
    """To two digits, as a prize is printed."""
    step = 10 ** max(0, int(math.log10(amount)) - 1)
    return round(amount / step) * step


def write(game, event, blocks):
    """blocks: the number of a first line, and the rows from there on."""
    lines = []
    for first, rows in sorted(blocks.items()):
        assert len(lines) <= first, (event, first)
        lines += [""] * (first - len(lines)) + ["\t".join(map(str, row)).rstrip() for row in rows]
    path = ROOT / f"content/resources/game/{game}/GameEvents/{event}/{event}Econ.txt"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text("\n".join(lines) + "\n")


def heading(title):
    return [[title], ["Written by tools/points/tables.py. Lines must keep their numbers."]]


def rising(count, first, last):
    return [tidy(first * (last / first) ** (i / (count - 1))) for i in range(count)]


def groups(starts, letter, shares, worth):
    """Amounts by level, below a line of column names. The last group has no end."""
    ends = [start - 1 for start in starts[1:]] + [0]
    names = ["From", "To", ""] + [f"{letter}{i + 1}" for i in range(len(shares))]
    return [names] + [[start, end, ""] + [tidy(share * worth(start)) for share in shares]
                      for start, end in zip(starts, ends)]


# ---- the forest: acorns grow with the forest, coins and food stay ----

FOREST_GROUPS = [1, 4, 6, 8, 10, 12, 15, 18, 21, 24, 28, 32, 36, 40, 44, 48]
FOREST_SHARES = [5, 8, 12, 18, 25, 35, 50, 75, 150]  # a raid brings 6 to 18


def forest_ladder(event, steps, first_group):
    rows = []
    for i, points in enumerate(rising(steps, 1, 9)):
        if i % 2 == (steps - 1) % 2:
            column = 9 if i == steps - 1 else 1 + i * 8 // (steps - 1)
            rows.append([points, f"A{column}", "acorns"])
        elif i % 6 in (4, 5):
            rows.append([points, 10 + 5 * (i // 6), "food"])
        else:
            rows.append([points, 15 + 5 * (i // 2), "coins"])
    write("Groveline", event, {
        0: heading(event),
        9: [["Points", "Amount", "Type"]] + rows,
        first_group - 1: groups(FOREST_GROUPS, "A", FOREST_SHARES, lambda f: 2 * max(f, 2) - 1)})


def forest():
    forest_ladder("AttackMadness", 21, 34)
    forest_ladder("RaidMadness", 22, 35)
    econ = (ROOT / "games/forest/model/GVQGameEcon.cpp").read_text()
    chests = [int(acorns) for acorns in re.findall(r'\{".*, (\d+)\},', econ)]
    write("Groveline", "ForestMaster", {
        0: heading("ForestMaster"),
        5: [["Forest", "Acorns", "Coins"]] + [[i + 1, tidy(chest / 2), 50 + 25 * (i // 5)]
                                              for i, chest in enumerate(chests)]})


if __name__ == "__main__":
    forest()
