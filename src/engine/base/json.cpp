#include "engine/base/json.h"

#include <fmt/format.h>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/base/text.h"

namespace {

constexpr size_t MaxNesting = 200;
constexpr size_t MaxRequestListLength = 500;
// In all lists of an answer together. An element may need hundreds of times the memory of its text "{}".
constexpr size_t MaxListElements = 200'000;

std::string Field::* KeyMember(Json::Form form) {
    return form == Json::Form::Saved ? &Field::name : &Field::key;
}

bool IsWellEncoded(std::string_view text) {
    constexpr char32_t damaged = 0xFFFD;
    while (!text.empty())
        if (Text::ReadCharacter(text) == damaged) return false;
    return true;
}

// Handles the parser's events and fills the record. A stack of the open objects and lists tells which field a
// value belongs to.
class RecordReader {
public:
    RecordReader(const FieldTable& fields, void* record, Json::Form form)
        : root_{.fields = &fields, .data = record}, form_(form) {}

    // Deletes the rows of maps that an error has left unfinished.
    ~RecordReader() {
        for (const Level& level : levels_)
            if (level.mapType) level.mapType->applyRows(nullptr, level.data);
    }

    // These events have the names that the JSON library prescribes.
    bool Null() {
        // A null leaves its field unchanged. In a list it adds an element with the default value.
        if (levels_.empty() || !levels_.back().fields) NextRawTarget();
        return error_.empty();
    }

    bool Bool(bool value) {
        const Target target = NextTarget();
        if (!target.type) return error_.empty();
        if (target.type->kind != FieldKind::Bool) return Fail("true or false, where something else belongs");
        *static_cast<bool*>(target.value) = value;
        return true;
    }

    bool Int(int value) { return Int64(value); }
    bool Uint(unsigned value) { return Int64(value); }
    bool Int64(int64_t value) {
        const Target target = NextTarget();
        if (!target.type) return error_.empty();
        switch (target.type->kind) {
            case FieldKind::Int:
            case FieldKind::Enum:
                if (value != int(value)) return Fail("the number is too large");
                *static_cast<int*>(target.value) = int(value);
                return true;
            case FieldKind::Int64: *static_cast<int64_t*>(target.value) = value; return true;
            case FieldKind::Float: *static_cast<float*>(target.value) = float(value); return true;
            case FieldKind::Double: *static_cast<double*>(target.value) = double(value); return true;
            case FieldKind::Date:
                if (form_ != Json::Form::Saved) break;
                *static_cast<DateTime*>(target.value) = DateTime(value);
                return true;
            default: break;
        }
        return Fail("a number, where something else belongs");
    }
    bool Uint64(uint64_t value) { return value <= INT64_MAX ? Int64(int64_t(value)) : Double(double(value)); }

    bool Double(double value) {
        const Target target = NextTarget();
        if (!target.type) return error_.empty();
        const auto setWhole = [value](auto& number) {
            using Number = std::decay_t<decltype(number)>;
            constexpr double end = -double(std::numeric_limits<Number>::min());  // 2^31 or 2^63.
            if (value != std::trunc(value) || value < -end || value >= end) return false;
            number = static_cast<Number>(value);
            return true;
        };
        switch (target.type->kind) {
            case FieldKind::Float: *static_cast<float*>(target.value) = float(value); return true;
            case FieldKind::Double: *static_cast<double*>(target.value) = value; return true;
            case FieldKind::Int:
            case FieldKind::Enum:
                return setWhole(*static_cast<int*>(target.value)) ||
                       Fail("the number is no whole one or too large");
            case FieldKind::Int64:
                return setWhole(*static_cast<int64_t*>(target.value)) ||
                       Fail("the number is no whole one or too large");
            default: return Fail("a number, where something else belongs");
        }
    }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }  // Never called.

    bool String(const char* start, rapidjson::SizeType length, bool) {
        const Target target = NextTarget();
        if (!target.type) return error_.empty();
        const std::string_view text(start, length);
        switch (target.type->kind) {
            case FieldKind::Text:
                if (form_ == Json::Form::Request && !IsWellEncoded(text))
                    return Fail("the text is badly encoded");
                static_cast<std::string*>(target.value)->assign(text);
                return true;
            case FieldKind::Big: {
                auto& number = *static_cast<BigInt*>(target.value);
                if (text.empty()) number = 0;
                return text.empty() || BigInt::Parse(text, number) || Fail("the text is no whole number");
            }
            case FieldKind::Date:
                return text.empty() || DateTime::Parse(text, *static_cast<DateTime*>(target.value)) ||
                       Fail("the text is no date");
            case FieldKind::Time:
                return text.empty() || TimeSpan::Parse(text, *static_cast<TimeSpan*>(target.value)) ||
                       Fail("the text is no time of day");
            default: return Fail("a text, where something else belongs");
        }
    }

