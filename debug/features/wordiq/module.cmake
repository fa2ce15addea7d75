uses(debug/panel features/wordiq)
