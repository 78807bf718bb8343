#pragma once

#include <optional>
#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/canvas.h"

// The base of pictures and texts in the interface. A graphic that takes touches keeps them from everything
// behind it, and passes them to the widget of its own object or of the nearest parent that has one.
class Graphic : public Drawable {
public:
    bool takesTouches = false;
    bool blocksTaps = false;  // Keeps taps from the button around it, as lock icons do. Drags still scroll.
    Color tint;               // Multiplies `color`. Set by the graphic's button.
};

// Draws a picture in a rectangle: stretched with its borders kept, tiled, or only a part of it, as a progress
// bar does.
class Image : public Graphic {
public:
    // The side where the visible part begins. Radial begins at the top and goes clockwise.
    enum class Fill { None, Left, Bottom, Radial };
    Fill fill = Fill::None;
    float fillFraction = 1;  // 0 to 1
    bool keepAspectRatio = false;
    bool tiled = false;
    bool flipX = false;

    void SetSprite(SpriteRef sprite) { sprite_ = std::move(sprite); }
    void SetSprite(std::string_view name);  // "ui/button"
    const SpriteRef& GetSprite() const { return sprite_; }
    void Draw(Painter& painter) override;

private:
    void DrawFilled(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    void DrawTiles(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const;
    SpriteRef sprite_;  // Null draws a plain rectangle.
};

// Shows a text. A text that was set by its localization key changes with the language.
class Label : public Graphic {
public:
    TextStyle style;

    void SetText(std::string text);
    void SetKey(std::string key);  // Shows the text of this key in the current language.
    const std::string& Text() const { return text_; }
    const std::string& Key() const { return key_; }
    Vec2 TextSize();          // Size that the text takes up.
    float FontSize();         // Size after shrinking to fit.
    bool IsOverflowing();     // True if the text doesn't fit even at its smallest size.
    bool fitsHeight = false;  // Gives its object the text's height.
    void FitHeight();         // Called automatically when the text changes.
    // Returns the x of a caret before the character with this index. The text must have no markup and no line
    // breaks of its own. If it has several lines, it must be aligned to the left.
    float CaretX(size_t character);
    // Returns the index of the character whose caret is nearest to `x`, for a single line without markup.
    size_t NearestCaret(float x);
    // Points by which a line that is longer than its rectangle is moved. If set, the line is clipped.
    std::optional<float> scrollOffset;
    void Shown() override { FitHeight(); }
    void Draw(Painter& painter) override;

    // Returns the text of a key in the current language. The game sets it.
    static std::string (*translate)(const std::string& key);
    static void RefreshAll();  // Call this after a change of language.

private:
    void UpdateLayout();
    float LineStart();
    std::string text_, key_;
    TextLayout layout_;
};

// Draws a streak of light that runs over its parent's picture as `progress` goes from 0 to 1.
class Shine : public Graphic {
public:
    float progress = 0;
    void Draw(Painter& painter) override;
};
