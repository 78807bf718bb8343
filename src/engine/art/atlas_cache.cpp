/*
 * Keeps finished atlases on disk, one file for each name. A file holds the signature, the key, the
 * entries, the headers of the pages and finally the pixels of all pages. Read maps the file and
 * lets the pages point into it, and each page shares ownership of the mapping, so that the memory
 * lasts as long as a page needs it. Read and Write must handle the same fields in the same order.
 * A different key is simply a miss, after which the caller draws and writes again.
 */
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

constexpr uint64_t FileSignature = 0x32304c5441545241;  // "ARTATL02"; changes with the file format.
constexpr uint32_t MaxSide = 1 << 15;

// A file that is mapped into memory. Files are replaced and never rewritten, so the bytes don't change.
class MappedFile {
public:
    // Leaves the bytes empty if the file is missing or can't be mapped. The first value read from
    // them then fails, so Read needs no separate check.
    explicit MappedFile(const std::string& path) {
        const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) return;
        // mmap refuses a length of 0, so an empty file is treated like a missing one.
        if (struct stat status; fstat(file, &status) == 0 && status.st_size > 0) {
            const auto size = size_t(status.st_size);
            const void* start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
            if (start != MAP_FAILED) bytes = {static_cast<const char*>(start), size};
        }
        // The mapping stays valid after the file is closed.
        close(file);
    }
    ~MappedFile() {
        if (!bytes.empty()) munmap(const_cast<char*>(bytes.data()), bytes.size());
    }
    // A copy would unmap the same memory twice.
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    std::string_view bytes;
};

// Texts are padded to whole words of 4 bytes, so that the pixels after them can be read in place.
size_t RoundUpToWords(size_t bytes) {
    // 5 bytes become 8, and 8 stay 8.
    return (bytes + 3) / 4 * 4;
}

class Writer {
public:
    template <class T>
    void WriteValue(T value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void WriteText(const std::string& text) {
        // Stores the length without padding, so that the reader can drop the padding again.
        WriteValue(uint32_t(text.size()));
        bytes += text;
        // Rounds the whole buffer. This equals rounding the text as long as all values before it
        // take 4 or 8 bytes.
        bytes.resize(RoundUpToWords(bytes.size()));
    }

    std::string bytes;
};

// After the first read past the end, valid stays false, and further reads return zero or nothing
// without moving. A caller can therefore read many values and check once.
class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) {}

    template <class T>
    T ReadValue() {
        T value{};
        ReadBytes(&value, sizeof value);
        return value;
    }
    std::string ReadText() {
        const size_t size = ReadValue<uint32_t>();
        // Checked before the string is made, because a damaged length could ask for gigabytes.
        if (!CheckRemaining(RoundUpToWords(size))) return {};
        std::string text(bytes_.substr(position_, size));
        position_ += RoundUpToWords(size);
        return text;
    }
    std::span<const uint32_t> ReadWords(size_t count) {
        if (!CheckRemaining(count * 4)) return {};
        // Points into the file without copying. The address must be a multiple of 4, which holds
        // because the mapping starts on a memory page and all data before the pixels fills whole
        // words.
        const auto* first = reinterpret_cast<const uint32_t*>(bytes_.data() + position_);
        position_ += count * 4;
        return {first, count};
    }

    bool valid = true;

private:
    // Makes `valid` false if fewer bytes are left.
    bool CheckRemaining(size_t size) { return valid = valid && size <= bytes_.size() - position_; }
    void ReadBytes(void* target, size_t size) {
        if (!CheckRemaining(size)) return;
        std::memcpy(target, bytes_.data() + position_, size);
        position_ += size;
    }

    std::string_view bytes_;
    // Never passes the end of the bytes, so the subtraction in CheckRemaining can't wrap around.
    size_t position_ = 0;
};

}  // namespace

bool AtlasCache::Read(const std::string& name, uint64_t key, AtlasData& out) const {
    if (folder_.empty()) return false;
    const auto file = std::make_shared<MappedFile>(folder_ + "/" + name + ".atlas");
    Reader reader(file->bytes);
    if (reader.ReadValue<uint64_t>() != FileSignature || reader.ReadValue<uint64_t>() != key) return false;
    // Filled separately, so that the caller's data stays unchanged if the file turns out to be
    // damaged.
    AtlasData data;
    // A damaged count can be huge, so the loop also ends at the first failed read.
    for (uint32_t count = reader.ReadValue<uint32_t>(); count > 0 && reader.valid; --count) {
        AtlasEntry& entry = data.entries.emplace_back();
        entry.name = reader.ReadText();
        for (int* value : {&entry.page, &entry.x, &entry.y, &entry.width, &entry.height})
            *value = reader.ReadValue<int>();
        for (float* value : {&entry.pointsWide, &entry.pointsHigh, &entry.pivotX, &entry.pivotY}) {
            *value = reader.ReadValue<float>();
        }
        for (float& value : entry.border) value = reader.ReadValue<float>();
    }
    std::vector<uint32_t> wordCounts;
    for (uint32_t count = reader.ReadValue<uint32_t>(); count > 0 && reader.valid; --count) {
        const uint32_t width = reader.ReadValue<uint32_t>(), height = reader.ReadValue<uint32_t>();
        if (width > MaxSide || height > MaxSide) return false;
        data.pages.push_back({int(width), int(height), reader.ReadValue<uint32_t>() != 0, {}, file});
        // The pixels follow after the headers of all pages, so the counts are kept until the
        // headers are read.
        wordCounts.push_back(reader.ReadValue<uint32_t>());
    }
    for (size_t i = 0; i < wordCounts.size(); ++i) data.pages[i].words = reader.ReadWords(wordCounts[i]);
    // A negative page becomes a huge size_t and is refused as well.
    const auto hasPage = [&](const AtlasEntry& entry) { return size_t(entry.page) < data.pages.size(); };
    if (!reader.valid || !std::ranges::all_of(data.entries, hasPage)) return false;
    out = std::move(data);
    return true;
}

void AtlasCache::Write(const std::string& name, uint64_t key, AtlasData& data) const {
    if (folder_.empty()) return;
    Writer writer;
    writer.WriteValue(FileSignature);
    writer.WriteValue(key);
    writer.WriteValue(uint32_t(data.entries.size()));
    for (const AtlasEntry& entry : data.entries) {
        writer.WriteText(entry.name);
        for (int value : {entry.page, entry.x, entry.y, entry.width, entry.height}) writer.WriteValue(value);
        for (float value : {entry.pointsWide, entry.pointsHigh, entry.pivotX, entry.pivotY})
            writer.WriteValue(value);
        for (float value : entry.border) writer.WriteValue(value);
    }
    writer.WriteValue(uint32_t(data.pages.size()));
    for (const PackedPicture& page : data.pages)
        for (int value : {page.width, page.height, int(page.opaque), int(page.words.size())})
            writer.WriteValue(value);
    // Written last and without padding, since the pixels already consist of whole words.
    for (const PackedPicture& page : data.pages)
        writer.bytes.append(reinterpret_cast<const char*>(page.words.data()), page.words.size_bytes());

    Files::MakeFolder(folder_);
    // Several programs may share the folder and find it empty at the same moment.
    const FolderGuard guard(folder_, FolderGuard::IfLocked::Wait);
    // Reading the file back proves that it is usable and replaces the drawn pixels in data with
    // mapped ones. If either step fails, data keeps its own pixels and the atlas still works, only
    // uncached.
    if (!Files::Write(folder_ + "/" + name + ".atlas", writer.bytes) || !Read(name, key, data))
        Log::Warning("{}/{}.atlas can't be written", folder_, name);
}
