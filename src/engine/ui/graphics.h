#pragma once

#include <optional>
#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/canvas.h"

// The base of everything visible in the interface. A graphic that takes touches keeps them from whatever it
// covers, and passes them to the widget of its own object or of the nearest parent that has one.
class Graphic : public Drawable {
public:
    bool takesTouches = false;
    bool blocksTaps = false;  // for a lock: taps don't reach the button around it, drags still scroll
    Color tint;               // multiplies its color; set by the button that it belongs to
};

// Draws a picture in a rectangle: stretched with its borders kept, or only partly, as a progress bar does.
class Image : public Graphic {
public:
    // The side where the visible part begins. Radial begins at the top and goes clockwise.
    enum class Fill { None, Left, Right, Bottom, Top, Radial };
    Fill fill = Fill::None;
    float amount = 1;        // how much of it is visible, 0 to 1
    bool keepShape = false;  // fits into the rectangle without stretching
    bool tiled = false;
    bool flipX = false;

    void SetSprite(SpriteRef sprite) { sprite_ = std::move(sprite); }
    void SetSprite(std::string_view name);  // "ui/button"
    const SpriteRef& GetSprite() const { return sprite_; }
    void Draw(Painter& painter) override;

private:
    void DrawPart(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    void DrawTiles(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    SpriteRef sprite_;  // none: a plain rectangle in its color
};

// Shows a text. One that was set by its localization key changes with the language by itself.
class Label : public Graphic {
public:
    TextStyle style;

    void SetText(std::string text);
    void SetKey(std::string key);  // shows the text of that key in the current language
    const std::string& Text() const { return text_; }
    const std::string& Key() const { return key_; }
    Vec2 TextSize();         // for the current width
    float FontSize();        // after shrinking
    bool Cut();              // whether the text doesn't fit even at its smallest size
    bool growsTall = false;  // gives its object the height that the text takes
    void Grow();             // does so now; otherwise it happens with each change of the text
    // Both work for a single line without markup. GapBefore returns the x of the gap before a character,
    // within the rectangle; NearestGap returns the gap that is nearest to `x`.
    float GapBefore(size_t character);
    size_t NearestGap(float x);
    // Scrolls a line that is longer than its rectangle, and clips it there.
    std::optional<float> moved;
    void Shown() override { Grow(); }
    void Draw(Painter& painter) override;

    // Returns the text of a key in the current language. The game sets it.
    static std::string (*translate)(const std::string& key);
    static void RefreshAll();  // after a change of language

private:
    float LineStart();
    std::string text_, key_;
    TextLayout layout_;
};

// Draws a streak of light that runs over the picture below it, as the factor goes from 0 to 1.
class Shine : public Graphic {
public:
    float factor = 0;
    void Draw(Painter& painter) override;
};
