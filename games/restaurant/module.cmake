uses(economy device events/points features/dailybonus features/gifts features/raids)
computes()
