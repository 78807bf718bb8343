#include "engine/input/clipboard.h"

#include <SDL.h>

namespace {

std::string textWithoutWindow;  // A game without a window can't use the device's clipboard.

}  // namespace

void Clipboard::Copy(const std::string& text) {
    textWithoutWindow = text;
    SDL_SetClipboardText(text.c_str());
}

std::string Clipboard::Text() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return textWithoutWindow;
    char* copied = SDL_GetClipboardText();
    std::string text = copied ? copied : "";
    SDL_free(copied);
    return text;
}
