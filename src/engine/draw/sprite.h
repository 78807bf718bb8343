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

// A picture in the graphics memory. If the game draws nothing, only its size is used.
class Texture {
public:
    virtual ~Texture() = default;
    static std::shared_ptr<Texture> Make(const Picture& picture);
    int width = 0, height = 0;
};

// A rectangle of a texture that is drawn as one picture.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    float u0 = 0, v0 = 0, u1 = 1, v1 = 1;  // v0 is the upper edge.
    Vec2 size;                             // Layout points.
    Vec2 pivot{0.5f, 0.5f};                // From the lower left corner, 0 to 1.
    // The widths of the left, top, right and bottom edges that don't stretch, in points.
    std::array<float, 4> border{};

    // Returns the sprite's rectangle, with its pivot at 0, 0.
    Rect Area() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    // Makes this sprite show the entry's rectangle of `page`.
    void SetFromAtlas(const AtlasEntry& entry, std::shared_ptr<Texture> page);
};
using SpriteRef = std::shared_ptr<const Sprite>;

// Finds sprites by name. An unknown name returns null and is logged once. Pictures::Placeholder() can be
// shown instead.
class Atlas {
public:
    virtual ~Atlas() = default;
    virtual SpriteRef Get(std::string_view name) const = 0;
    virtual bool Has(std::string_view name) const = 0;
};
using AtlasRef = std::shared_ptr<const Atlas>;

// Loads pictures by key. Each is loaded once and shared as long as it is used. LoadAtlasAsync and
// LoadPictureAsync load in the background and always call `done`, with null after a failure. A picture from
// LoadPictureAsync is already on the graphics card; all others are uploaded when they are first drawn, which
// takes noticeable time for a large picture.
class Pictures {
public:
    static void Open(std::string artFolder, std::string cacheFolder);
    static void Close();
    // Called in every frame. If the window's new size needs another resolution, redraws all pictures in the
    // background. Returns true in the frame in which the new pictures replace the old ones.
    static bool UpdateResolution();
    static AtlasRef LoadAtlas(std::string_view name);
    static SpriteRef LoadPicture(std::string_view key);  // A single large picture, such as "bg/meadow".
    // Takes the content of a PNG file. Returns null if it is damaged or larger than 4096 x 4096 pixels.
    static SpriteRef Decode(std::string_view file);
    static void LoadAtlasAsync(std::string name, std::function<void(AtlasRef)> done);
    static void LoadPictureAsync(std::string key, std::function<void(SpriteRef)> done);
    static int LoadingCount();  // The number of loads in the background that haven't finished.
    // Returns the picture's pixels, one per point, for the window's icon and the like. Empty after a failure.
    static Picture LoadPixels(std::string_view key);
    static bool Has(std::string_view key);  // Takes the key of a picture or the name of an atlas.
    static SpriteRef WhiteSprite();
    static SpriteRef Placeholder();
    // Returns sprite "button" of atlas "ui" for "ui/button". If there is no such atlas, loads the picture of
    // that key. Returns the placeholder after a failure.
    static SpriteRef FindSprite(std::string_view name);
};