    bool StartObject() {
        if (levels_.empty()) return OpenLevel(root_);
        const Target target = NextTarget();
        if (!target.type) return OpenIgnoredLevel();
        if (target.type->kind == FieldKind::Record)
            return OpenLevel({.fields = &target.type->record(), .data = target.value});
        if (target.type->kind != FieldKind::Map) return Fail("an object, where something else belongs");
        return OpenLevel({.fields = &target.type->record(),
                          .data = target.type->makeRows(nullptr),
                          .mapType = target.type,
                          .filledMap = target.value});
    }

    bool Key(const char* start, rapidjson::SizeType length, bool) {
        if (ignoredLevels_ > 0) return true;
        Level& level = levels_.back();
        const std::string_view key(start, length);
        level.field = level.fields->Find(key, KeyMember(form_), level.nextIndex);
        // In an old save a renamed field has its old name. Its JSON key is that name, or "_" and that name.
        for (const char* prefix : {"", "_"})
            if (!level.field && form_ == Json::Form::Saved)
                level.field = level.fields->Find(prefix + std::string(key), &Field::key, level.nextIndex);
        if (level.field && level.field->use == SaveOnly && form_ != Json::Form::Saved) level.field = nullptr;
        return true;
    }

    bool EndObject(rapidjson::SizeType) {
        if (ignoredLevels_ > 0) return CloseIgnoredLevel();
        const Level level = levels_.back();
        levels_.pop_back();
        if (level.fields->afterRead) level.fields->afterRead(level.data);
        if (level.mapType) level.mapType->applyRows(level.filledMap, level.data);
        return true;
    }

    bool StartArray() {
        const Target target = NextTarget();
        if (!target.type) return OpenIgnoredLevel();
        if (target.type->kind != FieldKind::List && target.type->kind != FieldKind::Array)
            return Fail("a list, where something else belongs");
        if (target.type->clear) target.type->clear(target.value);
        return OpenLevel({.data = target.value, .listType = target.type});
    }

    bool EndArray(rapidjson::SizeType) {
        if (ignoredLevels_ > 0) return CloseIgnoredLevel();
        levels_.pop_back();
        return true;
    }

    // Tells which value doesn't fit the record: "playCurrency._gold: the text is no whole number". It is
    // empty if the JSON itself is damaged, because then the parser knows the cause.
    const std::string& Error() const { return error_; }

    std::string Path() const {
        std::string path;
        for (const Level& level : levels_) {
            if (!level.field) continue;
            if (!path.empty()) path += '.';
            path += level.field->*KeyMember(form_);
        }
        return path;
    }

private:
    struct Level {
        const FieldTable* fields = nullptr;   // Null for lists and arrays.
        void* data = nullptr;                 // The record, list or array that is being filled.
        const FieldType* listType = nullptr;  // Null for objects.
        const Field* field = nullptr;         // The field of the latest key. Null: its value is ignored.
        size_t nextIndex = 0;                 // Index of the next array element, or of the likely next field.
        const FieldType* mapType = nullptr;   // Set if the record is the MapRows of a map.
        void* filledMap = nullptr;            // The map that is filled when the object ends.
    };
    struct Target {
        const FieldType* type = nullptr;  // Null: the value is ignored.
        void* value = nullptr;
    };

    // Returns where to store the next value. Adds an element to a list, and a default value to an optional.
    Target NextTarget() {
        Target target = NextRawTarget();
        while (target.type && target.type->kind == FieldKind::Optional) {
            target.value = target.type->addElement(target.value);
            target.type = target.type->element();
        }
        return target;
    }

    // Like NextTarget, but leaves an optional as it is.
    Target NextRawTarget() {
        if (ignoredLevels_ > 0) return {};
        if (levels_.empty()) {
            Fail("the text holds no object");
            return {};
        }
        Level& level = levels_.back();
        if (level.fields) {
            if (!level.field) return {};
            return {level.field->type, static_cast<char*>(level.data) + level.field->offset};
        }
        if (level.listType->kind == FieldKind::List) {
            if (form_ == Json::Form::Request && level.listType->count(level.data) == MaxRequestListLength) {
                Fail("the list is too long");
                return {};
            }
            if (form_ != Json::Form::Saved && ++listElements_ > MaxListElements) {
                Fail("the lists are too long");
                return {};
            }
            return {level.listType->element(), level.listType->addElement(level.data)};
        }
        if (level.nextIndex == level.listType->count(level.data)) return {};
        return {level.listType->element(), level.listType->elementAt(level.data, level.nextIndex++)};
    }

    // The parser is recursive, so a limit on the levels protects the call stack.
    bool OpenLevel(const Level& level) {
        levels_.push_back(level);
        return levels_.size() <= MaxNesting || Fail("it is nested too deeply");
    }
    bool OpenIgnoredLevel() {
        ignoredLevels_++;
        return error_.empty() &&
               (levels_.size() + ignoredLevels_ <= MaxNesting || Fail("it is nested too deeply"));
    }
    bool CloseIgnoredLevel() {
        ignoredLevels_--;
        return true;
    }

