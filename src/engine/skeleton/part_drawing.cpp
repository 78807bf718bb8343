/*
 * Draws the SVG symbols of skeleton parts into pictures and describes them as an atlas with one
 * page per part. DrawParts first looks for a cached result under a hash of its input. Otherwise it
 * draws the parts in parallel: DrawSymbol builds a small document for a symbol, renders it, cuts
 * it to its visible pixels and notes where the origin is. The parsed files are shared by the
 * tasks, which only read them.
 */
#include "engine/skeleton/part_drawing.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <set>
#include <sstream>

#include "engine/art/atlas_cache.h"
#include "engine/art/picture.h"
#include "engine/art/svg_shape.h"
#include "engine/background_tasks.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

constexpr int BorderPixels = 1;

// A drawing, cut to its visible part and with a new transparent border, and the position of its origin.
struct Drawing {
    Picture picture;
    float originX = 0, originY = 0;  // Pixels from the upper left corner inside the border.
};

// Draws the symbol as a separate document, with the definitions of its file.
bool DrawSymbol(const RegisteredPart& part, Drawing& out, std::string& error) {
    // Without a slash, npos + 1 wraps to 0 and the whole name is used as the id.
    const size_t slash = part.drawing.rfind('/');
    const DrawingFile& file = *part.file;
    if (!file.error.empty()) return error = file.error, false;
    const std::string id = part.drawing.substr(slash + 1);
    const pugi::xml_node root = file.document.child("svg");
    const pugi::xml_node symbol = root.find_child_by_attribute("symbol", "id", id.c_str());
    float x = 0, y = 0, width = 0, height = 0;
    // A missing symbol gives an empty node and so an empty text, which fails here like a bad
    // viewBox. The numbers must be separated by spaces, since a comma stops the reading.
    std::istringstream box(symbol.attribute("viewBox").value());
    if (!(box >> x >> y >> width >> height) || width <= 0 || height <= 0) {
        error = fmt::format("{}: no <symbol> of that name with a viewBox", part.drawing);
        return false;
    }

    pugi::xml_document document;
    pugi::xml_node svg = document.append_child("svg");
    svg.append_attribute("viewBox").set_value(symbol.attribute("viewBox").value());
    for (pugi::xml_node defs : root.children("defs")) svg.append_copy(defs);
    pugi::xml_node group = svg.append_child("g");
    // The group keeps attributes such as a fill, which the children inherit. The viewBox has
    // already moved to the new root.
    for (pugi::xml_attribute attribute : symbol.attributes()) {
        const std::string_view name = attribute.name();
        if (name != "id" && name != "viewBox") group.append_copy(attribute);
    }
    for (pugi::xml_node child : symbol.children()) group.append_copy(child);
    std::ostringstream text;
    document.save(text, "", pugi::format_raw);

    SvgShape shape;
    Picture whole;
    const int pixelsWide = std::max(1, int(std::ceil(width * part.pixelsPerPoint)));
    const int pixelsHigh = std::max(1, int(std::ceil(height * part.pixelsPerPoint)));
    if (!shape.Parse(text.str(), error) || !shape.Draw(part.palette, pixelsWide, pixelsHigh, whole, error)) {
        error = part.drawing + ": " + error;
        return false;
    }
    const auto [left, top, right, bottom] = FindDrawnBox(whole);
    if (left >= right) return error = part.drawing + ": the drawing is empty", false;
    out.picture = Picture(right - left + 2 * BorderPixels, bottom - top + 2 * BorderPixels);
    for (int row = top; row < bottom; ++row)
        std::copy_n(whole.At(left, row), size_t(right - left) * 4,
                    out.picture.At(BorderPixels, BorderPixels + row - top));
    // The origin lies -x points from the left edge of the viewBox. With x = -50, 2 pixels per
    // point and 30 empty pixels cut off on the left, originX is 100 - 30 = 70.
    out.originX = -x * part.pixelsPerPoint - float(left);
    out.originY = -y * part.pixelsPerPoint - float(top);
    return true;
}

// Covers the key of each part and the text of each file once. The palette and the scale aren't
// added separately, so the key has to differ when they do.
uint64_t HashOf(const std::vector<RegisteredPart>& parts) {
    InputHash hash;
    std::set<const DrawingFile*> hashed;
    for (const RegisteredPart& part : parts) {
        hash.Add(part.key);
        const bool isNew = hashed.insert(part.file.get()).second;
        if (isNew) hash.Add(part.file->text);
    }
    return hash.value;
}

}  // namespace

// A failure is only kept in `error`, and DrawSymbol reports it for each part that uses the file.
DrawingFile::DrawingFile(const std::string& skeletonsFolder, const std::string& name) {
    const std::string path = skeletonsFolder + "/parts/" + name + ".svg";
    if (!Files::IsSafeName(name) || !Files::Read(path, text))
        error = path + ": can't be read";
    else if (const auto result = document.load_string(text.c_str()); !result)
        error = fmt::format("{}, line {}: {}", path, Text::LineAt(text, result.offset), result.description());
}

AtlasData DrawParts(const std::vector<RegisteredPart>& parts, const std::string& cacheFolder,
                    const std::string& cacheName) {
    const AtlasCache cache(cacheFolder);
    const uint64_t hash = HashOf(parts);
    AtlasData data;
    if (cache.Read(cacheName, hash, data) && data.entries.size() == parts.size()) return data;

    data = {};
    // Each task writes only to its own index, so with the full size set beforehand the vectors
    // need no lock.
    data.entries.resize(parts.size());
    data.pages.resize(parts.size());
    std::atomic<bool> errorFree = true;
    BackgroundTasks::ParallelFor(parts.size(), [&](size_t i) {
        const RegisteredPart& part = parts[i];
        Drawing drawing;
        if (std::string error; !DrawSymbol(part, drawing, error)) {
            Log::Error("{}", error);
            errorFree = false;
            drawing = {PlaceholderPicture(32, 32), 16, 16};
        }
        const auto width = float(drawing.picture.width - 2 * BorderPixels),
                   height = float(drawing.picture.height - 2 * BorderPixels);
        // Sizes leave out the border. With 40 pixels at 2 per point the entry is 20 points wide,
        // and an originX of 10 gives a pivotX of 0.25.
        data.entries[i] = {.name = part.drawing,
                           .page = int(i),
                           .x = BorderPixels,
                           .y = BorderPixels,
                           .width = int(width),
                           .height = int(height),
                           .pointsWide = width / part.pixelsPerPoint,
                           .pointsHigh = height / part.pixelsPerPoint,
                           .pivotX = drawing.originX / width,
                           .pivotY = drawing.originY / height};
        data.pages[i] = PackedPicture::Of(drawing.picture);
    });
    // A result with placeholders isn't cached, so the next call tries to draw the parts again.
    if (errorFree) cache.Write(cacheName, hash, data);
    return data;
}
