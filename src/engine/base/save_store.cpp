/*
 * Holds typed values in memory, grouped into named files, and keeps them on the disk as text with
 * a checksum. A file is read when it is first used. SetValue marks it as changed, and Advance,
 * which needs to be called regularly, later has a background thread write all changed files. The
 * thread gets finished copies of the text, so the values themselves are only touched by the
 * calling thread. Flush does the same but waits for the result, as the destructor does. With an
 * empty folder, values stay in memory only.
 */
#include "engine/base/save_store.h"

#include <array>
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <future>
#include <map>
#include <utility>
#include <vector>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace {

constexpr double WriteDelay = 0.9;  // Seconds from the first change.
// Stands for the file with the empty name on the disk. ReadAll turns it back into the empty name.
constexpr std::string_view DefaultName = "default";
constexpr std::string_view FileHeader = "save 1 ";  // The 1 is the format's version. The checksum follows.

// The cast to uint8_t matters, since a signed char above 127 would be extended with ones and give
// another hash on platforms where char is signed.
std::string Checksum(std::string_view text) {  // FNV-1a
    uint64_t hash = 0xcbf29ce484222325;
    for (const char c : text) hash = (hash ^ uint8_t(c)) * 0x100000001b3;
    return fmt::format("{:016x}", hash);
}

// Line breaks and tabs are escaped, since they separate the keys and values in a file.
constexpr std::pair<char, char> Escapes[] = {{'\\', '\\'}, {'\n', 'n'}, {'\t', 't'}};

// A tab becomes a backslash and a t. The backslash is escaped too, or a text that already contains
// these two characters would come back as a tab.
void AppendEscaped(std::string& out, std::string_view text) {
    for (const char c : text) {
        char written = c;
        for (const auto& [plain, escaped] : Escapes)
            if (c == plain) {
                out += '\\';
                written = escaped;
            }
        out += written;
    }
}

// Reverses AppendEscaped. A single backslash at the very end is kept as it is.
std::string Unescape(std::string_view text) {
    std::string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (c == '\\' && i + 1 < text.size()) {
            i++;
            for (const auto& [plain, escaped] : Escapes)
                if (text[i] == escaped) c = plain;
        }
        out += c;
    }
    return out;
}

// std::to_chars ignores the locale and writes a float in the shortest form that reads back as the
// same value. 32 characters are enough for an int64_t, which needs at most 20.
template <class T>
std::string FormatNumber(T number) {
    char text[32];
    return {text, std::to_chars(text, std::end(text), number).ptr};
}

// std::from_chars leaves its target alone on an error, so the default survives a missing,
// unreadable or too large number. For example, 5000000000 saved as int64_t and loaded as int gives
// the default.
template <class T>
T ParseNumber(const std::string* text, T defaultValue) {
    if (text) std::from_chars(text->data(), text->data() + text->size(), defaultValue);
    return defaultValue;
}

// Returns the part before `end` and removes it from `text` together with the separator. If there
// is no separator, it returns the rest and leaves `text` empty; std::min keeps the removal within
// the text.
std::string_view ReadUntil(std::string_view& text, char end) {
    const auto value = text.substr(0, text.find(end));
    text.remove_prefix(std::min(value.size() + 1, text.size()));
    return value;
}

}  // namespace

struct SaveStore::State {
    // Parse and Format convert between a Kind and its name by index, so the order must match the
    // enum. The names are part of the file format: after renaming one, older files that contain it
    // would count as damaged.
    static constexpr std::array<std::string_view, 6> KindNames = {"int",  "float", "bool",
                                                                  "text", "date",  "record"};
    struct Value {
        Kind kind;
        std::string text;
        bool operator==(const Value&) const = default;
    };
    struct File {
        // std::less<> allows a search by string_view without building a string.
        std::map<std::string, Value, std::less<>> values;
        // Set by SetValue and cleared when the content is handed to the writer. It is set again if
        // that write fails.
        bool changed = false;
        bool isRead = false;  // Must be true before writing, or the values on the disk would be lost.
    };

    std::string folder;
    std::map<std::string, File, std::less<>> files;
    bool lastWriteFailed = false;
    double unsavedSeconds = 0;
    std::future<std::vector<std::string>> writing;  // Returns the files that couldn't be written.

