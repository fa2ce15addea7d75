uses(debug/panel social/invites)
