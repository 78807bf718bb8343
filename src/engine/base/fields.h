#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/big_int.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"

// A record lists its fields once, for JSON, save files and tests.
//
//     struct nGoods {
//         int propertyType = 0;
//         BigInt propertyCount;
//         std::vector<int> notes;
//         FIELDS(propertyType, (propertyCount, "propertyCnt"), notes)
//     };
//
// The type decides how a field travels as JSON:
// - whole numbers, floats, booleans and enumerations as numbers, or as true and false
// - BigInt, DateTime and TimeSpan (a time of day) as text, under "_" + name
// - an empty std::optional is left out; a missing key leaves it empty
// - OrderedMap as {"keys": [...], "values": [...]}; if a key comes twice, the first value counts
// - records as objects, std::vector and std::array as lists.
//
// Parentheses add options to a field:
//     (field, "key")     travels under exactly this key
//     (field, "key#")    a std::array whose elements travel one by one, under key1, key2 …
//     (field, SaveOnly)  stays in save files and doesn't travel
//
// Save files and the server's database name each field as C++ does. A field that is renamed keeps its old key
// in parentheses, so that old saves are still read. A field that already has a key in parentheses can't be
// renamed: old saves would lose its value.
//
// A derived record uses FIELDS_AFTER(Base, more, fields), which puts the base's fields first. If a record has
// a function `void AfterRead()`, it is called when the whole record has been read, to repair its values.

enum class FieldKind : uint8_t {
    Bool,
    Int,
    Int64,
    Float,
    Double,
    Text,
    Big,
    Date,
    Time,
    Enum,
    Record,
    List,
    Array,
    Optional,
    Map
};
enum FieldUse : uint8_t { Normal, SaveOnly };

class FieldTable;

// Describes a type to the JSON reader and writer, which access all values through untyped pointers.
struct FieldType {
    FieldKind kind;
    const FieldTable& (*record)() = nullptr;  // The fields of a record, or of a map's MapRows.

    // These are set for lists, arrays and optionals. An optional counts as a list of one element or none.
    const FieldType* (*element)() = nullptr;
    size_t (*count)(const void* value) = nullptr;
    void* (*elementAt)(void* value, size_t index) = nullptr;
    void* (*addElement)(void* value) = nullptr;  // Appends an element. Null for arrays.
    void (*clear)(void* value) = nullptr;        // Only lists have it.

    // These are set for maps. A map is read and written as a MapRows, which they create and delete.
    void* (*makeRows)(const void* map) = nullptr;  // Copies the keys and values. Null gives empty lists.
    void (*applyRows)(void* map, void* rows) = nullptr;  // Fills the map unless it is null. Deletes the rows.
};

struct Field {
    std::string name;  // The C++ name, which save files use.
    std::string key;   // The JSON key, which travels.
    size_t offset;
    FieldUse use;
    const FieldType* type;
};

template <class T>
const FieldType* TypeOf();

// The fields of one record type, in the order of declaration. If the elements of an array travel under
// numbered keys, each of them is a field here.
class FieldTable {
public:
    const std::vector<Field>& Fields() const { return fields_; }
    // Finds a field by Field::key or Field::name. The search begins at the index `guess` and moves it on,
    // because the keys of a text mostly come in the order of declaration.
    const Field* Find(std::string_view text, std::string Field::* by, size_t& guess) const;

    template <class T>
    void Add(const char* name, const T* member, FieldUse use = Normal) {
        AddField(name, nullptr, member, TypeOf<T>(), use);
    }
    template <class T>
    void Add(const char* name, const T* member, const char* key, FieldUse use = Normal) {
        AddField(name, key, member, TypeOf<T>(), use);
    }

    void (*afterRead)(void* record) = nullptr;
    const void* sample = nullptr;  // The record whose members are being added.

private:
    void AddField(const char* name, const char* key, const void* member, const FieldType* type, FieldUse use);

    std::vector<Field> fields_;
};

template <class T>
concept Record = requires(const T& record, FieldTable& table) { record.DescribeFields(table); };

template <Record T>
const FieldTable& FieldsOf() {
    static const FieldTable table = [] {
        FieldTable fields;
        T sample{};
        fields.sample = &sample;
        sample.DescribeFields(fields);
        fields.sample = nullptr;
        if constexpr (requires(T& t) { t.AfterRead(); })
            fields.afterRead = [](void* record) { static_cast<T*>(record)->AfterRead(); };
        return fields;
    }();
    return table;
}

