uses(features/dailybonus)
