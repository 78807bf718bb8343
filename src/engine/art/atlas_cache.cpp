#include "engine/art/atlas_cache.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <string_view>

#include "engine/art/atlas_data.h"
#include "engine/base/files.h"
#include "engine/base/folder_guard.h"
#include "engine/base/log.h"

namespace {

constexpr uint64_t FileMark = 0x32304c5441545241;  // Changes with the file format.
constexpr uint32_t MaxSide = 1 << 15;

// A file that is mapped into memory. Files are replaced and never rewritten, so the bytes don't change.
class MappedFile {
public:
    explicit MappedFile(const std::string& path) {
        const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) return;
        if (struct stat status; fstat(file, &status) == 0 && status.st_size > 0) {
            const auto size = size_t(status.st_size);
            const void* start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
            if (start != MAP_FAILED) bytes = {static_cast<const char*>(start), size};
        }
        close(file);
    }
    ~MappedFile() {
        if (!bytes.empty()) munmap(const_cast<char*>(bytes.data()), bytes.size());
    }
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    std::string_view bytes;
};

// Texts are padded to whole words of 4 bytes, so that the pixels after them can be read in place.
size_t InWords(size_t bytes) {
    return (bytes + 3) / 4 * 4;
}

class Writer {
public:
    template <class T>
    void Value(T value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void Text(const std::string& text) {
        Value(uint32_t(text.size()));
        bytes += text;
        bytes.resize(InWords(bytes.size()));
    }

    std::string bytes;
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
        if (!Has(InWords(size))) return {};
        std::string text(bytes_.substr(position_, size));
        position_ += InWords(size);
        return text;
    }
    std::span<const uint32_t> Words(size_t count) {
        if (!Has(count * 4)) return {};
        const auto* first = reinterpret_cast<const uint32_t*>(bytes_.data() + position_);
        position_ += count * 4;
        return {first, count};
    }

    bool good = true;

private:
    // Makes `valid` false if fewer bytes are left.
    bool Has(size_t size) { return good = good && size <= bytes_.size() - position_; }
    void Take(void* target, size_t size) {
        if (!Has(size)) return;
        std::memcpy(target, bytes_.data() + position_, size);
        position_ += size;
    }

    std::string_view bytes_;
    size_t position_ = 0;
};

}  // namespace

bool AtlasCache::Read(const std::string& name, uint64_t key, AtlasData& out) const {
    if (folder_.empty()) return false;
    const auto file = std::make_shared<MappedFile>(folder_ + "/" + name + ".atlas");
    Reader reader(file->bytes);
    if (reader.Value<uint64_t>() != FileMark || reader.Value<uint64_t>() != key) return false;
    AtlasData data;
    for (uint32_t count = reader.Value<uint32_t>(); count > 0 && reader.good; --count) {
        AtlasEntry& entry = data.entries.emplace_back();
        entry.name = reader.Text();
        for (int* value : {&entry.page, &entry.x, &entry.y, &entry.width, &entry.height})
            *value = reader.Value<int>();
        for (float* value : {&entry.pointsWide, &entry.pointsHigh, &entry.pivotX, &entry.pivotY}) {
            *value = reader.Value<float>();
        }
        for (float& value : entry.border) value = reader.Value<float>();
    }
    std::vector<uint32_t> wordCounts;
    for (uint32_t count = reader.Value<uint32_t>(); count > 0 && reader.good; --count) {
        const uint32_t width = reader.Value<uint32_t>(), height = reader.Value<uint32_t>();
        if (width > MaxSide || height > MaxSide) return false;
        data.pages.push_back({int(width), int(height), reader.Value<uint32_t>() != 0, {}, file});
        wordCounts.push_back(reader.Value<uint32_t>());
    }
    for (size_t i = 0; i < wordCounts.size(); ++i) data.pages[i].words = reader.Words(wordCounts[i]);
    const auto hasPage = [&](const AtlasEntry& entry) { return size_t(entry.page) < data.pages.size(); };
    if (!reader.good || !std::ranges::all_of(data.entries, hasPage)) return false;
    out = std::move(data);
    return true;
}

void AtlasCache::Keep(const std::string& name, uint64_t key, AtlasData& data) const {
    if (folder_.empty()) return;
    Writer writer;
    writer.Value(FileMark);
    writer.Value(key);
    writer.Value(uint32_t(data.entries.size()));
    for (const AtlasEntry& entry : data.entries) {
        writer.Text(entry.name);
        for (int value : {entry.page, entry.x, entry.y, entry.width, entry.height}) writer.Value(value);
        for (float value : {entry.pointsWide, entry.pointsHigh, entry.pivotX, entry.pivotY})
            writer.Value(value);
        for (float value : entry.border) writer.Value(value);
    }
    writer.Value(uint32_t(data.pages.size()));
    for (const PackedPicture& page : data.pages)
        for (int value : {page.width, page.height, int(page.opaque), int(page.words.size())})
            writer.Value(value);
    for (const PackedPicture& page : data.pages)
        writer.bytes.append(reinterpret_cast<const char*>(page.words.data()), page.words.size_bytes());

    Files::MakeFolder(folder_);
    // Several programs may share the folder and find it empty at the same moment.
    const FolderGuard guard(folder_, FolderGuard::IfTaken::Wait);
    if (!Files::Write(folder_ + "/" + name + ".atlas", writer.bytes) || !Read(name, key, data))
        Log::Warning("{}/{}.atlas can't be written", folder_, name);
}
