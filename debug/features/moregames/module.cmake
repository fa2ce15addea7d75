uses(debug/panel features/moregames)
