#pragma once

// The splash screen: sky and sand, and the title's picture as soon as it is loaded.
namespace SplashScreen {

void Show();                 // Draws it at once. It stays until the first scene begins.
const char* TitlePicture();  // Returns the name of the picture in the player's language.

}  // namespace SplashScreen
