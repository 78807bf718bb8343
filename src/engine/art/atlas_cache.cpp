#include "engine/art/atlas_cache.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "engine/art/atlas_data.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {

constexpr uint64_t fileMark = 0x31304c5441545241;  // changes with the layout of the file
constexpr uint32_t maxSide = 1 << 15;

// Flat drawings are long runs of one colour: a run is its length with the top bit set and one pixel,
// everything else a length and that many pixels.
constexpr uint32_t runBit = 0x80000000;

class Writer {
public:
    template <class T>
    void Value(T value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void Text(const std::string& text) {
        Value(uint32_t(text.size()));
        bytes += text;
    }
    void Pixels(const Picture& picture) {
        std::vector<uint32_t> pixels(picture.rgba.size() / 4);
        std::memcpy(pixels.data(), picture.rgba.data(), picture.rgba.size());
        size_t plain = 0;  // first pixel not written yet
        for (size_t i = 0; i < pixels.size();) {
            size_t end = i + 1;
            while (end < pixels.size() && pixels[end] == pixels[i]) ++end;
            if (end - i >= 4) {
                Plain(pixels, plain, i);
                Value(uint32_t(end - i) | runBit);
                Value(pixels[i]);
                plain = end;
            }
            i = end;
        }
        Plain(pixels, plain, pixels.size());
    }

    std::string bytes;

private:
    void Plain(const std::vector<uint32_t>& pixels, size_t begin, size_t end) {
        if (begin == end) return;
        Value(uint32_t(end - begin));
        bytes.append(reinterpret_cast<const char*>(pixels.data() + begin), (end - begin) * 4);
    }
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) {}

    template <class T>
    T Value() {
        T value{};
        Take(&value, sizeof value);
        return value;
    }
    std::string Text() {
        const size_t size = Value<uint32_t>();
        if (!Has(size)) return {};
        std::string text(bytes_.substr(position_, size));
        position_ += size;
        return text;
    }
    void Pixels(Picture& picture) {
        uint8_t* to = picture.rgba.data();
        const uint8_t* end = to + picture.rgba.size();
        while (good && to != end) {
            const uint32_t head = Value<uint32_t>();
            const size_t size = size_t(head & ~runBit) * 4;
            if (size == 0 || size > size_t(end - to)) good = false;
            if (!good) return;
            if (head & runBit) {
                const uint32_t pixel = Value<uint32_t>();
                for (size_t i = 0; i < size; i += 4) std::memcpy(to + i, &pixel, 4);
            } else {
                Take(to, size);
            }
            to += size;
        }
    }

    bool good = true;

private:
    bool Has(size_t size) { return good = good && size <= bytes_.size() - position_; }
    void Take(void* to, size_t size) {
        if (!Has(size)) return;
        std::memcpy(to, bytes_.data() + position_, size);
        position_ += size;
    }

    std::string_view bytes_;
    size_t position_ = 0;
};

}  // namespace

bool AtlasCache::Read(const std::string& name, uint64_t key, AtlasData& out) const {
    if (folder_.empty()) return false;
    std::string bytes;
    if (!Files::Read(folder_ + "/" + name + ".atlas", bytes)) return false;

    Reader reader(bytes);
    if (reader.Value<uint64_t>() != fileMark || reader.Value<uint64_t>() != key) return false;
    AtlasData data;
    for (uint32_t count = reader.Value<uint32_t>(); count > 0 && reader.good; --count) {
        AtlasEntry& entry = data.entries.emplace_back();
        entry.atlas = reader.Text();
        entry.name = reader.Text();
        for (int* value : {&entry.page, &entry.x, &entry.y, &entry.width, &entry.height})
            *value = reader.Value<int>();
        for (float* value : {&entry.pointsWide, &entry.pointsHigh, &entry.pivotX, &entry.pivotY}) {
            *value = reader.Value<float>();
        }
        for (float& value : entry.border) value = reader.Value<float>();
    }
    for (uint32_t count = reader.Value<uint32_t>(); count > 0 && reader.good; --count) {
        const uint32_t width = reader.Value<uint32_t>(), height = reader.Value<uint32_t>();
        if (width > maxSide || height > maxSide) return false;
        reader.Pixels(data.pages.emplace_back(int(width), int(height)));
    }
    const auto hasPage = [&](const AtlasEntry& entry) { return size_t(entry.page) < data.pages.size(); };
    if (!reader.good || !std::ranges::all_of(data.entries, hasPage)) return false;
    data.IndexNames();
    out = std::move(data);
    return true;
}

void AtlasCache::Write(const std::string& name, uint64_t key, const AtlasData& data) const {
    if (folder_.empty()) return;
    Writer writer;
    writer.Value(fileMark);
    writer.Value(key);
    writer.Value(uint32_t(data.entries.size()));
    for (const AtlasEntry& entry : data.entries) {
        writer.Text(entry.atlas);
        writer.Text(entry.name);
        for (int value : {entry.page, entry.x, entry.y, entry.width, entry.height}) writer.Value(value);
        for (float value : {entry.pointsWide, entry.pointsHigh, entry.pivotX, entry.pivotY})
            writer.Value(value);
        for (float value : entry.border) writer.Value(value);
    }
    writer.Value(uint32_t(data.pages.size()));
    for (const Picture& page : data.pages) {
        writer.Value(uint32_t(page.width));
        writer.Value(uint32_t(page.height));
        writer.Pixels(page);
    }

    Files::MakeFolder(folder_);
    if (!Files::Write(folder_ + "/" + name + ".atlas", writer.bytes)) {
        Log::Warning("{}/{}.atlas can't be written", folder_, name);
    }
}