    std::string Path(std::string_view name, std::string_view ending) const {
        const std::string path = fmt::format("{}/{}.{}", folder, name.empty() ? DefaultName : name, ending);
        return std::filesystem::path(path).lexically_normal().string();  // The folder may not exist yet.
    }

    // Tries to read again on each call until it succeeds, so a file that is locked for a moment is
    // picked up later. The reference stays valid while other files are added, since a std::map
    // doesn't move its elements.
    File& OpenFile(std::string_view name) {
        auto found = files.find(name);
        if (found == files.end()) found = files.emplace(name, File()).first;
        if (!found->second.isRead) found->second.isRead = Read(name, found->second);
        return found->second;
    }

    // Adds the values on the disk. Keys that were saved while the file couldn't be read keep their newer
    // values. Returns false if the file can't be read, but true if it is missing or damaged.
    bool Read(std::string_view name, File& file) const {
        const std::string path = Path(name, "save");
        if (folder.empty() || !Files::Exists(path)) return true;
        std::string text;
        if (!Files::Read(path, text)) return false;
        // Parsing goes into a separate File, so a file that turns out to be damaged halfway adds
        // none of its values.
        File stored;
        int line = 1;
        if (const char* cause = Parse(text, stored, line)) {
            Log::Error("{}, line {}: {}. The damaged save file was set aside.", path, line, cause);
            // Moves the damaged file out of the way, so that the next write doesn't replace it.
            std::rename(path.c_str(), Path(name, "damaged").c_str());
        } else {
            file.values.merge(stored.values);
        }
        return true;
    }

    // Returns the error in the text and sets the number of its line, or returns null.
    static const char* Parse(std::string_view text, File& file, int& lineNumber) {
        if (!text.starts_with(FileHeader)) return "it has no header";
        text.remove_prefix(FileHeader.size());
        const auto checksum = ReadUntil(text, '\n');
        // The checksum covers everything after the first line, so it is compared once that line
        // has been removed.
        if (checksum != Checksum(text)) return "its content doesn't fit its checksum";
        while (!text.empty()) {
            ++lineNumber;
            auto line = ReadUntil(text, '\n');
            std::string key = Unescape(ReadUntil(line, '\t'));
            const auto kind = std::ranges::find(KindNames, ReadUntil(line, '\t'));
            if (kind == KindNames.end()) return "it holds a value of an unknown kind";
            // The rest of the line is the value. It can't contain a plain tab or line break, since
            // Format escapes them.
            file.values[std::move(key)] = {static_cast<Kind>(kind - KindNames.begin()), Unescape(line)};
        }
        return nullptr;
    }

    // Writes a line for each value, such as gold, tab, int, tab, 5. The body is built first,
    // because its checksum stands before it. The map is sorted, so equal values give equal text.
    static std::string Format(const File& file) {
        std::string body;
        for (const auto& [key, value] : file.values) {
            AppendEscaped(body, key);
            body.append("\t").append(KindNames[size_t(value.kind)]).append("\t");
            AppendEscaped(body, value.text);
            body += '\n';
        }
        return std::string(FileHeader).append(Checksum(body)).append("\n") + body;
    }

    // No other write may be running. Assigning a new future would wait for the old thread and lose
    // its list of failed files.
    void StartWriting() {
        struct Job {
            std::string name, path, content;
        };
        std::vector<Job> jobs;
        for (auto& [name, file] : files) {
            // A file that still can't be read stays marked as changed and is left for a later
            // attempt.
            if (!file.changed || !OpenFile(name).isRead) continue;
            // Cleared before the write begins, so a change made while the thread is running marks
            // the file again.
            file.changed = false;
            jobs.push_back({name, Path(name, "save"), Format(file)});
        }
        unsavedSeconds = 0;
        if (jobs.empty() || folder.empty()) return;
        // The thread owns copies of the jobs and the folder and never touches the State.
        writing = std::async(std::launch::async, [jobs = std::move(jobs), folder = folder] {
            std::vector<std::string> failed;
            Files::MakeFolder(folder);
            for (const Job& job : jobs)
                if (!Files::Write(job.path, job.content)) failed.push_back(job.name);
            return failed;
        });
    }

