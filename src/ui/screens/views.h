#pragma once

// The open popups and screens as one stack. Each view has a code above 0.
namespace Views {

// TopCode and Back return this while a fade covers the screen, and Back also while the input cover is on.
// Back also returns it when it closes the menu.
constexpr int CoveredCode = 1;

int TopCode();    // The code of the topmost view; 0 if only the game or its menu is visible.
int Back();       // Closes the topmost view as the back key does, and returns its code; 0 if there was none.
void CloseAll();  // Stops at a view that is busy or asks the player first.

}  // namespace Views
