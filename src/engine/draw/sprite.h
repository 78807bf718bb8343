#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

struct AtlasEntry;
struct Picture;

// A picture in the graphics memory, or only its size where nothing is drawn.
class Texture {
public:
    virtual ~Texture() = default;
    static std::shared_ptr<Texture> Make(const Picture& picture);
    int width = 0, height = 0;
};

// A part of a texture, as it is drawn.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    float u0 = 0, v0 = 0, u1 = 1, v1 = 1;  // v0 is the upper edge
    Vec2 size;                             // in layout points
    Vec2 pivot{0.5f, 0.5f};                // from the lower left corner, 0 to 1
    std::array<float, 4> border{};         // left, top, right, bottom in points: those edges don't stretch

    Rect Area() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }  // around its pivot
    // Becomes what the entry says, which lies on that page.
    void Take(const AtlasEntry& entry, std::shared_ptr<Texture> page);
};
using SpriteRef = std::shared_ptr<const Sprite>;

// Sprites by name. An unknown name gives none and one log line; Placeholder() shows where a picture is
// missing.
class Atlas {
public:
    virtual ~Atlas() = default;
    virtual SpriteRef Get(std::string_view name) const = 0;
    virtual bool Has(std::string_view name) const = 0;
};
using AtlasRef = std::shared_ptr<const Atlas>;

// Pictures by key, loaded once and shared while somebody holds them. Loads by Ask are done behind the frame
// loop and always complete, also when they fail: then with none. A picture that was asked for can be drawn at
// once; others go to the graphics card when they are first drawn, which a large one makes felt.
class Pictures {
public:
    static void Open(std::string artFolder, std::string cacheFolder);
    static void Close();
    // Draws everything again where the window's size calls for other pixels; the frame calls it.
    static void FollowScreen();
    static AtlasRef LoadAtlas(std::string_view name);
    static SpriteRef LoadPicture(std::string_view key);  // a whole picture, such as "bg/meadow"
    // A picture file as it was downloaded (PNG, JPEG); none where it is damaged.
    static SpriteRef Decode(std::string_view file);
    static void AskAtlas(std::string name, std::function<void(AtlasRef)> done);
    static void AskPicture(std::string key, std::function<void(SpriteRef)> done);
    static int Loading();  // asked for and not yet delivered
    static Picture Pixels(
        std::string_view key);  // a pixel a point, for who draws it elsewhere; empty on failure
    static bool Has(std::string_view key);
    static SpriteRef White();
    static SpriteRef Placeholder();
    // "ui/button" is sprite "button" of atlas "ui"; where there is no such atlas, the picture of that key.
    static SpriteRef Named(std::string_view name);
};
