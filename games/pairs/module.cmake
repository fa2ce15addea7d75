uses(economy device events/frame features/gifts features/dailybonus)
computes()
