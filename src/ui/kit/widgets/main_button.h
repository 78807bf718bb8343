#pragma once

class Button;

// Colors a button: yellow if it is the one that helps the player most, else blue.
void ShowAsMain(Button& button, bool main);
