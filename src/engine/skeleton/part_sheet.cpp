#include "engine/skeleton/part_sheet.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "engine/art/atlas_cache.h"
#include "engine/art/atlas_data.h"
#include "engine/art/page_packer.h"
#include "engine/art/svg_shape.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

constexpr int maxPageSide = 4096;
constexpr int gap = 2;  // clear pixels between parts, so that filtering never mixes them

struct NotedPart {
    std::string drawing;
    Palette palette;
    float detail;
};

// A file of parts.
struct DrawingFile {
    std::string text, error;
    pugi::xml_document document;
};

struct Sheet {
    std::string folder = "content/skeletons", cacheFolder;
    PartSheet::TextureMaker makeTexture = Texture::Make;
    std::vector<NotedPart> noted;
    std::vector<Sprite> drawn;  // the first of `noted`
    std::map<std::string, int> byKey;
    std::map<std::string, DrawingFile> files;
};

Sheet& Current() {
    static Sheet sheet;
    return sheet;
}

DrawingFile& FileOf(const std::string& name) {
    const auto [found, isNew] = Current().files.try_emplace(name);
    DrawingFile& file = found->second;
    if (!isNew) return file;
    const std::string path = Current().folder + "/parts/" + name + ".svg";
    if (!Files::IsInside(name) || !Files::Read(path, file.text)) {
        file.error = path + ": can't be read";
    } else if (const auto result = file.document.load_string(file.text.c_str()); !result) {
        file.error = fmt::format("{}, line {}: {}", path, Text::LineAt(file.text, result.offset),
                                 result.description());
    }
    return file;
}

// A drawing cut to what isn't clear, with the place of its origin.
struct Drawing {
    Picture picture;
    float originX = 0, originY = 0;  // pixels from the upper left corner
};

// The symbol as a drawing of its own, with the definitions of its file.
bool DrawSymbol(const NotedPart& part, Drawing& out, std::string& error) {
    const size_t slash = part.drawing.rfind('/');
    const DrawingFile& file = FileOf(part.drawing.substr(0, slash));
    if (!file.error.empty()) return error = file.error, false;
    const std::string id = part.drawing.substr(slash + 1);
    const pugi::xml_node root = file.document.child("svg");
    const pugi::xml_node symbol = root.find_child_by_attribute("symbol", "id", id.c_str());
    float x = 0, y = 0, width = 0, height = 0;
    std::istringstream box(symbol.attribute("viewBox").value());
    if (!(box >> x >> y >> width >> height) || width <= 0 || height <= 0) {
        error = fmt::format("{}: no <symbol> of that name with a viewBox", part.drawing);
        return false;
    }

    pugi::xml_document alone;
    pugi::xml_node svg = alone.append_child("svg");
    svg.append_attribute("viewBox").set_value(symbol.attribute("viewBox").value());
    for (pugi::xml_node defs : root.children("defs")) svg.append_copy(defs);
    pugi::xml_node group = svg.append_child("g");
    for (pugi::xml_attribute attribute : symbol.attributes()) {
        const std::string_view name = attribute.name();
        if (name != "id" && name != "viewBox") group.append_copy(attribute);
    }
    for (pugi::xml_node child : symbol.children()) group.append_copy(child);
    std::ostringstream text;
    alone.save(text, "", pugi::format_raw);

    SvgShape shape;
    Picture whole;
    const int pixelsWide = std::max(1, int(std::ceil(width * part.detail)));
    const int pixelsHigh = std::max(1, int(std::ceil(height * part.detail)));
    if (!shape.Parse(text.str(), error) || !shape.Draw(part.palette, pixelsWide, pixelsHigh, whole, error)) {
        error = part.drawing + ": " + error;
        return false;
    }
    const auto [left, top, right, bottom] = DrawnPart(whole);
    if (left >= right) return error = part.drawing + ": the drawing is empty", false;
    out.picture = Picture(right - left, bottom - top);
    for (int row = top; row < bottom; ++row)
        std::copy_n(whole.At(left, row), size_t(right - left) * 4, out.picture.At(0, row - top));
    out.originX = -x * part.detail - float(left);
    out.originY = -y * part.detail - float(top);
    return true;
}

