#pragma once

#include <string>
#include <string_view>

#include "engine/base/fields.h"

// Reads and writes records as JSON.
namespace Json {

enum class Form {
    Wire,     // Uses Field::key. Ignores SaveOnly fields.
    Request,  // Like Wire, for what clients send to the server: refuses invalid UTF-8 and very long lists.
    Saved     // Uses Field::name and contains every field. Reads renamed fields by Field::key, too.
};

std::string Write(const FieldTable& fields, const void* record, Form form = Form::Wire);
// Fills `record`, which must be newly constructed. Ignores unknown keys and their values. A missing key or a
// null leaves its field unchanged. On failure `error` names the cause, the field and the offset in the text.
bool Read(std::string_view text, const FieldTable& fields, void* record, std::string* error,
          Form form = Form::Wire);

template <Record T>
std::string Write(const T& record) {
    return Write(FieldsOf<T>(), &record);
}

// Returns the record, or nothing if the text isn't valid JSON for it.
template <Record T>
std::optional<T> Read(std::string_view text, std::string* error = nullptr, Form form = Form::Wire) {
    std::optional<T> record{std::in_place};
    if (!Read(text, FieldsOf<T>(), &*record, error, form)) record.reset();
    return record;
}

}  // namespace Json
