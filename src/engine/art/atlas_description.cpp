/*
 * Turns the XML of an atlas, or of a single picture, into a flat list of sprites with their layers
 * from back to front. ReadAtlas makes one reader per file, which goes through the elements below
 * the root. Plain sprites and the members of a series both end up in ReadSprite, which reads the
 * sprite's own attributes before its child elements, because layers and scatters depend on its
 * palette and size. Series, repeated layers and scatters are all expanded here.
 */
#include "engine/art/atlas_description.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <unordered_set>
#include <utility>

#include "engine/art/scatter.h"
#include "engine/xml_file.h"

namespace {

constexpr int MaxRepetitions = 10000;  // The limit for sprites in a series and copies in a scatter.

// The member of a series for which a sprite is read.
struct SeriesMember {
    // If false, braces in attributes stay as they are.
    bool inSeries = false;
    int number = 0;
    // The entry of "values", or the number as text if the series runs up to "to".
    std::string value;
};

// Good for one file only, because Read moves the result out of the reader.
class DescriptionReader {
public:
    explicit DescriptionReader(XmlFile& file) : file_(file) {}

    AtlasDescription Read() {
        const pugi::xml_node root = file_.Root();
        // A file with a single picture has the <sprite> itself as its root. Any other root counts
        // as an atlas, whatever its name is.
        if (std::string_view(root.name()) == "sprite") {
            ReadSprite(root, {});
            return std::move(out_);
        }
        file_.CheckAttributes(root, {"together"});
        file_.Read(root, "together", out_.sharesPage);
        for (pugi::xml_node node : root.children()) {
            const std::string_view kind = node.name();
            if (node.type() != pugi::node_element) continue;
            if (kind == "sprite")
                ReadSprite(node, {});
            else if (kind == "series")
                ReadSeries(node);
            else
                file_.ReportError(node, fmt::format("unknown element <{}>", kind));
        }
        return std::move(out_);
    }

private:
    void ReadSeries(pugi::xml_node node) {
        int number = 1;
        std::vector<std::string> values;
        file_.Read(node, "from", number);
        file_.Read(node, "values", values);
        // The values are numbered from "from" on: with from="3" and two values, the sprites get
        // the numbers 3 and 4. If there are values, "to" isn't read.
        for (const std::string& value : values) ReadSprite(node, {true, number++, value});
        if (!values.empty()) return;
        // This makes the range empty, so that the check below reports a series that has neither
        // "values" nor "to".
        int last = number - 1;
        file_.Read(node, "to", last);
        // With from="1", to="10000" still passes (the difference is 9999), and to="10001" is an
        // error.
        if (last < number || last - number >= MaxRepetitions)
            return file_.ReportError(
                node, fmt::format("a series needs \"values\", or a \"to\" that gives 1 to {} sprites",
                                  MaxRepetitions));
        for (; number <= last; ++number) ReadSprite(node, {true, number, std::to_string(number)});
    }

    void ReadSprite(pugi::xml_node node, const SeriesMember& member) {
        // A <series> passes its own node to this method once per member, so its attributes "from",
        // "to" and "values" must be allowed here too.
        file_.CheckAttributes(node, {"name", "shape", "palette", "size", "pivot", "border", "finest",
                                     "detail", "from", "to", "values"});
        SpriteDescription sprite;
        sprite.line = file_.LineOf(node);
        sprite.name = ExpandAttribute(node, "name", member);
        const std::string palette = ExpandAttribute(node, "palette", member);
        // A shape given on the sprite itself becomes the rearmost layer, and the child elements
        // are drawn over it.
        if (node.attribute("shape"))
            sprite.layers.push_back({.shape = ExpandAttribute(node, "shape", member), .palette = palette});

        std::array<float, 2> size{}, pivot{0.5f, 0.5f};
        file_.Read(node, "size", size);
        file_.Read(node, "pivot", pivot);
        file_.Read(node, "border", sprite.border);
        file_.Read(node, "finest", sprite.maxPixelsPerPoint);
        file_.Read(node, "detail", sprite.shownScale);
        if (size[0] < 0 || size[1] < 0) file_.ReportError(node, "a size can't be negative");
        if (sprite.shownScale <= 0) file_.ReportError(node, "\"detail\" must be above 0");
        // The size must be set before the loop over the child elements: ReadLayer repeats up to
        // the sprite's width, and ReadScatter fills the sprite's area by default.
        sprite.width = size[0];
        sprite.height = size[1];
        sprite.pivotX = pivot[0];
        sprite.pivotY = pivot[1];

        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            LayerDescription layer{.shape = ExpandAttribute(child, "shape", member), .palette = palette};
            if (child.attribute("palette")) layer.palette = ExpandAttribute(child, "palette", member);
            file_.Read(child, "opacity", layer.opacity);
            const std::string_view kind = child.name();
            if (kind == "layer")
                ReadLayer(child, layer, sprite);
            else if (kind == "scatter")
                ReadScatter(child, layer, sprite);
            else
                file_.ReportError(child, fmt::format("unknown element <{}>", kind));
        }
        if (sprite.layers.empty()) file_.ReportError(node, fmt::format("\"{}\" has no shape", sprite.name));
        // The names must differ in the whole file. A series whose name has no placeholder is
        // therefore reported from its second sprite on.
        if (!names_.insert(sprite.name).second)
            file_.ReportError(node, fmt::format("\"{}\" is there twice", sprite.name));
        out_.sprites.push_back(std::move(sprite));
    }

