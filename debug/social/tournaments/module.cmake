uses(debug/panel social/tournaments)
