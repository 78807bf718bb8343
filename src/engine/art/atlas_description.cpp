#include "engine/art/atlas_description.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <initializer_list>
#include <pugixml.hpp>
#include <sstream>
#include <unordered_set>

#include "engine/art/scatter.h"
#include "engine/base/line_counter.h"
#include "engine/base/text.h"

namespace {

constexpr int MaxRepetitions = 10000;  // The limit for sprites in a series and copies in a scatter.

// The member of a series for which a sprite is read.
struct SeriesMember {
    bool inSeries = false;
    int number = 0;
    std::string value;
};

class DescriptionReader {
public:
    DescriptionReader(std::string_view text, AtlasDescription& out) : text_(text), out_(out) {}

    bool Read() {
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer(text_.data(), text_.size());
        if (!result) return ReportError(result.offset, result.description());
        const pugi::xml_node root = document.document_element();
        if (std::string_view(root.name()) == "sprite") return ReadSprite(root, {});
        if (!CheckAttributes(root, {"together"})) return false;
        out_.sharesPage = root.attribute("together").as_bool();
        for (pugi::xml_node node : root.children()) {
            const std::string_view kind = node.name();
            if (node.type() != pugi::node_element) continue;
            if (kind == "sprite") {
                if (!ReadSprite(node, {})) return false;
            } else if (kind == "series") {
                if (!ReadSeries(node)) return false;
            } else {
                return ReportError(node, fmt::format("unknown element <{}>", kind));
            }
        }
        return true;
    }

    std::string error;

private:
    bool ReadSeries(pugi::xml_node node) {
        int number = node.attribute("from").as_int(1);
        if (const pugi::xml_attribute values = node.attribute("values")) {
            std::istringstream words(values.value());
            for (std::string word; words >> word; ++number) {
                if (!ReadSprite(node, {true, number, word})) return false;
            }
            return true;
        }
        const int last = node.attribute("to").as_int(number - 1);
        if (last < number || last - number >= MaxRepetitions) {
            return ReportError(
                node, fmt::format("a series needs \"values\", or a \"to\" that gives 1 to {} sprites",
                                  MaxRepetitions));
        }
        for (; number <= last; ++number) {
            if (!ReadSprite(node, {true, number, std::to_string(number)})) return false;
        }
        return true;
    }

    bool ReadSprite(pugi::xml_node node, const SeriesMember& member) {
        if (!CheckAttributes(node, {"name", "shape", "palette", "size", "pivot", "border", "finest", "detail",
                                    "from", "to", "values"})) {
            return false;
        }
        SpriteDescription sprite;
        sprite.line = lines_.LineAt(node.offset_debug());
        sprite.name = ExpandAttribute(node, "name", member);
        const std::string palette = ExpandAttribute(node, "palette", member);
        if (node.attribute("shape"))
            sprite.layers.push_back({.shape = ExpandAttribute(node, "shape", member), .palette = palette});

        std::array<float, 2> size{}, pivot{0.5f, 0.5f};
        if (!ReadNumbers(node, "size", size) || !ReadNumbers(node, "pivot", pivot) ||
            !ReadNumbers(node, "border", sprite.border)) {
            return false;
        }
        if (size[0] < 0 || size[1] < 0) return ReportError(node, "a size can't be negative");
        sprite.width = size[0];
        sprite.height = size[1];
        sprite.pivotX = pivot[0];
        sprite.pivotY = pivot[1];
        sprite.maxPixelsPerPoint = node.attribute("finest").as_float();
        sprite.shownScale = node.attribute("detail").as_float(1);
        if (sprite.shownScale <= 0) return ReportError(node, "\"detail\" must be above 0");

        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            LayerDescription layer{
                ExpandAttribute(child, "shape", member), palette, {}, child.attribute("opacity").as_float(1)};
            if (child.attribute("palette")) layer.palette = ExpandAttribute(child, "palette", member);
            const std::string_view kind = child.name();
            if (kind != "layer" && kind != "scatter")
                return ReportError(child, fmt::format("unknown element <{}>", kind));
            if (!(kind == "layer" ? ReadLayer(child, layer, sprite) : ReadScatter(child, layer, sprite)))
                return false;
        }
        if (sprite.layers.empty()) return ReportError(node, fmt::format("\"{}\" has no shape", sprite.name));
        if (!names_.insert(sprite.name).second)
            return ReportError(node, fmt::format("\"{}\" is there twice", sprite.name));
        out_.sprites.push_back(std::move(sprite));
        return true;
    }

