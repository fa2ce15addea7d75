uses(social/clubs events/crownclash)
