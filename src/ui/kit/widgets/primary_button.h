#pragma once

class Button;

// Colors a button yellow if the game advises the player to press it, otherwise blue.
void SetPrimary(Button& button, bool primary);
