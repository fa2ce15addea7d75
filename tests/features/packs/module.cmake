uses(social/account)
