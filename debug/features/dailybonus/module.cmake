uses(debug/panel features/dailybonus)
