/*
 * Replaces references to drawings in other SVG files with copies of these drawings, so that the
 * resulting text stands alone. IncludeDrawings parses the text and lets an Includer walk through
 * its elements. For each matching <use>, the Includer opens the other file, finds the element, and
 * puts a group with the copied definitions and the element in its place. The first problem stops
 * the walk, and its message goes back to the caller, whose text then stays unchanged.
 */
#include "engine/art/drawing_include.h"

#include <fmt/format.h>

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "engine/base/files.h"
#include "engine/base/text.h"

namespace {

// The "#" at the end separates the file from the id.
constexpr std::string_view FileReference = ".svg#";

class Includer {
public:
    Includer(const std::string& path, const std::string& root) : path_(path), root_(root) {}

    bool IncludeBelow(pugi::xml_node parent) {
        for (pugi::xml_node node = parent.first_child(); node;) {
            // Include removes `node` from the tree, so its successor must be fetched before. The
            // new group is inserted in front of it and isn't searched.
            const pugi::xml_node next = node.next_sibling();
            const std::string reference = node.attribute("href").value();
            const size_t end = reference.find(FileReference);
            if (std::string_view(node.name()) == "use" && end != std::string::npos) {
                // In "a/slime.svg#body" the match is at 7, so the file is the first 7 + 5 - 1 = 11
                // characters, "a/slime.svg", and the id begins at 12.
                const std::string file = reference.substr(0, end + FileReference.size() - 1);
                if (!Include(node, file, reference.substr(file.size() + 1))) return false;
            } else if (!IncludeBelow(node)) {
                return false;
            }
            node = next;
        }
        return true;
    }

    std::string error;

private:
    // Replaces the <use> with a group that contains the other file's definitions and the element. Their ids
    // get a prefix, because two files may use the same ids.
    bool Include(pugi::xml_node use, const std::string& file, const std::string& id) {
        const pugi::xml_node other = OpenFile(file);
        if (!other) return false;
        // A gradient may have the same id as the element that it fills.
        const pugi::xml_node element = other.find_node([&](const pugi::xml_node& node) {
            return id == node.attribute("id").value() && !std::string_view(node.name()).ends_with("Gradient");
        });
        if (!element) return ReportError(file, "nothing is called \"" + id + "\"");

        // The number counts inclusions, not files, so that a drawing that is used twice doesn't
        // give the same ids twice.
        const std::string prefix = fmt::format("u{}-", ++includeCount_);
        pugi::xml_node group = use.parent().insert_child_before("g", use);
        for (const char* kept : {"style", "opacity", "fill", "stroke"}) {
            if (use.attribute(kept)) group.append_copy(use.attribute(kept));
        }
        // The transform of the <use> comes first. SVG applies the last one in the list first, so
        // the drawing is fitted into its rectangle and then moved along with the <use>.
        group.append_attribute("transform")
            .set_value((use.attribute("transform").value() + PlacementOf(use, element)).c_str());
        // The ids are changed in the copies only. The opened document stays as it is, ready for
        // the next reference to it.
        for (pugi::xml_node defs : other.children("defs")) PrefixIds(group.append_copy(defs), prefix);
        pugi::xml_node copy = group.append_copy(element);
        // A <symbol> isn't drawn by itself, but a group is. Its view box is already part of the
        // transform above.
        if (std::string_view(copy.name()) == "symbol") copy.set_name("g");
        copy.remove_attribute("viewBox");
        PrefixIds(copy, prefix);
        use.parent().remove_child(use);
        return true;
    }

    // Returns the transform that fits a symbol's view box into the rectangle of the <use>. Without a
    // rectangle, the symbol keeps its size and its origin is that of the <use>.
    static std::string PlacementOf(pugi::xml_node use, pugi::xml_node symbol) {
        if (!use.attribute("x") && !use.attribute("width")) return "";
        const float x = use.attribute("x").as_float(), y = use.attribute("y").as_float();
        float left = 0, top = 0, width = 0, height = 0;
        std::istringstream box(symbol.attribute("viewBox").value());
        if (!(box >> left >> top >> width >> height) || width <= 0 || height <= 0) {
            return fmt::format(" translate({} {})", x, y);
        }
        // Without a width or height the scale on that axis is 1. For the view box "10 0 20 40" and
        // a <use> with x="5" and width="40", the scale is 40 / 20 = 2 and the shift is 5 - 10 * 2
        // = -15, so the left edge at 10 lands on 10 * 2 - 15 = 5.
        const float scaleX = use.attribute("width").as_float(width) / width;
        const float scaleY = use.attribute("height").as_float(height) / height;
        return fmt::format(" translate({} {}) scale({} {})", x - left * scaleX, y - top * scaleY, scaleX,
                           scaleY);
    }

    // Changes ids and the references to them alike, or gradients and links would lose their
    // targets. With "u1-", "#body" becomes "#u1-body" and "url(#glow)" becomes "url(#u1-glow)".
    static void PrefixIds(pugi::xml_node node, const std::string& prefix) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            std::string value = attribute.value();
            if (name == "id") {
                value = prefix + value;
            } else if ((name == "href" || name == "xlink:href") && value.starts_with('#')) {
                value.insert(1, prefix);
            } else if (const size_t url = value.find("url(#"); url != std::string::npos) {
                value.insert(url + 5, prefix);
            } else {
                continue;
            }
            attribute.set_value(value.c_str());
        }
        for (pugi::xml_node child : node.children()) PrefixIds(child, prefix);
    }

    // Loads a file at its first use and keeps it under the path as it is written in the reference.
    pugi::xml_node OpenFile(const std::string& file) {
        const auto [found, isNew] = files_.try_emplace(file);
        if (isNew) {
            namespace fs = std::filesystem;
            // The reference is relative to the folder of the file that contains it. Seen from
            // `root`, a path that begins with ".." leads out of it, and an empty one means that
            // there is no relative path.
            const fs::path path = (fs::path(path_).parent_path() / file).lexically_normal();
            const fs::path inside = path.lexically_relative(fs::path(root_).lexically_normal());
            std::string text;
            if (inside.empty() || *inside.begin() == ".." || !Files::Read(path.string(), text)) {
                ReportError(file, "can't be read");
            } else if (const auto result = found->second.load_buffer(text.data(), text.size()); !result) {
                ReportError(fmt::format("{}, line {}", file, Text::LineAt(text, result.offset)),
                            result.description());
            }
        }
        return found->second.child("svg");
    }

    // Keeps the first error. It returns false so that callers can pass that on directly.
    bool ReportError(const std::string& file, const std::string& cause) {
        if (error.empty()) error = file + ": " + cause;
        return false;
    }

    // These are references, so both strings must outlive the Includer.
    const std::string &path_, &root_;
    // The nodes that OpenFile returns belong to these documents.
    std::map<std::string, pugi::xml_document> files_;
    int includeCount_ = 0;
};

}  // namespace

bool IncludeDrawings(const std::string& path, const std::string& root, std::string& text,
                     std::string& error) {
    // Most work is saved here: a text without such a reference isn't parsed or rewritten.
    if (text.find(FileReference) == std::string::npos) return true;
    pugi::xml_document document;
    // An error in the text itself is reported when it is drawn.
    if (!document.load_buffer(text.data(), text.size())) return true;
    Includer includer(path, root);
    if (!includer.IncludeBelow(document)) {
        error = includer.error;
        return false;
    }
    std::ostringstream whole;
    document.save(whole, "", pugi::format_raw);
    text = whole.str();
    return true;
}
