#pragma once

// The open popups and screens as one stack. Each view has a code above 0.
namespace Views {

constexpr int Covered = 1;  // the code of the input cover and of a fade

int Top();        // the code of the topmost view; 0 if only the game or its menu can be seen
int Back();       // closes the topmost view like the back key, and returns its code; 0 if there was none
void CloseAll();  // stops at a view that is busy or asks the player first

}  // namespace Views