    // Waits for the thread if it is still running. Afterwards `writing` is no longer valid, which
    // tells the other methods that a new write may start.
    void FinishWriting() {
        if (!writing.valid()) return;
        const std::vector<std::string> failed = writing.get();
        // Errors are logged only if the previous write succeeded, so a full disk doesn't fill the
        // log with each new attempt.
        const bool reported = lastWriteFailed;
        lastWriteFailed = !failed.empty();
        for (const std::string& name : failed) {
            if (!reported) Log::Error("the save file {} can't be written", Path(name, "save"));
            if (const auto file = files.find(name); file != files.end()) file->second.changed = true;
        }
    }
};

SaveStore::SaveStore(std::string folder) : state_(std::make_unique<State>()) {
    state_->folder = std::move(folder);
}

SaveStore::~SaveStore() {
    Flush();
}

// Storing an equal value of the same kind doesn't mark the file, so code may save the same value
// repeatedly without causing writes.
void SaveStore::SetValue(std::string_view key, Kind kind, std::string text, std::string_view file) {
    State::File& opened = state_->OpenFile(file);
    State::Value value{kind, std::move(text)};
    const auto found = opened.values.find(key);
    if (found == opened.values.end())
        opened.values.emplace(key, std::move(value));
    else if (found->second == value)
        return;
    else
        found->second = std::move(value);
    opened.changed = true;
}

// A value of another kind counts as missing, so the Load methods return their default for it.
// Although const, this may read the file from the disk.
const std::string* SaveStore::FindValue(std::string_view key, Kind kind, std::string_view file) const {
    const auto& values = state_->OpenFile(file).values;
    const auto found = values.find(key);
    return found == values.end() || found->second.kind != kind ? nullptr : &found->second.text;
}

void SaveStore::Save(std::string_view key, int value, std::string_view file) {
    SetValue(key, Kind::Int, FormatNumber(value), file);
}
// Shares its kind with int, so a value saved as one can be loaded as the other if it fits.
void SaveStore::Save(std::string_view key, int64_t value, std::string_view file) {
    SetValue(key, Kind::Int, FormatNumber(value), file);
}
void SaveStore::Save(std::string_view key, float value, std::string_view file) {
    SetValue(key, Kind::Float, FormatNumber(value), file);
}
void SaveStore::Save(std::string_view key, bool value, std::string_view file) {
    SetValue(key, Kind::Bool, value ? "true" : "false", file);
}
// Without this overload a string literal would be saved as a bool, since C++ prefers that
// conversion to the one to string_view.
void SaveStore::Save(std::string_view key, const char* value, std::string_view file) {
    SetValue(key, Kind::Text, value, file);
}
void SaveStore::Save(std::string_view key, std::string_view value, std::string_view file) {
    SetValue(key, Kind::Text, std::string(value), file);
}
void SaveStore::Save(std::string_view key, DateTime value, std::string_view file) {
    SetValue(key, Kind::Date, FormatNumber(value.Ticks()), file);
}
void SaveStore::SaveRecord(std::string_view key, const FieldTable& fields, const void* record,
                           std::string_view file) {
    SetValue(key, Kind::Record, Json::Write(fields, record, Json::Form::Saved), file);
}

int SaveStore::Load(std::string_view key, int defaultValue, std::string_view file) const {
    return ParseNumber(FindValue(key, Kind::Int, file), defaultValue);
}
int64_t SaveStore::Load(std::string_view key, int64_t defaultValue, std::string_view file) const {
    return ParseNumber(FindValue(key, Kind::Int, file), defaultValue);
}
float SaveStore::Load(std::string_view key, float defaultValue, std::string_view file) const {
    return ParseNumber(FindValue(key, Kind::Float, file), defaultValue);
}
bool SaveStore::Load(std::string_view key, bool defaultValue, std::string_view file) const {
    const std::string* text = FindValue(key, Kind::Bool, file);
    return text ? *text == "true" : defaultValue;
}
std::string SaveStore::Load(std::string_view key, const char* defaultValue, std::string_view file) const {
    const std::string* text = FindValue(key, Kind::Text, file);
    return text ? *text : defaultValue;
}
DateTime SaveStore::Load(std::string_view key, DateTime defaultValue, std::string_view file) const {
    return DateTime(ParseNumber(FindValue(key, Kind::Date, file), defaultValue.Ticks()));
}
// A missing record returns false silently, while one that can't be parsed is also logged.
bool SaveStore::LoadRecord(std::string_view key, const FieldTable& fields, void* record,
                           std::string_view file) const {
    const std::string* text = FindValue(key, Kind::Record, file);
    if (!text) return false;
    std::string error;
    if (Json::Read(*text, fields, record, &error, Json::Form::Saved)) return true;
    Log::Error("the record \"{}\" of {} can't be loaded: {}", key, state_->Path(file, "save"), error);
    return false;
}

