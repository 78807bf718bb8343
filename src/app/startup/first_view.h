#pragma once

// What a player sees first: sky and sand, and the title's picture as soon as it has been drawn.
namespace FirstView {

void Show();            // at once, whatever the program does next; until the first scene takes over
const char* Picture();  // the title's, in the player's language

}  // namespace FirstView