namespace FieldTypes {

template <class T>
struct Traits;
template <>
struct Traits<bool> {
    static constexpr FieldType type = {FieldKind::Bool};
};
template <>
struct Traits<int> {
    static constexpr FieldType type = {FieldKind::Int};
};
template <>
struct Traits<int64_t> {
    static constexpr FieldType type = {FieldKind::Int64};
};
template <>
struct Traits<float> {
    static constexpr FieldType type = {FieldKind::Float};
};
template <>
struct Traits<double> {
    static constexpr FieldType type = {FieldKind::Double};
};
template <>
struct Traits<std::string> {
    static constexpr FieldType type = {FieldKind::Text};
};
template <>
struct Traits<BigInt> {
    static constexpr FieldType type = {FieldKind::Big};
};
template <>
struct Traits<DateTime> {
    static constexpr FieldType type = {FieldKind::Date};
};
template <>
struct Traits<TimeSpan> {
    static constexpr FieldType type = {FieldKind::Time};
};

template <class T>
    requires std::is_enum_v<T>
struct Traits<T> {
    static_assert(sizeof(T) == sizeof(int), "enumerations travel as int");
    static constexpr FieldType type = {FieldKind::Enum};
};
template <Record T>
struct Traits<T> {
    static constexpr FieldType type = {.kind = FieldKind::Record, .record = FieldsOf<T>};
};
template <class T>
struct Traits<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "use std::vector<int>: single bits have no address");
    using List = std::vector<T>;
    static constexpr FieldType type = {
        .kind = FieldKind::List,
        .element = TypeOf<T>,
        .count = [](const void* v) { return static_cast<const List*>(v)->size(); },
        .elementAt = [](void* v, size_t index) -> void* { return &(*static_cast<List*>(v))[index]; },
        .addElement = [](void* v) -> void* { return &static_cast<List*>(v)->emplace_back(); },
        .clear = [](void* v) { static_cast<List*>(v)->clear(); },
    };
};
template <class T, size_t N>
struct Traits<std::array<T, N>> {
    static constexpr FieldType type = {
        .kind = FieldKind::Array,
        .element = TypeOf<T>,
        .count = [](const void*) { return N; },
        .elementAt = [](void* v, size_t index) -> void* {
            return &(*static_cast<std::array<T, N>*>(v))[index];
        },
    };
};
template <class T>
struct Traits<std::optional<T>> {
    using Maybe = std::optional<T>;
    static constexpr FieldType type = {
        .kind = FieldKind::Optional,
        .element = TypeOf<T>,
        .count = [](const void* v) -> size_t { return static_cast<const Maybe*>(v)->has_value(); },
        .elementAt = [](void* v, size_t) -> void* { return &**static_cast<Maybe*>(v); },
        .addElement = [](void* v) -> void* { return &static_cast<Maybe*>(v)->emplace(); },
    };
};

template <class K, class V>
struct MapRows {
    std::vector<K> keys;
    std::vector<V> values;
    void DescribeFields(FieldTable& table) const {
        table.Add("keys", &keys);
        table.Add("values", &values);
    }
};
template <class K, class V>
struct Traits<OrderedMap<K, V>> {
    using Map = OrderedMap<K, V>;
    using Rows = MapRows<K, V>;
    static constexpr FieldType type = {
        .kind = FieldKind::Map,
        .record = FieldsOf<Rows>,
        .makeRows = [](const void* map) -> void* {
            auto* rows = new Rows;
            if (!map) return rows;
            for (auto& [key, value] : *static_cast<const Map*>(map)) {
                rows->keys.push_back(key);
                rows->values.push_back(value);
            }
            return rows;
        },
        .applyRows =
            [](void* map, void* madeRows) {
                const std::unique_ptr<Rows> rows(static_cast<Rows*>(madeRows));
                if (!map) return;
                auto& filled = *static_cast<Map*>(map);
                filled.Clear();
                for (size_t i = 0; i < rows->keys.size() && i < rows->values.size(); i++)
                    if (!filled.Contains(rows->keys[i]))
                        filled.Set(rows->keys[i], std::move(rows->values[i]));
            },
    };
};

}  // namespace FieldTypes

template <class T>
const FieldType* TypeOf() {
    return &FieldTypes::Traits<T>::type;
}

#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__)))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__)))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__)))
#define FIELDS_EXPAND1(...) __VA_ARGS__
#define FIELDS_PARENS ()
// Each step expands four fields, so that records of more than a hundred fields are still possible.
#define FIELDS_EACH(field, ...) FIELDS_ONE(field) __VA_OPT__(FIELDS_EACH2(__VA_ARGS__))
#define FIELDS_EACH2(field, ...) FIELDS_ONE(field) __VA_OPT__(FIELDS_EACH3(__VA_ARGS__))
#define FIELDS_EACH3(field, ...) FIELDS_ONE(field) __VA_OPT__(FIELDS_EACH4(__VA_ARGS__))
#define FIELDS_EACH4(field, ...) FIELDS_ONE(field) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_EACH

// FIELDS_ONE uses FIELDS_ONE_1 for a field in parentheses, and FIELDS_ONE_0 for any other.
#define FIELDS_CAT(a, b) FIELDS_CAT1(a, b)
#define FIELDS_CAT1(a, b) a##b
#define FIELDS_SECOND(a, b, ...) b
#define FIELDS_CHECK(...) FIELDS_SECOND(__VA_ARGS__, 0, )
#define FIELDS_PROBE(...) ~, 1
#define FIELDS_ONE(field) FIELDS_CAT(FIELDS_ONE_, FIELDS_CHECK(FIELDS_PROBE field))(field)
#define FIELDS_ONE_0(field) table.Add(#field, &field);
#define FIELDS_ONE_1(field) FIELDS_MORE field
#define FIELDS_MORE(field, ...) table.Add(#field, &field, __VA_ARGS__);

// DescribeFields is a template, so that it is compiled only in files that use the fields of a record.
#define FIELDS(...)                                         \
    template <class Table>                                  \
    void DescribeFields(Table& table) const {               \
        (void)table;                                        \
        __VA_OPT__(FIELDS_EXPAND(FIELDS_EACH(__VA_ARGS__))) \
    }
#define FIELDS_AFTER(Base, ...)                             \
    template <class Table>                                  \
    void DescribeFields(Table& table) const {               \
        Base::DescribeFields(table);                        \
        __VA_OPT__(FIELDS_EXPAND(FIELDS_EACH(__VA_ARGS__))) \
    }
