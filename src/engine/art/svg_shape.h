#pragma once

#include <memory>
#include <string>
#include <string_view>

struct Palette;
struct Picture;

// One drawing from an SVG file. The rasterizer supports paths, basic shapes, strokes, groups, gradients and
// opacity. This class adds two things that work as in a browser: colors written as var(--name, default),
// which a palette or style="--name: color" of an outer element sets, and <use> of an element from <defs>.
// With viewBox="fit" the picture is a square around everything that is drawn. Texts, filters, masks, clip
// paths and classes aren't supported.
class SvgShape {
public:
    SvgShape();
    ~SvgShape();
    SvgShape(SvgShape&&) noexcept;
    SvgShape& operator=(SvgShape&&) noexcept;

    // On failure `error` is "line N: cause".
    bool Parse(std::string_view text, std::string& error);

    // The drawing's own size in points.
    float Width() const { return width_; }
    float Height() const { return height_; }

    // Draws a picture of exactly this size in pixels. The drawing keeps its proportions and is centered,
    // unless the file has preserveAspectRatio="none".
    bool Draw(const Palette& palette, int width, int height, Picture& out, std::string& error) const;

private:
    bool FitViewBox(std::string& error);

    struct Document;
    std::unique_ptr<Document> document_;
    float width_ = 0, height_ = 0;
};
