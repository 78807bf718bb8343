#pragma once

#include <optional>
#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/canvas.h"

// What can be seen in the interface. One that takes touches hides what lies below it from the finger, and
// hands the touch to its own widget or the nearest one above it.
class Graphic : public Drawable {
public:
    bool takesTouches = false;
    bool blocksTaps = false;  // a lock: the buttons around it don't get its touches, a list still does
    Color tint;               // over its colour; set by the button that it belongs to
};

// A picture in a rectangle: stretched with its borders kept, or partly filled.
class Image : public Graphic {
public:
    // Where it starts; radial: at the top, clockwise.
    enum class Fill { None, Left, Right, Bottom, Top, Radial };
    Fill fill = Fill::None;
    float amount = 1;
    bool keepShape = false;  // fits into the rectangle without stretching
    bool tiled = false;
    bool flipX = false;

    void SetSprite(SpriteRef sprite) { sprite_ = std::move(sprite); }
    void SetSprite(std::string_view name);  // "ui/button"
    const SpriteRef& GetSprite() const { return sprite_; }
    void SetNativeSize();
    void Draw(Painter& painter) override;

private:
    void DrawPart(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    void DrawTiles(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    SpriteRef sprite_;  // none: a plain rectangle in its colour
};

// A text. With a localisation key it follows the language by itself.
class Label : public Graphic {
public:
    TextStyle style;

    void SetText(std::string text);
    void SetKey(std::string key);  // the language's text of that key
    const std::string& Text() const { return text_; }
    const std::string& Key() const { return key_; }
    Vec2 TextSize();         // for the current width
    float FontSize();        // after shrinking
    bool Cut();              // it doesn't fit even at its smallest size
    bool growsTall = false;  // gives its object the height that the text takes
    void Grow();             // does so now; otherwise it happens with each change of the text
    // Of a single line without markup: where in the rectangle the gap before a character lies, and the gap
    // that is nearest to a place.
    float GapBefore(size_t character);
    size_t NearestGap(float x);
    // How far a line was moved that is longer than its rectangle. With it the line ends at the rectangle.
    std::optional<float> moved;
    void Shown() override { Grow(); }
    void Draw(Painter& painter) override;

    // Set by the game: the text of a key in the current language.
    static std::string (*translate)(const std::string& key);
    static void RefreshAll();  // after a change of language

private:
    float LineStart();
    std::string text_, key_;
    TextLayout layout_;
};

// A light that runs over the picture below it; the factor goes from 0 to 1.
class Shine : public Graphic {
public:
    float factor = 0;
    void Draw(Painter& painter) override;
};
