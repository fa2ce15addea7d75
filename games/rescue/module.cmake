uses(economy device features/gifts features/dailybonus features/lives)
