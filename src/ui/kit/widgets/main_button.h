#pragma once

class Button;

// Colours two buttons that stand side by side: yellow the one that helps the player most, and blue the other.
void ShowMainButton(Button& main, Button& other);