    bool ReadLayer(pugi::xml_node node, LayerDescription& layer, SpriteDescription& sprite) {
        if (!CheckAttributes(node,
                             {"shape", "palette", "rect", "opacity", "mirrored", "foot", "scale", "every"}))
            return false;
        layer.mirrored = node.attribute("mirrored").as_bool();
        if (!ReadNumbers(node, "rect", layer.rect) || !ReadNumbers(node, "foot", layer.foot)) return false;
        if (node.attribute("foot")) layer.scale = node.attribute("scale").as_float(1);
        const float repeatDistance = node.attribute("every").as_float();
        const float endX = repeatDistance > 0 ? layer.foot[0] + sprite.width : layer.foot[0];
        do {
            sprite.layers.push_back(layer);
            layer.foot[0] += std::max(repeatDistance, 1.f);  // Limits the copies at tiny distances.
        } while (layer.foot[0] < endX);
        return true;
    }

    bool ReadScatter(pugi::xml_node node, const LayerDescription& layer, SpriteDescription& sprite) {
        if (!CheckAttributes(
                node, {"shape", "palette", "rect", "opacity", "count", "scale", "group", "spread", "seed"})) {
            return false;
        }
        Scatter scatter;
        std::istringstream shapes(layer.shape);
        for (std::string shape; shapes >> shape;) scatter.shapes.push_back(shape);
        scatter.groupCount = node.attribute("count").as_int();
        scatter.groupSize = node.attribute("group").as_int(1);
        scatter.groupRadius = node.attribute("spread").as_float(40);
        scatter.seed = node.attribute("seed").as_uint(1);
        scatter.area = {0, 0, sprite.width, sprite.height};
        if (!ReadNumbers(node, "rect", scatter.area) || !ReadNumbers(node, "scale", scatter.scale))
            return false;
        if (scatter.shapes.empty() || scatter.groupCount <= 0 || scatter.groupSize <= 0 ||
            scatter.groupCount > MaxRepetitions / scatter.groupSize || !(scatter.scale[0] > 0)) {
            return ReportError(node, "a scatter needs a shape and a count, and a valid group and scale");
        }
        scatter.AddLayers(sprite.layers, layer, sprite.width);
        return true;
    }

    // Returns the attribute's value. Replaces the placeholders of a series, which ArtFolder describes.
    static std::string ExpandAttribute(pugi::xml_node node, const char* name, const SeriesMember& member) {
        std::string text = node.attribute(name).value();
        if (!member.inSeries) return text;
        for (size_t start = 0; (start = text.find('{', start)) != std::string::npos;) {
            const size_t end = text.find('}', start);
            if (end == std::string::npos) break;
            const std::string_view inside = std::string_view(text).substr(start + 1, end - start - 1);
            int offset = 0;
            if (inside.starts_with('+'))
                std::from_chars(inside.data() + 1, inside.data() + inside.size(), offset);
            std::string replacement = std::to_string(member.number + offset);
            if (inside == "value" || inside == "Value") replacement = member.value;
            if (inside == "Value" && !replacement.empty())
                replacement[0] = char(std::toupper((unsigned char)(replacement[0])));
            text.replace(start, end - start + 1, replacement);
            start += replacement.size();
        }
        return text;
    }

    // A missing attribute leaves the numbers unchanged.
    template <size_t N>
    bool ReadNumbers(pugi::xml_node node, const char* name, std::array<float, N>& out) {
        const pugi::xml_attribute attribute = node.attribute(name);
        if (!attribute) return true;
        std::istringstream words(attribute.value());
        for (float& number : out) words >> number;
        std::string extraWord;
        if (words && !(words >> extraWord)) return true;
        return ReportError(node, fmt::format("{}=\"{}\" should be {} numbers", name, attribute.value(), N));
    }

    bool CheckAttributes(pugi::xml_node node, std::initializer_list<std::string_view> known) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            if (std::find(known.begin(), known.end(), attribute.name()) == known.end()) {
                return ReportError(node, fmt::format("unknown attribute \"{}\"", attribute.name()));
            }
        }
        return true;
    }

    bool ReportError(pugi::xml_node node, std::string_view cause) {
        return ReportError(node.offset_debug(), cause);
    }
    bool ReportError(ptrdiff_t offset, std::string_view cause) {
        error = fmt::format("line {}: {}", Text::LineAt(text_, offset), cause);
        return false;
    }

    std::string_view text_;
    LineCounter lines_{text_};
    AtlasDescription& out_;
    std::unordered_set<std::string> names_;
};

}  // namespace

bool ReadAtlas(std::string_view text, AtlasDescription& out, std::string& error) {
    DescriptionReader reader(text, out);
    if (reader.Read()) return true;
    error = reader.error;
    return false;
}
