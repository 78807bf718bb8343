#include "engine/input/clipboard.h"

#include <SDL.h>

namespace {

std::string own;  // for a game without a window, which has no part in the device's

}  // namespace

void Clipboard::Copy(const std::string& text) {
    own = text;
    SDL_SetClipboardText(text.c_str());
}

std::string Clipboard::Text() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return own;
    char* copied = SDL_GetClipboardText();
    std::string text = copied ? copied : "";
    SDL_free(copied);
    return text;
}
