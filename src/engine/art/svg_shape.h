#pragma once

#include <memory>
#include <string>
#include <string_view>

struct Palette;
struct Picture;

// One drawing read from an SVG file. On top of what the rasteriser knows (paths, basic shapes, strokes,
// groups, gradients, opacity) it understands two things the way a browser does: colors written as
// var(--name, default), set by a palette or by style="--name: colour" on an element around them, and <use> of
// an element from <defs>. With viewBox="fit" the picture is a square around whatever is drawn. Texts,
// filters, masks, clip paths and classes are not drawn.
class SvgShape {
public:
    SvgShape();
    ~SvgShape();
    SvgShape(SvgShape&&) noexcept;
    SvgShape& operator=(SvgShape&&) noexcept;

    // On failure `error` tells the line and the cause.
    bool Parse(std::string_view text, std::string& error);

    // The drawing's own size in points.
    float Width() const { return width_; }
    float Height() const { return height_; }

    // Draws at exactly this many pixels. Unless the file says preserveAspectRatio="none", a drawing of other
    // proportions is fitted in and centered.
    bool Draw(const Palette& palette, int width, int height, Picture& out, std::string& error) const;

private:
    bool Fit(std::string& error);

    struct Document;
    std::unique_ptr<Document> document_;
    float width_ = 0, height_ = 0;
};
