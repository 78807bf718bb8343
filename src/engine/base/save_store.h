#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/fields.h"

// Named files of key -> value on the device: whole numbers, floats, booleans, texts, date-times and records,
// the latter with every field, also those that JSON leaves out. Files are kept in memory and written behind:
// a change marks its file, Tick writes what is marked within a second and beside the frame loop (in virtual
// time at once), and Flush, for pause and quit, waits until everything is written. Each file goes through a
// temporary one and a rename, so that a killed process leaves the old or the new file, never half of one. A
// damaged file is reported, set aside as NAME.damaged and starts empty; one that can't be opened is left
// alone until it can. An empty file name is the default file.
class SaveStore {
public:
    explicit SaveStore(std::string folder);  // an empty folder keeps everything in memory only
    ~SaveStore();                            // flushes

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

    // The stored value, or the default where the key is missing or holds another kind.
    int Load(std::string_view key, int missing, std::string_view file = {}) const;
    int64_t Load(std::string_view key, int64_t missing, std::string_view file = {}) const;
    float Load(std::string_view key, float missing, std::string_view file = {}) const;
    bool Load(std::string_view key, bool missing, std::string_view file = {}) const;
    std::string Load(std::string_view key, const char* missing, std::string_view file = {}) const;
    DateTime Load(std::string_view key, DateTime missing, std::string_view file = {}) const;
    template <Record T>
    std::optional<T> LoadRecord(std::string_view key, std::string_view file = {}) const {
        std::optional<T> record{std::in_place};
        if (!LoadRecord(key, FieldsOf<T>(), &*record, file)) record.reset();
        return record;
    }

    // The same for a record whose type is known by its fields alone; it must be freshly constructed.
    void SaveRecord(std::string_view key, const FieldTable& fields, const void* record,
                    std::string_view file);
    bool LoadRecord(std::string_view key, const FieldTable& fields, void* record,
                    std::string_view file) const;

    bool KeyExists(std::string_view key, std::string_view file = {}) const;
    void DeleteKey(std::string_view key, std::string_view file = {});
    void RenameFile(std::string_view from, std::string_view to);  // an empty one replaces nothing
    void DeleteFile(std::string_view file);                       // a missing file is no error

    void Tick(double realSeconds);
    void Flush();

    bool ReadAll();         // false: a file is there but can't be opened now
    bool CanWrite() const;  // false from a writing that failed until one succeeds

private:
    enum class Kind : uint8_t { Whole, Float, Bool, Text, Date, Record };
    struct State;
    void Put(std::string_view key, Kind kind, std::string text, std::string_view file);
    const std::string* Get(std::string_view key, Kind kind, std::string_view file) const;

    std::unique_ptr<State> state_;
};

// The game's own store. `main` and the tests set it before anything loads.
SaveStore& Saves();
void UseSaves(std::unique_ptr<SaveStore> store);
