uses(economy device features/dailybonus social/invites)
