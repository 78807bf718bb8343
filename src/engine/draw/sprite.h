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
    // Becomes the part of `page` that the entry describes.
    void Take(const AtlasEntry& entry, std::shared_ptr<Texture> page);
};
using SpriteRef = std::shared_ptr<const Sprite>;

// Finds sprites by name. An unknown name gives null and is logged once; Pictures::Placeholder() can mark the
// gap.
class Atlas {
public:
    virtual ~Atlas() = default;
    virtual SpriteRef Get(std::string_view name) const = 0;
    virtual bool Has(std::string_view name) const = 0;
};
using AtlasRef = std::shared_ptr<const Atlas>;

// Loads pictures by key, once, and shares them while somebody holds them. AskAtlas and AskPicture load in the
// background and always call back, with null after a failure. What they bring can be drawn at once; the
// others go to the graphics card when they are first drawn, which takes noticeable time for a large picture.
class Pictures {
public:
    static void Open(std::string artFolder, std::string cacheFolder);
    static void Close();
    // Draws the pictures again, in the background, if the window's new size needs more or fewer pixels. Every
    // frame calls it. Returns true when the new ones have taken the place of the old ones.
    static bool FollowScreen();
    static AtlasRef LoadAtlas(std::string_view name);
    static SpriteRef LoadPicture(std::string_view key);  // a whole picture, such as "bg/meadow"
    // A picture file as it was downloaded (PNG, JPEG); none where it is damaged.
    static SpriteRef Decode(std::string_view file);
    static void AskAtlas(std::string name, std::function<void(AtlasRef)> done);
    static void AskPicture(std::string key, std::function<void(SpriteRef)> done);
    static int Loading();  // asked for and not yet delivered
    // The picture's pixels, one a point, for uses outside the game's drawing. Empty on failure.
    static Picture Pixels(std::string_view key);
    static bool Has(std::string_view key);
    static SpriteRef White();
    static SpriteRef Placeholder();
    // "ui/button" is sprite "button" of atlas "ui"; where there is no such atlas, the picture of that key.
    static SpriteRef Named(std::string_view name);
};
