uses(economy device words features/gifts features/dailybonus features/lives)
computes()
