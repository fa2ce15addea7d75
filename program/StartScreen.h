#pragma once

// What the program shows while no game is built in: a greeting of letters that hop when touched.
void BuildStartScreen();
