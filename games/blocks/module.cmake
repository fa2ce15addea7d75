uses(economy device features/dailybonus features/lives social/invites)
