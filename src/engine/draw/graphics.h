#pragma once

#include <string>

struct SDL_Window;
class BatchPainter;

// Draws the scene: what the world's cameras see, one after the other, and the interface over it.
class Graphics {
public:
    // Without a window pictures keep their size, but nothing can be drawn. A false answer comes with one
    // clear sentence in `error`.
    static bool Open(SDL_Window* window, std::string& error);
    static void Close();

    static void DrawFrame();
    static void ShowFrame();  // waits for the display's next beat
    // Begins new pages for letters and figures where the last ones have little room left. That takes long, so
    // it is done while a cover hides the field.
    static void MakeRoom();
    // Draws the present frame into a file: a JPEG if its name ends with ".jpg", else a PNG.
    static bool Save(const std::string& file);

    // What a frame is made of; needs no device. The result holds until the next frame. A quick frame leaves
    // some work for the next ones, and texts and icons out that wait for it.
    static const BatchPainter& Build(bool quick = false);
};