    void ReadLayer(pugi::xml_node node, LayerDescription& layer, SpriteDescription& sprite) {
        file_.CheckAttributes(node,
                              {"shape", "palette", "rect", "opacity", "mirrored", "foot", "scale", "every"});
        float repeatDistance = 0;
        // A scale of 0 would mean that `rect` places the shape, so "foot" alone has to switch to
        // the natural size. This must come before "scale" is read, which may replace it.
        if (node.attribute("foot")) layer.scale = 1;
        file_.Read(node, "mirrored", layer.mirrored);
        file_.Read(node, "rect", layer.rect);
        file_.Read(node, "foot", layer.foot);
        file_.Read(node, "scale", layer.scale);
        file_.Read(node, "every", repeatDistance);
        // The copies cover one sprite width, beginning at the foot. With a width of 100, a foot at
        // 10 and every="40", they stand at 10, 50 and 90, and 130 is beyond the end at 110.
        // Without "every" the end is the foot itself, and the loop adds just one layer.
        const float endX = repeatDistance > 0 ? layer.foot[0] + sprite.width : layer.foot[0];
        do {
            sprite.layers.push_back(layer);
            layer.foot[0] += std::max(repeatDistance, 1.f);  // Limits the copies at tiny distances.
        } while (layer.foot[0] < endX);
    }

    void ReadScatter(pugi::xml_node node, const LayerDescription& layer, SpriteDescription& sprite) {
        file_.CheckAttributes(
            node, {"shape", "palette", "rect", "opacity", "count", "scale", "group", "spread", "seed"});
        Scatter scatter;
        scatter.groupRadius = 40;
        int seed = 1;
        scatter.area = {0, 0, sprite.width, sprite.height};
        // Uses the text in `layer` instead of the attribute, because the placeholders of a series
        // are already replaced there.
        if (!layer.shape.empty()) XmlFile::Parse(layer.shape, scatter.shapes);
        file_.Read(node, "count", scatter.groupCount);
        file_.Read(node, "group", scatter.groupSize);
        file_.Read(node, "spread", scatter.groupRadius);
        file_.Read(node, "seed", seed);
        scatter.seed = uint32_t(seed);
        file_.Read(node, "rect", scatter.area);
        file_.Read(node, "scale", scatter.scale);
        // Dividing the limit avoids an overflow of count times group size: groups of 3 allow 10000
        // / 3 = 3333 groups. The group size is checked first, so this never divides by 0. The
        // negated comparison also rejects a scale that is not a number.
        if (scatter.shapes.empty() || scatter.groupCount <= 0 || scatter.groupSize <= 0 ||
            scatter.groupCount > MaxRepetitions / scatter.groupSize || !(scatter.scale[0] > 0))
            return file_.ReportError(node,
                                     "a scatter needs a shape and a count, and a valid group and scale");
        scatter.AddLayers(sprite.layers, layer, sprite.width);
    }

    // Returns the attribute's value. Replaces the placeholders of a series, which ArtFolder describes.
    static std::string ExpandAttribute(pugi::xml_node node, const char* name, const SeriesMember& member) {
        std::string text = node.attribute(name).value();
        if (!member.inSeries) return text;
        for (size_t start = 0; (start = text.find('{', start)) != std::string::npos;) {
            const size_t end = text.find('}', start);
            if (end == std::string::npos) break;
            // This is a view into `text`, so it must not be used after the replacement below.
            const std::string_view inside = std::string_view(text).substr(start + 1, end - start - 1);
            int offset = 0;
            if (inside.starts_with('+'))
                std::from_chars(inside.data() + 1, inside.data() + inside.size(), offset);
            // For number 3, "slime{+2}" becomes "slime5". Braces with any other content, or none,
            // give the number itself, except for the two words below.
            std::string replacement = std::to_string(member.number + offset);
            if (inside == "value" || inside == "Value") replacement = member.value;
            if (inside == "Value" && !replacement.empty())
                replacement[0] = char(std::toupper((unsigned char)(replacement[0])));
            text.replace(start, end - start + 1, replacement);
            // Continues behind the inserted text, so braces in a value aren't expanded again.
            start += replacement.size();
        }
        return text;
    }

    XmlFile& file_;
    AtlasDescription out_;
    std::unordered_set<std::string> names_;
};

}  // namespace

AtlasDescription ReadAtlas(XmlFile& file) {
    return DescriptionReader(file).Read();
}