bool SaveStore::HasKey(std::string_view key, std::string_view file) const {
    return state_->OpenFile(file).values.contains(key);
}

// Takes the value from the other store's default file; `file` names only the destination. The kind
// is kept, and a missing key changes nothing.
void SaveStore::CopyValue(std::string_view key, const SaveStore& from, std::string_view file) {
    const auto& values = from.state_->OpenFile({}).values;
    if (const auto found = values.find(key); found != values.end())
        SetValue(key, found->second.kind, found->second.text, file);
}

void SaveStore::RenameFile(std::string_view from, std::string_view to) {
    if (state_->OpenFile(from).values.empty()) return;
    // Brings the disk up to date before the move and makes sure that no running write recreates
    // the old file afterwards.
    Flush();
    if (!state_->folder.empty())
        std::rename(state_->Path(from, "save").c_str(), state_->Path(to, "save").c_str());
    state_->files.insert_or_assign(std::string(to), state_->OpenFile(from));
    state_->files.erase(std::string(from));
}

// A running write must end first, or it could create the file again after its removal. The empty
// entry counts as read and unchanged, so pending changes are dropped.
void SaveStore::DeleteFile(std::string_view file) {
    state_->FinishWriting();
    state_->files.insert_or_assign(std::string(file), State::File{.isRead = true});
    if (!state_->folder.empty()) std::remove(state_->Path(file, "save").c_str());
}

void SaveStore::Advance(double realSeconds) {
    // A slow disk delays the next write, but never the frame.
    const auto& writing = state_->writing;
    if (writing.valid() && writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        state_->FinishWriting();
    const auto changed = [](const auto& file) { return file.second.changed; };
    if (!std::ranges::any_of(state_->files, changed)) return;
    // Time counts only while something is unsaved, and further changes don't restart it. With
    // steps of 0.5 seconds, the second one reaches 1.0 and starts the write.
    state_->unsavedSeconds += realSeconds;
    if (state_->unsavedSeconds < WriteDelay) return;
    if (Clock::IsVirtual()) return Flush();
    // If the last write is still running, the time isn't reset, so the next one starts in the
    // first call after it has ended.
    if (!writing.valid()) state_->StartWriting();
}

// The first step collects an earlier write, whose failed files are marked again and so included in
// the second. The last step waits for the result. A file that fails here stays marked for a later
// attempt.
void SaveStore::Flush() {
    state_->FinishWriting();
    state_->StartWriting();
    state_->FinishWriting();
}

bool SaveStore::ReadAll() {
    constexpr std::string_view ending = ".save";
    bool allRead = true;
    for (std::string name : Files::List(state_->folder, ending)) {
        name.resize(name.size() - ending.size());
        // OpenFile stands before allRead, so the remaining files are still opened after one has
        // failed.
        allRead = state_->OpenFile(name == DefaultName ? "" : name).isRead && allRead;
    }
    return allRead;
}

// Tells how the last finished write went, and is true before the first one.
bool SaveStore::CanWrite() const {
    return !state_->lastWriteFailed;
}

static std::unique_ptr<SaveStore>& CurrentSaves() {
    static auto store = std::make_unique<SaveStore>("");
    return store;
}

SaveStore& Saves() {
    return *CurrentSaves();
}
// The replaced store is destroyed here, which flushes it. References from earlier calls of Saves
// are invalid afterwards, and `store` must not be null, since Saves dereferences it.
void UseSaves(std::unique_ptr<SaveStore> store) {
    CurrentSaves() = std::move(store);
}
