uses(words features/daily social/invites)
