#pragma once

#include <string>

struct SDL_Window;
class BatchPainter;

// Draws the scene: first the view of each camera, then the interface.
class Renderer {
public:
    // Without a window pictures have a size, but nothing is drawn. On failure `error` is a sentence for the
    // player.
    static bool Open(SDL_Window* window, std::string& error);
    static void Close();

    static void DrawFrame();
    static void ShowFrame();  // Waits for the display's next refresh.
    // Adds new texture pages for letters and figures if the current ones are more than half full. That takes
    // long, so it is called between two battles, while the field can't be seen.
    static void ReservePages();
    // Draws the current frame into a file: a JPEG if its name ends with ".jpg", otherwise a PNG.
    static bool SaveScreenshot(const std::string& file);

    // Returns the triangles of a frame, which are valid until the next call. Works without a window. A quick
    // frame draws only a few new letters, and may leave out texts that need more.
    static const BatchPainter& BuildFrame(bool quick = false);
};
