uses(features/gifts features/moregames)
