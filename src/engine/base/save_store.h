#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/fields.h"

// Stores values under keys in files on the device: whole numbers, floats, booleans, texts, dates and records
// with all their fields. An empty file name means the default file, and "../name" a file beside the folder.
//
// All files are kept in memory. Advance writes the changed ones within a second, in a thread of its own; in
// virtual time it waits until they are written. Flush writes them at once and waits; the game calls it when
// it pauses or quits, for example. A killed process leaves either the old or the new file, never half of one.
// A damaged file is reported, renamed to NAME.damaged and starts empty. A file that can't be read isn't
// overwritten.
class SaveStore {
public:
    explicit SaveStore(std::string folder);  // Without a folder nothing is written.
    ~SaveStore();                            // Calls Flush.

    void Save(std::string_view key, int value, std::string_view file = {});
    void Save(std::string_view key, int64_t value, std::string_view file = {});
    void Save(std::string_view key, float value, std::string_view file = {});
    void Save(std::string_view key, bool value, std::string_view file = {});
    void Save(std::string_view key, const char* value, std::string_view file = {});
    void Save(std::string_view key, std::string_view value, std::string_view file = {});
    void Save(std::string_view key, DateTime value, std::string_view file = {});
    template <Record T>
    void Save(std::string_view key, const T& record, std::string_view file = {}) {
        SaveRecord(key, FieldsOf<T>(), &record, file);
    }

    // Returns the stored value, or the default value if the key is missing or has a value of another kind.
    int Load(std::string_view key, int defaultValue, std::string_view file = {}) const;
    int64_t Load(std::string_view key, int64_t defaultValue, std::string_view file = {}) const;
    float Load(std::string_view key, float defaultValue, std::string_view file = {}) const;
    bool Load(std::string_view key, bool defaultValue, std::string_view file = {}) const;
    std::string Load(std::string_view key, const char* defaultValue, std::string_view file = {}) const;
    DateTime Load(std::string_view key, DateTime defaultValue, std::string_view file = {}) const;
    template <Record T>
    std::optional<T> LoadRecord(std::string_view key, std::string_view file = {}) const {
        std::optional<T> record{std::in_place};
        if (!LoadRecord(key, FieldsOf<T>(), &*record, file)) record.reset();
        return record;
    }

    // The same for a record without its C++ type. LoadRecord needs a newly constructed record.
    void SaveRecord(std::string_view key, const FieldTable& fields, const void* record,
                    std::string_view file);
    bool LoadRecord(std::string_view key, const FieldTable& fields, void* record,
                    std::string_view file) const;

    bool HasKey(std::string_view key, std::string_view file = {}) const;
    // Copies a value from the default file of another store. Does nothing if that lacks the key.
    void CopyValue(std::string_view key, const SaveStore& from, std::string_view file = {});
    void RenameFile(std::string_view from, std::string_view to);  // Does nothing if the file has no values.
    void DeleteFile(std::string_view file);                       // Ignores a missing file.

    void Advance(double realSeconds);
    void Flush();

    bool ReadAll();         // Reads all files of the folder. Returns false if one can't be opened.
    bool CanWrite() const;  // False if the latest write failed.

private:
    enum class Kind : uint8_t { Int, Float, Bool, Text, Date, Record };
    struct State;
    void SetValue(std::string_view key, Kind kind, std::string text, std::string_view file);
    const std::string* FindValue(std::string_view key, Kind kind, std::string_view file) const;

    std::unique_ptr<State> state_;
};

// The game's own store. GameLoop::Open and the tests set it.
SaveStore& Saves();
void UseSaves(std::unique_ptr<SaveStore> store);
