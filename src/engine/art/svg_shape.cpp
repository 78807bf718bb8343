/*
 * Parses an SVG drawing once and keeps its XML, from which each Draw makes an expanded copy for
 * the given palette. The copy has no variables or <use> elements left; it is written as text,
 * rasterized by SDL_image and copied into a Picture. The kept XML isn't changed by drawing, so one
 * shape can be drawn with many palettes and sizes. Only Parse changes it, when it replaces the
 * view box "fit" by numbers, for which it already needs Draw.
 */
#include "engine/art/svg_shape.h"

#include <SDL_image.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <pugixml.hpp>

#include "engine/art/palette.h"
#include "engine/art/picture.h"
#include "engine/base/text.h"

namespace {

constexpr int MaxUseDepth = 8;  // Stops elements that <use> themselves.

// Adds the "--name: color" declarations of a style to the palette and returns the other declarations.
std::string ExtractVariables(std::string_view style, Palette& palette) {
    // "--a: red; fill: blue" adds a = red to the palette and returns "fill: blue;". The last
    // declaration needs no semicolon, so the positions are limited to the length of the text.
    std::string otherDeclarations;
    while (!style.empty()) {
        const size_t end = std::min(style.find(';'), style.size());
        const std::string_view declaration = Text::Trim(style.substr(0, end));
        style.remove_prefix(std::min(end + 1, style.size()));
        const size_t colon = declaration.find(':');
        if (declaration.starts_with("--") && colon != std::string_view::npos) {
            palette.colors.emplace_back(Text::Trim(declaration.substr(2, colon - 2)),
                                        Text::Trim(declaration.substr(colon + 1)));
        } else if (!declaration.empty()) {
            otherDeclarations.append(declaration).append(";");
        }
    }
    return otherDeclarations;
}

// Replaces every var(--name, default) with its color.
std::string ResolveVariables(std::string_view text, const Palette& palette) {
    constexpr std::string_view opening = "var(--";
    std::string result;
    for (;;) {
        const size_t begin = text.find(opening);
        result += text.substr(0, begin);
        if (begin == std::string_view::npos) return result;
        size_t end = begin + opening.size();
        // Counts parentheses, since the default can contain some itself, as in var(--a, rgb(1, 2,
        // 3)). The depth starts at 1 because `opening` includes the first one. If the last is
        // missing, the rest of the text counts as inside.
        for (int depth = 1; end < text.size(); ++end) {
            if (text[end] == '(') ++depth;
            if (text[end] == ')') --depth;
            if (depth == 0) break;
        }
        const std::string_view inside = text.substr(begin + opening.size(), end - begin - opening.size());
        const size_t comma = std::min(inside.find(','), inside.size());
        // A color from the palette is inserted as it is, so it must not contain a variable. A
        // default is resolved again and may contain one. Without a color and a default, nothing is
        // inserted.
        if (const std::string* color = palette.Find(Text::Trim(inside.substr(0, comma)))) {
            result += *color;
        } else {
            result +=
                ResolveVariables(Text::Trim(inside.substr(std::min(comma + 1, inside.size()))), palette);
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

// Copies a drawing for the rasterizer, with colors in place of variables and elements in place of each <use>.
class Expander {
public:
    Expander(const pugi::xml_document& source, Palette palette)
        : source_(source), palette_(std::move(palette)) {}

    void CopyChildren(pugi::xml_node from, pugi::xml_node to, int depth) {
        for (pugi::xml_node child : from.children()) {
            // Leaves out texts and comments, which the rasterizer doesn't need.
            if (child.type() == pugi::node_element) Copy(child, to, depth);
        }
    }

    // Copies an element with everything in it. `palette_` works as a stack: the variables of the
    // element's style are added first, apply to its own attributes and its content, and are
    // removed at the end. They take precedence over the palette given to Draw, because
    // Palette::Find searches from the back. `depth` counts only nested <use> elements.
    void Copy(pugi::xml_node from, pugi::xml_node parent, int depth) {
        const std::string_view name = from.name();
        const size_t outerColorCount = palette_.colors.size();
        std::string style = ExtractVariables(from.attribute("style").value(), palette_);
        pugi::xml_node to = parent.append_child(name == "use" ? "g" : from.name());
        for (pugi::xml_attribute attribute : from.attributes()) {
            if (std::strcmp(attribute.name(), "style") == 0) continue;
            to.append_attribute(attribute.name())
                .set_value(ResolveVariables(attribute.value(), palette_).c_str());
        }
        if (!style.empty()) to.append_attribute("style").set_value(ResolveVariables(style, palette_).c_str());
        if (name.ends_with("Gradient")) WritePercentages(to);
        if (name == "defs") {
            // Other definitions appear only where a <use> copies them. Gradients stay here, so
            // their variables get the colors that apply at <defs>, not those of the element that
            // is filled.
            for (pugi::xml_node child : from.children()) {
                if (std::string_view(child.name()).ends_with("Gradient")) Copy(child, to, depth);
            }
        } else if (name == "use") {
            CopyUsed(from, to, depth);
        } else {
            CopyChildren(from, to, depth);
        }
        // Without this, the variables would also apply to the siblings that follow.
        palette_.colors.resize(outerColorCount);
    }

private:
    // Writes gradient positions that are relative to the drawn element as "50%", because the rasterizer
    // doesn't understand "0.5".
    static void WritePercentages(pugi::xml_node gradient) {
        // These positions are in the drawing's own units, where 0.5 isn't a fraction.
        if (std::string_view(gradient.attribute("gradientUnits").value()) == "userSpaceOnUse") return;
        for (const char* name : {"x1", "y1", "x2", "y2", "cx", "cy", "r", "fx", "fy"}) {
            pugi::xml_attribute attribute = gradient.attribute(name);
            if (!attribute || std::strchr(attribute.value(), '%')) continue;
            attribute.set_value(fmt::format("{}%", attribute.as_float() * 100).c_str());
        }
    }

    // Fills the group that stands for a <use>. Its target is copied while the variables of the
    // <use> are still in the palette, so each use of a shape can have its own colors. If the
    // target is missing, lies in another file or is nested too deeply, the group stays empty.
    void CopyUsed(pugi::xml_node use, pugi::xml_node group, int depth) {
        std::string_view reference = use.attribute("href").value();
        if (reference.empty()) reference = use.attribute("xlink:href").value();
        if (depth >= MaxUseDepth || !reference.starts_with('#')) return;
        const std::string id(reference.substr(1));
        const pugi::xml_node target =
            source_.find_node([&](const pugi::xml_node& node) { return id == node.attribute("id").value(); });
        if (!target) return;
        for (const char* name : {"x", "y", "href", "xlink:href"}) group.remove_attribute(name);
        // The offset comes last, so the element's own transform applies to it too: rotate(90) with
        // x="10" and y="5" becomes "rotate(90) translate(10 5)".
        const std::string transform =
            fmt::format("{} translate({} {})", use.attribute("transform").value(),
                        use.attribute("x").as_float(), use.attribute("y").as_float());
        group.remove_attribute("transform");
        group.append_attribute("transform").set_value(transform.c_str());
        Copy(target, group, depth + 1);
    }

    const pugi::xml_document& source_;
    Palette palette_;
};

// Collects the XML, which pugixml hands over in several pieces.
struct TextWriter : pugi::xml_writer {
    std::string text;
    void write(const void* data, size_t size) override { text.append(static_cast<const char*>(data), size); }
};

}  // namespace

// Keeps pugixml out of the header. The constructors, the destructor and the move assignment are
// defined below it because std::unique_ptr needs the complete type there.
struct SvgShape::Document {
    pugi::xml_document xml;
};

SvgShape::SvgShape() = default;
SvgShape::~SvgShape() = default;
SvgShape::SvgShape(SvgShape&&) noexcept = default;
SvgShape& SvgShape::operator=(SvgShape&&) noexcept = default;

// The XML is copied, so `text` can be freed afterwards.
bool SvgShape::Parse(std::string_view text, std::string& error) {
    auto document = std::make_unique<Document>();
    const pugi::xml_parse_result result = document->xml.load_buffer(text.data(), text.size());
    if (!result) {
        error = fmt::format("line {}: {}", Text::LineAt(text, result.offset), result.description());
        return false;
    }
    const pugi::xml_node root = document->xml.child("svg");
    float box[4] = {};
    // Accepts spaces and commas between the numbers. "0 0 20 10" gives the size 20 by 10, unless
    // the file has its own width and height. With "fit" nothing can be read here, so such a file
    // must state both.
    const bool hasBox = std::sscanf(root.attribute("viewBox").value(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &box[0],
                                    &box[1], &box[2], &box[3]) == 4;
    width_ = root.attribute("width").as_float(hasBox ? box[2] : 0);
    height_ = root.attribute("height").as_float(hasBox ? box[3] : 0);
    // Written with a negation, so that it also rejects NaN.
    if (!(width_ > 0 && height_ > 0)) {
        error = root ? "line 1: the drawing has no size" : "line 1: no <svg> element";
        return false;
    }
    // Must come before FitViewBox, which draws from `document_`.
    document_ = std::move(document);
    return document_->xml.child("svg").attribute("viewBox").value() != std::string_view("fit") ||
           FitViewBox(error);
}

// Draws once on a canvas that is large enough for every shape, to find out which part of it is used.
bool SvgShape::FitViewBox(std::string& error) {
    // The canvas reaches from -400 to 400 points in both directions, and what lies outside isn't
    // found. One pixel covers 2 points, so `margin` makes up for the coarse edges.
    constexpr int canvasPoints = 800, pointsPerPixel = 2, margin = 3;
    pugi::xml_attribute viewBox = document_->xml.child("svg").attribute("viewBox");
    viewBox.set_value(
        fmt::format("{} {} {} {}", -canvasPoints / 2, -canvasPoints / 2, canvasPoints, canvasPoints).c_str());
    Picture canvas;
    // With an empty palette the default colors count: a part that is transparent by default
    // doesn't enlarge the box.
    if (!Draw({}, canvasPoints / pointsPerPixel, canvasPoints / pointsPerPixel, canvas, error)) return false;
    const auto [left, top, right, bottom] = FindDrawnBox(canvas);
    // Pixels 200 to 220 across and 180 to 220 down give a side of 40 * 2 + 6 = 86 and the view box
    // "-23 -43 86 86". If nothing is drawn, the side is 8 and the box is centered at 0.
    const int side = std::max({right - left, bottom - top, 1}) * pointsPerPixel + 2 * margin;
    viewBox.set_value(
        fmt::format("{} {} {} {}", (left + right) * pointsPerPixel / 2 - canvasPoints / 2 - side / 2,
                    (top + bottom) * pointsPerPixel / 2 - canvasPoints / 2 - side / 2, side, side)
            .c_str());
    return true;
}

bool SvgShape::Draw(const Palette& palette, int width, int height, Picture& out, std::string& error) const {
    if (!document_ || width <= 0 || height <= 0) {
        error = "nothing to draw";
        return false;
    }
    pugi::xml_document expanded;
    Expander(document_->xml, palette).Copy(document_->xml.child("svg"), expanded, 0);
    pugi::xml_node root = expanded.first_child();
    // The size is replaced below. Without a view box the drawing would then keep its scale and be
    // cut off or leave space, instead of filling the new size.
    if (!root.attribute("viewBox")) {
        root.append_attribute("viewBox").set_value(fmt::format("0 0 {} {}", width_, height_).c_str());
    }
    root.remove_attribute("width");
    root.remove_attribute("height");
    root.append_attribute("width").set_value(width);
    root.append_attribute("height").set_value(height);
    TextWriter writer;
    expanded.save(writer, "", pugi::format_raw | pugi::format_no_declaration);

    // Reads directly from `writer`, which must therefore live until the surface is loaded.
    SDL_RWops* source = SDL_RWFromConstMem(writer.text.data(), int(writer.text.size()));
    SDL_Surface* surface = IMG_LoadSizedSVG_RW(source, width, height);
    SDL_RWclose(source);
    // Picture needs the bytes in the order red, green, blue, alpha. A failed conversion leaves a
    // null surface, which the next check reports.
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        SDL_Surface* converted = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_FreeSurface(surface);
        surface = converted;
    }
    if (!surface) {
        error = SDL_GetError();
        return false;
    }
    out = Picture(width, height);
    // Goes row by row, because the rows of a surface can have padding. If the surface is smaller
    // than the picture, the rest stays transparent.
    for (int y = 0; y < std::min(height, surface->h); ++y) {
        const uint8_t* row = static_cast<const uint8_t*>(surface->pixels) + ptrdiff_t(y) * surface->pitch;
        std::copy_n(row, size_t(std::min(width, surface->w)) * 4, out.At(0, y));
    }
    SDL_FreeSurface(surface);
    return true;
}
