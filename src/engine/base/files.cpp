/*
 * Reads and replaces whole files, lists and makes folders, and checks relative names. Failures
 * come back as false or as a shorter list, since the file system calls here take an error code
 * instead of throwing. The functions share no state, and checking a name is left to the caller:
 * the others use a path as it is given.
 */
#include "engine/base/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <memory>

namespace fs = std::filesystem;

bool Files::Read(const std::string& path, std::string& out) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return false;
    std::string content;
    std::error_code error;
    // The size only saves reallocations. If it is unknown or the file changes meanwhile, the loop
    // below still reads to the end.
    if (const auto size = fs::file_size(path, error); !error) content.reserve(size);
    char buffer[1 << 16];
    while (const size_t count = std::fread(buffer, 1, sizeof buffer, file.get()))
        content.append(buffer, count);
    // A count of 0 ends the loop both at the end of the file and on an error. On an error `out`
    // keeps its old content.
    if (std::ferror(file.get())) return false;
    out = std::move(content);
    return true;
}

bool Files::Write(const std::string& path, std::string_view content) {
    // The temporary file lies in the same folder, because a rename can't cross file systems.
    const std::string temporary = path + ".new";
    const int file = open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    bool written = true;
    while (written && !content.empty()) {
        // One call may take only part of the content, so the loop goes on with the rest.
        const ssize_t count = write(file, content.data(), content.size());
        written = count > 0;
        if (written) content.remove_prefix(size_t(count));
    }
    // The content must reach the disk before the rename does, or a power cut would leave an empty file.
    written = fsync(file) == 0 && written;
    // The call stands before `&&`, so that the descriptor is closed even after a failed write.
    written = close(file) == 0 && written;
    if (written && std::rename(temporary.c_str(), path.c_str()) == 0) return true;
    std::remove(temporary.c_str());
    return false;
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

bool Files::MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    // Checks the result itself, because create_directories also returns false for a folder that
    // already exists.
    return fs::is_directory(path, error);
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view ending) {
    std::vector<std::string> names;
    std::error_code error;
    // A folder that can't be opened gives an empty list, and an error on the way keeps the names
    // found so far.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (std::string name = entry->path().filename().string(); name.ends_with(ending))
            names.push_back(std::move(name));
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::IsSafeName(std::string_view name) {
    // The length 3 is needed to include the zero character, which would otherwise end the literal.
    if (name.find_first_of(std::string_view("\\:\0", 3)) != std::string_view::npos) return false;
    // `<=` lets an empty last part be seen: "bg/" has size 3, and the second round starts at 3,
    // finds an empty part and returns false.
    for (size_t start = 0; start <= name.size();) {
        const size_t end = std::min(name.find('/', start), name.size());
        const auto part = name.substr(start, end - start);
        if (part.empty() || part == "." || part == "..") return false;
        start = end + 1;
    }
    return true;
}