    bool Fail(std::string_view cause) {
        const std::string path = Path();
        error_ = path.empty() ? std::string(cause) : fmt::format("{}: {}", path, cause);
        return false;
    }

    Level root_;
    Json::Form form_;
    std::vector<Level> levels_;
    size_t listElements_ = 0;   // In all lists so far.
    size_t ignoredLevels_ = 0;  // The number of open objects and lists whose contents are ignored.
    std::string error_;
};

class RecordWriter {
public:
    explicit RecordWriter(Json::Form form) : writer_(buffer_), form_(form) {}

    void Write(const FieldTable& fields, const void* record) {
        writer_.StartObject();
        for (const Field& field : fields.Fields()) {
            if (form_ != Json::Form::Saved && field.use != Normal) continue;
            // FieldType's functions need a mutable pointer, but the writer changes nothing.
            void* value = const_cast<char*>(static_cast<const char*>(record) + field.offset);
            if (field.type->kind == FieldKind::Optional && field.type->count(value) == 0) continue;
            const std::string& name = field.*KeyMember(form_);
            writer_.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
            Write(*field.type, value);
        }
        writer_.EndObject();
    }

    std::string Text() const { return {buffer_.GetString(), buffer_.GetSize()}; }

private:
    void Write(const FieldType& type, void* value) {
        switch (type.kind) {
            case FieldKind::Bool: writer_.Bool(*static_cast<bool*>(value)); break;
            case FieldKind::Int:
            case FieldKind::Enum: writer_.Int(*static_cast<int*>(value)); break;
            case FieldKind::Int64: writer_.Int64(*static_cast<int64_t*>(value)); break;
            case FieldKind::Float: WriteNumber(*static_cast<float*>(value)); break;
            case FieldKind::Double: WriteNumber(*static_cast<double*>(value)); break;
            case FieldKind::Text: WriteString(*static_cast<std::string*>(value)); break;
            case FieldKind::Big: WriteString(static_cast<BigInt*>(value)->ToString()); break;
            case FieldKind::Date:
                if (form_ == Json::Form::Saved)
                    writer_.Int64(static_cast<DateTime*>(value)->Ticks());
                else
                    WriteString(static_cast<DateTime*>(value)->ToString());
                break;
            case FieldKind::Time: WriteString(static_cast<TimeSpan*>(value)->ToString()); break;
            case FieldKind::Record: Write(type.record(), value); break;
            case FieldKind::List:
            case FieldKind::Array:
                writer_.StartArray();
                for (size_t i = 0, count = type.count(value); i < count; i++)
                    Write(*type.element(), type.elementAt(value, i));
                writer_.EndArray();
                break;
            case FieldKind::Optional:
                if (type.count(value) > 0)
                    Write(*type.element(), type.elementAt(value, 0));
                else
                    writer_.Null();
                break;
            case FieldKind::Map: {
                void* rows = type.makeRows(value);
                Write(type.record(), rows);
                type.applyRows(nullptr, rows);  // Only deletes the rows.
                break;
            }
        }
    }

    void WriteString(std::string_view text) {
        writer_.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    }

    // Writes the shortest text that parses to the same number.
    template <class T>
    void WriteNumber(T value) {
        if (!std::isfinite(value)) {
            writer_.Null();
            return;
        }
        char text[32];
        const auto end = std::to_chars(text, std::end(text), value).ptr;
        writer_.RawValue(text, size_t(end - text), rapidjson::kNumberType);
    }

    rapidjson::StringBuffer buffer_;
    rapidjson::Writer<rapidjson::StringBuffer> writer_;
    Json::Form form_;
};

}  // namespace

std::string Json::Write(const FieldTable& fields, const void* record, Form form) {
    RecordWriter writer(form);
    writer.Write(fields, record);
    return writer.Text();
}

bool Json::Read(std::string_view text, const FieldTable& fields, void* record, std::string* error,
                Form form) {
    // The parser unescapes texts inside this buffer, which is faster than copying them.
    std::string buffer(text);
    rapidjson::InsituStringStream stream(buffer.data());
    rapidjson::Reader parser;
    RecordReader reader(fields, record, form);
    constexpr unsigned flags = rapidjson::kParseInsituFlag | rapidjson::kParseFullPrecisionFlag;
    const rapidjson::ParseResult result = parser.Parse<flags>(stream, reader);
    // The parser takes a zero character for the end of the text, even if more follows.
    if (result && stream.Tell() == text.size()) return true;
    if (error) {
        const size_t offset = result ? stream.Tell() : result.Offset();
        std::string cause = reader.Error();
        if (cause.empty()) {
            cause = result ? "something follows the object" : rapidjson::GetParseError_En(result.Code());
            if (const auto path = reader.Path(); !path.empty()) cause = path + ": " + cause;
        }
        *error = fmt::format("{} (at offset {})", cause, offset);
    }
    return false;
}
