/*
 * Builds an SVG text from the XML file of a figure. FigureReader::Read first reads the base
 * figure, if there is one, and then lets the figure's own file add to or change the collected
 * colors, bones and slots. Only when all files are read does ToSvg turn each slot into a <use> of
 * a part's drawing, placed by the chain of bones above it. The drawings themselves are only
 * referred to, not opened.
 */
#include "engine/art/figure_svg.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <vector>

#include "engine/base/files.h"
#include "engine/base/geometry.h"

namespace {

struct Transform {
    Vec2 position, scale{1, 1};
    float degrees = 0;

    // Changes only what the node has attributes for. So a bone that was read from a base figure
    // keeps its other values.
    void Read(pugi::xml_node node) {
        if (node.attribute("at"))
            std::istringstream(node.attribute("at").value()) >> position.x >> position.y;
        if (node.attribute("scale")) {
            std::istringstream words(node.attribute("scale").value());
            words >> scale.x;
            // A single number scales both axes.
            if (!(words >> scale.y)) scale.y = scale.x;
        }
        degrees = node.attribute("turn").as_float(degrees);
    }
    Matrix ToMatrix() const { return Matrix::MakeTransform(position, degrees, scale); }
};

// Reads only the set-up pose of a figure. SkeletonReader reads the whole file, and reports errors in it.
class FigureReader {
public:
    explicit FigureReader(const std::string& folder) : folder_(folder) {}

    bool Read(const std::string& key, int depth = 0) {
        std::string text;
        pugi::xml_document document;
        // The figure itself has depth 0, so eight bases are allowed and a ninth fails. This also
        // ends the recursion if figures are based on each other in a circle.
        if (depth > MaxBaseFigures || !Files::IsSafeName(key) ||
            !Files::Read(folder_ + "/" + key + ".xml", text) ||
            !document.load_buffer(text.data(), text.size())) {
            error = "no figure \"" + key + "\"";
            return false;
        }
        const pugi::xml_node root = document.document_element();
        // The base must be read first, because whatever is read later replaces it.
        if (root.attribute("base") && !Read(root.attribute("base").value(), depth + 1)) return false;
        if (root.attribute("parts")) drawingFile_ = root.attribute("parts").value();
        for (pugi::xml_node colors : root.children("colours")) {
            // The colors are appended behind those of the base. In a style the last declaration of
            // a name counts, so the figure's own color wins.
            for (pugi::xml_attribute color : colors.attributes())
                style_ += fmt::format("--{}:{};", color.name(), color.value());
        }
        for (pugi::xml_node bone : root.children("bone")) ReadBone(bone, {});
        for (pugi::xml_node slot : root.children("slot")) ReadSlot(slot);
        return true;
    }

    std::string ToSvg() const {
        // For viewBox="fit" SvgShape fits the whole figure into the picture.
        std::string svg = "<svg width=\"96\" height=\"96\" viewBox=\"fit\"><g style=\"" + style_ + "\">";
        for (const Slot& slot : slots_) {
            // A figure can hide a slot of its base with drawing="".
            if (slot.drawing.empty()) continue;
            // "mon/arm" means "arm" in the file "mon". Without a slash the file is that of
            // "parts", and `slash + 1` below wraps around to 0, which gives the whole name as the
            // id.
            const size_t slash = slot.drawing.find('/');
            const std::string file =
                slash == std::string::npos ? drawingFile_ : slot.drawing.substr(0, slash);
            // The slot's transform is relative to its bone. Turning the y axis around on both
            // sides of the matrix changes the signs of b, c and ty, while a and d stay: a shift by
            // (10, 20) becomes (10, -20).
            const Matrix matrix = BoneMatrix(slot.bone) * slot.transform.ToMatrix();
            // In figures y points up, in drawings down.
            svg += fmt::format(
                R"x(<use href="parts/{}.svg#{}" transform="matrix({:.3f} {:.3f} {:.3f} {:.3f} {:.3f} {:.3f})"/>)x",
                file, slot.drawing.substr(slash + 1), matrix.a, -matrix.b, -matrix.c, matrix.d, matrix.tx,
                -matrix.ty);
        }
        return svg + "</g></svg>";
    }

    std::string error;

private:
    struct Slot {
        std::string name, bone, drawing;
        Transform transform;
    };

    struct Bone {
        std::string parent;
        Transform transform;
    };

    // If the bone was already read from the base figure, it gets the new values and keeps its parent.
    void ReadBone(pugi::xml_node node, const std::string& parent) {
        const std::string name = node.attribute("name").value();
        const auto bone = bones_.try_emplace(name, Bone{parent, {}}).first;
        bone->second.transform.Read(node);
        for (pugi::xml_node child : node.children("bone")) ReadBone(child, name);
    }

    // Goes up from parent to parent until a name has no bone, as for the empty parent name of the
    // topmost bones. Each parent's matrix stands on the left, because a bone is placed relative to
    // its parent.
    Matrix BoneMatrix(const std::string& name) const {
        const auto bone = bones_.find(name);
        if (bone == bones_.end()) return {};
        return BoneMatrix(bone->second.parent) * bone->second.transform.ToMatrix();
    }

    void ReadSlot(pugi::xml_node node) {
        const std::string name = node.attribute("name").value();
        auto slot = std::ranges::find(slots_, name, &Slot::name);
        if (slot == slots_.end()) {
            // "behind" names the slot that will be directly in front of the new one: with body and
            // head, a new arm behind the head gives body, arm, head. If no slot has that name, the
            // new one is foremost. A slot that exists already keeps its place.
            const auto behind = std::ranges::find(slots_, node.attribute("behind").value(), &Slot::name);
            // By default, a slot's bone and drawing have its name.
            slot = slots_.insert(behind, {name, name, name, {}});
        }
        if (node.attribute("bone")) slot->bone = node.attribute("bone").value();
        if (node.attribute("drawing")) slot->drawing = node.attribute("drawing").value();
        // Unlike a bone, a slot doesn't mix its old placement with the new one. If the base has
        // at="3 4" and the figure gives only turn="20", the position goes back to 0. A new bone
        // alone keeps the placement.
        if (node.attribute("drawing") || node.attribute("at") || node.attribute("turn") ||
            node.attribute("scale")) {
            slot->transform = {};
            slot->transform.Read(node);
        }
    }

    std::string folder_, drawingFile_, style_;
    std::map<std::string, Bone> bones_;
    std::vector<Slot> slots_;  // From back to front.
};

}  // namespace

bool MakeFigureSvg(const std::string& skeletons, const std::string& key, std::string& svg,
                   std::string& error) {
    FigureReader figure(skeletons);
    if (!figure.Read(key)) {
        error = figure.error;
        return false;
    }
    svg = figure.ToSvg();
    return true;
}