uint64_t HashOf(size_t first) {
    InputHash hash;
    for (const auto& [key, index] : Current().byKey) {
        if (size_t(index) < first) continue;
        hash.Add(key);
        hash.Add(std::to_string(index));
        hash.Add(FileOf(key.substr(0, key.find_last_of('/', key.find('|')))).text);
    }
    return hash.value;
}

// Pages of the parts from `first` on.
AtlasData DrawPages(size_t first, bool& faultless) {
    AtlasData data;
    std::vector<Drawing> drawings;
    std::vector<PackedRect> rects;
    for (size_t i = first; i < Current().noted.size(); ++i) {
        const NotedPart& part = Current().noted[i];
        Drawing& drawing = drawings.emplace_back();
        std::string error;
        if (!DrawSymbol(part, drawing, error)) {
            Log::Error("{}", error);
            faultless = false;
            drawing = {PlaceholderPicture(32, 32), 16, 16};
        }
        rects.push_back({drawing.picture.width + gap, drawing.picture.height + gap});
    }
    for (const PageSize& size : PackPages(rects, maxPageSide))
        data.pages.emplace_back(size.width, size.height);
    for (size_t i = 0; i < rects.size(); ++i) {
        const Drawing& drawing = drawings[i];
        const NotedPart& part = Current().noted[first + i];
        AtlasEntry& entry = data.entries.emplace_back();
        entry.name = part.drawing;
        entry.page = rects[i].page;
        entry.x = rects[i].x + gap / 2;
        entry.y = rects[i].y + gap / 2;
        entry.width = drawing.picture.width;
        entry.height = drawing.picture.height;
        entry.pointsWide = float(entry.width) / part.detail;
        entry.pointsHigh = float(entry.height) / part.detail;
        entry.pivotX = drawing.originX / float(entry.width);
        entry.pivotY = drawing.originY / float(entry.height);
        DrawOver(data.pages[size_t(entry.page)], drawing.picture, entry.x, entry.y);
    }
    return data;
}

}  // namespace

void PartSheet::Open(std::string folder, std::string cacheFolder, TextureMaker make) {
    Current() = {};
    Current().makeTexture = make;
    Current().folder = std::move(folder);
    Current().cacheFolder = std::move(cacheFolder);
}

int PartSheet::Note(const std::string& drawing, const Palette& palette, float detail) {
    // Only the colours that its file asks for tell one part from another: most figures share eyes and hats.
    const std::string& text = FileOf(drawing.substr(0, drawing.rfind('/'))).text;
    std::string key = fmt::format("{}|{}", drawing, detail);
    for (const auto& [name, colour] : palette.colours) {
        if (palette.Find(name) == &colour && text.find(fmt::format("(--{},", name)) != std::string::npos)
            key += fmt::format("|{}={}", name, colour);
    }
    Sheet& sheet = Current();
    const auto [found, isNew] = sheet.byKey.try_emplace(key, int(sheet.noted.size()));
    if (isNew) sheet.noted.push_back({drawing, palette, detail});
    return found->second;
}

void PartSheet::DrawNoted() {
    Sheet& sheet = Current();
    const size_t first = sheet.drawn.size();
    if (first == sheet.noted.size()) return;
    const AtlasCache cache(sheet.cacheFolder);
    const std::string name = fmt::format("figures{}", first);
    const uint64_t hash = HashOf(first);
    AtlasData data;
    if (!cache.Read(name, hash, data) || data.entries.size() != sheet.noted.size() - first) {
        bool faultless = true;
        data = DrawPages(first, faultless);
        if (faultless) cache.Write(name, hash, data);
    }
    std::vector<std::shared_ptr<Texture>> textures;
    for (const Picture& page : data.pages) textures.push_back(sheet.makeTexture(page));
    for (const AtlasEntry& entry : data.entries)
        sheet.drawn.emplace_back().Take(entry, textures[size_t(entry.page)]);
}

bool PartSheet::Drawn(int part) {
    return size_t(part) < Current().drawn.size();
}

const Sprite& PartSheet::Get(int part) {
    return Current().drawn[size_t(part)];
}
