/*
 * Works on pictures with straight alpha, byte by byte: it finds their drawn part, blends one over
 * another, makes a placeholder and writes PNG files. The functions share no state and reach pixels
 * through Picture::At, which doesn't check its arguments, so their loops must stay within the
 * picture.
 */
#include "engine/art/picture.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>

PixelBox FindDrawnBox(const Picture& picture) {
    // Starts inside out, so that the first drawn pixel sets all four sides.
    PixelBox box{picture.width, picture.height, 0, 0};
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (picture.At(x, y)[3] == 0) continue;
            box.left = std::min(box.left, x);
            box.right = std::max(box.right, x + 1);
            box.top = std::min(box.top, y);
            box.bottom = std::max(box.bottom, y + 1);
        }
    }
    return box;
}

void DrawOver(Picture& target, const Picture& source, int x, int y, float opacity) {
    // The ranges are in coordinates of `source`. With x = -3 they begin at column 3; with x = 6
    // and a target 10 wide they end before column 4.
    const int left = std::max(0, -x), right = std::min(source.width, target.width - x);
    const int top = std::max(0, -y), bottom = std::min(source.height, target.height - y);
    const int opacityByte = std::clamp(int(opacity * 255 + 0.5f), 0, 255);
    for (int row = top; row < bottom; ++row) {
        for (int column = left; column < right; ++column) {
            const uint8_t* from = source.At(column, row);
            uint8_t* to = target.At(x + column, y + row);
            const int alpha = from[3] * opacityByte / 255;
            if (alpha == 0) continue;
            // Over a transparent pixel the color is copied, because the color stored there is
            // invisible and must not tint the result.
            if (alpha == 255 || to[3] == 0) {
                std::copy_n(from, 3, to);
                to[3] = uint8_t(alpha);
                continue;
            }
            // Straight alpha needs a weighted mean. A color of 200 with alpha 128 over an opaque
            // 100 gives `below` = 127 and (200 * 128 + 100 * 127) / 255 = 150. The sum can't be 0,
            // as `alpha` isn't.
            const int below = to[3] * (255 - alpha) / 255;
            const int alphaSum = alpha + below;
            for (int i = 0; i < 3; ++i) to[i] = uint8_t((from[i] * alpha + to[i] * below) / alphaSum);
            to[3] = uint8_t(alphaSum);
        }
    }
}

Picture PlaceholderPicture(int width, int height) {
    Picture picture(width, height);
    // At least 4, because tiny pictures would otherwise divide by 0 below.
    const int squareSide = std::max(4, std::min(width, height) / 6);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const bool odd = (x / squareSide + y / squareSide) % 2;
            const uint8_t color[4] = {255, uint8_t(odd ? 255 : 0), 255, 255};
            std::copy_n(color, 4, picture.At(x, y));
        }
    }
    return picture;
}

bool SavePng(const Picture& picture, const std::string& file) {
    // The surface borrows the pixels of `picture` without copying them, so freeing it leaves them
    // alone. SDL takes a pointer that isn't const.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(picture.rgba.data()), picture.width,
                                           picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return saved;
}
