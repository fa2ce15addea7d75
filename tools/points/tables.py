#!/usr/bin/env python3
"""Writes the reward tables of the events of points into content/resources/game/.

The games read them by line number, so every block is put at its place here.
Run it after changing a ladder or a game's prices, and commit what it writes.
"""
import json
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


# ---- the forest: acorns are counted in trees, coins stay ----

FOREST_GROUPS = [1, 4, 6, 8, 10, 12, 15, 18, 21, 24, 28, 32, 36, 40, 44, 48]
FOREST_SHARES = [0.1, 0.15, 0.2, 0.25, 0.3, 0.4, 0.5, 0.75, 2]  # of the price of a tree


def forests():
    """For each the price of its first tree and of its last."""
    econ = (ROOT / "games/forest/model/GVQGameEcon.cpp").read_text()
    rows = re.findall(r'\{".*", (\d+), (\d+), (\d+), \w+, \d+\},', econ)
    return [(first, first + more * (trees - 1)) for first, more, trees
            in (map(int, row) for row in rows)]


def forest_ladder(event, steps, first_group):
    last = dict(zip(FOREST_GROUPS, [start - 1 for start in FOREST_GROUPS[1:]] + [len(forests())]))
    tree = lambda start: forests()[last[start] - 1][1]  # also the dearest of the group is paid
    rows = []
    for i, points in enumerate(rising(steps, 1, 9)):
        if i % 2 == (steps - 1) % 2:
            column = 9 if i == steps - 1 else 1 + i * 8 // (steps - 1)
            rows.append([points, f"A{column}", "acorns"])
        else:
            rows.append([points, 15 + 5 * (i // 2), "coins"])
    write("Groveline", event, {
        0: heading(event),
        9: [["Points", "Amount", "Type"]] + rows,
        first_group - 1: groups(FOREST_GROUPS, "A", FOREST_SHARES, tree)})


def forest():
    forest_ladder("AttackMadness", 21, 34)
    forest_ladder("RaidMadness", 22, 35)
    first_trees = [first for first, _ in forests()]
    write("Groveline", "ForestMaster", {
        0: heading("ForestMaster"),
        5: [["Forest", "Acorns", "Coins"]] + [[i + 1, tidy(3 * tree), 50 + 25 * (i // 5)]
            for i, tree in enumerate(first_trees[1:] + first_trees[-1:])]})  # of the next forest


# ---- the restaurant: coins grow with the level, spins with the points ----

RESTAURANT_GROUPS = [1, 5, 7, 9, 11, 13, 15, 18, 21, 24, 28, 32, 36, 40, 45, 50, 55, 60]
SPINS_PER_DEED = 11.6  # at a bet of one, for an attack; the same for a raid
SPINS_BACK = 0.5       # every other step pays so much of the spins that it took
DEEDS_BY_TIER = [(2, 600), (150, 6000), (600, 20000)]  # for the first and the last step


def restaurant_ladder(event, levels, points_per_deed, first_row, tiers):
    """tiers: for each its steps, its columns of coins, and the first line of those."""
    blocks = {0: heading(event)}
    rows = [[] for _ in range(max(steps for steps, _, _ in tiers))]
    for (steps, columns, first_group), deeds in zip(tiers, DEEDS_BY_TIER):
        coin_steps = range(steps % 2, steps - 1, 2)
        for i, needed in enumerate(rising(steps, *deeds)):
            points = tidy(needed * points_per_deed)
            if i in coin_steps:
                column = round(coin_steps.index(i) * (columns - 1) / (len(coin_steps) - 1))
                rows[i] += [points, f"C{column + 1}", "coins"]
            else:
                spins = needed * SPINS_PER_DEED * SPINS_BACK * (2 if i == steps - 1 else 1)
                rows[i] += [points, tidy(5 * math.ceil(spins / 5)), "spins"]
        blocks[first_group - 1] = groups(RESTAURANT_GROUPS, "C", rising(columns, *deeds),
                                         lambda level: 1.5 * levels[level - 1]["attackHitPayout"])
    names = [f"Tier {tier} {cell}" for tier in (1, 2, 3) for cell in ("points", "amount", "type")]
    write("Larderlux", event, blocks | {first_row - 1: [names] + rows})


def restaurant():
    levels = json.loads((ROOT / "content/resources/games/restaurant/LevelDefs.json").read_text())
    restaurant_ladder("AttackMadness", levels, 1, 10, [(23, 12, 36), (17, 9, 57), (15, 8, 78)])
    restaurant_ladder("RaidMadness", levels, 1, 10, [(22, 12, 35), (22, 12, 56), (18, 9, 77)])
    restaurant_ladder("HotNSpicy", levels, 16, 14, [(24, 11, 41), (22, 10, 62), (18, 9, 83)])
    price = lambda level: sum(sum(level[f"buildCosts{i}"]) for i in range(1, 6))
    write("Larderlux", "RestaurantMaster", {
        0: heading("RestaurantMaster"),
        5: [["Level", "Coins", "Spins"]] + [[i + 1, tidy(price(level) / 12), 25 + 5 * (i // 3)]
                                            for i, level in enumerate(levels)]})


if __name__ == "__main__":
    forest()
    restaurant()
