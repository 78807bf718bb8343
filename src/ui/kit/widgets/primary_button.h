#pragma once

class Button;

// Colors a button yellow if it is the most useful one for the player, otherwise blue.
void SetPrimary(Button& button, bool primary);
