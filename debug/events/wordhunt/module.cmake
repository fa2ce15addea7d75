uses(debug/panel events/wordhunt)
