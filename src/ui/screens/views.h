#pragma once

// What lies over the game, from the top down: popups, then screens. A view is named by a code above 0.
namespace Views {

constexpr int Covered = 1;  // by the input cover or a fade

int Top();        // what the player is looking at; 0: the game, or only its menu
int Back();       // closes the topmost, as the back key does, and answers its code; 0: there was none
void CloseAll();  // down to one that is busy or asks first: the player decides then

}  // namespace Views
